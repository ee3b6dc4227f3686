import { observableRef } from 'mobx'
import type { LinkInviteMessage } from '../../net/pk/link_pk_messages'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { PageState } from '../../platform/pages/page_state'
import { dialogRoute, type Route } from '../../platform/pages/route'
import type { LinkPkState } from '../link_pk_state'
import { LinkPkInviteDialog, PkInLinkInviteDialog } from './invite_dialogs'

/** After an invitation has been accepted the link is on its way, and nothing else is asked so soon. */
const LINK_BEGINS = 5000
/** Whoever was refused and asks again waits so long: without end, their invitations would leave no live to look at. */
const REST = 15_000

const isSame = (one: LinkInviteMessage, other: LinkInviteMessage) =>
  one.u?.id === other.u?.id && one.tp === other.tp && one.link_id === other.link_id

/** What somebody asks for at this moment. */
export class Invitation {
  @observableRef accessor message: LinkInviteMessage

  constructor(message: LinkInviteMessage) {
    this.message = message
  }
}

/** Those who ask the broadcaster for a link or a PK, one after the other. */
export class Invitations extends PageState {
  #waiting: LinkInviteMessage[] = []
  #shown: Invitation | null = null
  #dialog: Route | null = null
  readonly #resting = new Set<number | undefined>()

  constructor(
    parent: PageState,
    private readonly link: () => LinkPkState,
  ) {
    super(parent)
  }

  take(invite: LinkInviteMessage): void {
    const uid = invite.u?.id
    if (this.#waiting.some(one => isSame(one, invite))) return
    // Whoever asks for something else no longer wants what they asked for before. While nobody is there to answer, each
    // invitation takes the place of all before it: they have given up.
    const { isUnseen } = appLifecycle
    this.#waiting = isUnseen ? [] : this.#waiting.filter(({ u }) => u?.id !== uid)
    const shown = this.#dialog?.alive ? this.#shown : null
    if (shown && (isUnseen || shown.message.u?.id === uid)) {
      shown.message = invite
      return
    }
    this.#waiting = [...this.#waiting, invite]
    this.#showNext()
  }

  /** They asked for something that has gone by. */
  drop(): void {
    this.#waiting = []
    this.#dialog?.close()
  }

  #showNext(): void {
    if (this.#shown) return
    const message = this.#waiting.find(({ u }) => !this.#resting.has(u?.id))
    if (!message) return
    this.#waiting = this.#waiting.filter(one => one !== message)
    const invitation = new Invitation(message)
    const { phase, room } = this.link()
    const Dialog = phase === 'link' ? PkInLinkInviteDialog : LinkPkInviteDialog
    this.#dialog = this.context.openOver(
      dialogRoute({
        comesByItself: true,
        build: () => <Dialog invitation={invitation} liveId={room.liveId} />,
      }),
    )
    if (!this.#dialog) return
    this.#shown = invitation
    this.closeAtEnd(this.#dialog)
    void this.#dialog.closed.then(accepted => {
      const goOn = () => {
        this.#shown = null
        this.#showNext()
      }
      // By now it may be another person's.
      if (accepted === false) this.#letRest(invitation.message.u?.id)
      if (accepted === true) this.after(LINK_BEGINS, goOn)
      else goOn()
    })
  }

  #letRest(uid: number | undefined): void {
    this.#resting.add(uid)
    this.after(REST, () => {
      this.#resting.delete(uid)
      this.#showNext()
    })
  }
}
