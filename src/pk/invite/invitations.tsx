import type { LinkInviteMessage } from '../../net/pk/link_pk_messages'
import { PageState } from '../../platform/page_state'
import { dialogRoute, type Route } from '../../platform/route'
import type { LinkPkState } from '../link_pk_state'
import { LinkPkInviteDialog, PkInLinkInviteDialog } from './invite_dialogs'

/** After an invitation has been accepted the link is on its way, and nothing else is asked so soon. */
const LINK_BEGINS = 5000

const isSame = (one: LinkInviteMessage, other: LinkInviteMessage) =>
  one.u?.id === other.u?.id && one.tp === other.tp && one.link_id === other.link_id

/** Those who ask the broadcaster for a link or a PK, one after the other. */
export class Invitations extends PageState {
  #waiting: LinkInviteMessage[] = []
  #shown: LinkInviteMessage | null = null
  #dialog: Route | null = null

  constructor(
    parent: PageState,
    private readonly link: () => LinkPkState,
  ) {
    super(parent)
  }

  take(invite: LinkInviteMessage): void {
    const { message } = this.link()
    // It comes late: its link has begun.
    if (invite.tp === 'link_invite' && invite.link_id && invite.link_id === message?.linkid) return
    if ([this.#shown, ...this.#waiting].some(one => one && isSame(one, invite))) return
    // Whoever asks for something else no longer wants what they asked for before.
    this.#waiting = [...this.#waiting.filter(({ u }) => u?.id !== invite.u?.id), invite]
    if (this.#shown && this.#shown.u?.id === invite.u?.id) this.#dialog?.close()
    else this.#showNext()
  }

  /** They asked for something that has gone by. */
  drop(): void {
    this.#waiting = []
    this.#dialog?.close()
  }

  #showNext(): void {
    if (this.#shown) return
    const invite = this.#waiting.shift()
    if (!invite) return
    const { phase, room } = this.link()
    const Dialog = phase === 'link' ? PkInLinkInviteDialog : LinkPkInviteDialog
    this.#dialog = this.context.openOver(
      dialogRoute({ build: () => <Dialog invite={invite} liveId={room.liveId} /> }),
    )
    if (!this.#dialog) return
    this.#shown = invite
    this.closeAtEnd(this.#dialog)
    void this.#dialog.closed.then(accepted => {
      const goOn = () => {
        this.#shown = null
        this.#showNext()
      }
      if (accepted === true) this.after(LINK_BEGINS, goOn)
      else goOn()
    })
  }
}
