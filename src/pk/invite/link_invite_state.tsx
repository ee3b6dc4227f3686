import { observable, reaction } from 'mobx'
import { LayerState } from '../../live/layer'
import type { LiveRoom } from '../../live/live_room'
import type { ItemTakers } from '../../live/room_messages'
import { type LinkKind, LinkPkService } from '../../net/pk/link_pk_service'
import { askUntilHeard } from '../../net/service_reply'
import { pause } from '../../platform/deferred'
import { dialogRoute, type Route } from '../../platform/pages/route'
import { settingsStore } from '../../platform/storage/settings_store'
import { showSheet } from '../../ui/dialogs/sheet'
import { showToast } from '../../ui/dialogs/toast'
import { LinkPkState } from '../link_pk_state'
import { Invitations } from './invitations'
import { InviteFriendPanel } from './invite_friend_panel'
import { LinkControlPanel } from './link_control_panel'
import { LinkPkEntryPanel } from './link_pk_entry_panel'
import { RandomMatchPanel } from './random_match_panel'
import { tellInvited } from './tell_outcome'

const TIP_AFTER = 4000
const TIP_LENGTH = 5000
/** How often a user is told of the button. */
const TIP_TIMES = 3

/** The broadcaster's way into a link or a PK, and out of it. Needs `LinkPkState` in the same room. */
export class LinkInviteState extends LayerState {
  /** The platform offers links and PK. */
  @observable accessor offered = false
  @observable accessor tipShown = false
  /** What the platform looks for: somebody who wants the same. */
  @observable accessor matching: LinkKind | null = null
  /** The linked broadcaster has been asked for a PK. */
  @observable accessor pkProposed = false
  readonly #invitations: Invitations
  /** One at a time. */
  #panel: Route | null = null

  constructor(room: LiveRoom) {
    super(room)
    this.#invitations = new Invitations(this, () => this.link)
  }

  get link(): LinkPkState {
    return this.room.layer(LinkPkState) as LinkPkState
  }

  get canProposePk(): boolean {
    return this.link.phase === 'link' && !this.pkProposed
  }

  override readonly items: ItemTakers = {
    link_invite: invite => this.#invitations.take(invite),
    pk_invite: invite => this.#invitations.take(invite),
    link_refuse: ({ c }) => showToast(c, this.context),
    pk_refuse: ({ c }) => {
      this.pkProposed = false
      showToast(c, this.context)
    },
  }

  protected override start(): void {
    this.#invitations.begin()
    this.own(reaction(() => this.#stage, this.#beginAnew))
    void this.checkSwitch()
  }

  /** Changes when a link or a PK begins, and when it ends. */
  get #stage(): string {
    const { message, pkId } = this.link
    return message ? `${message.linkid} ${pkId}` : ''
  }

  /** Whatever was open or awaited belongs to what was before. */
  readonly #beginAnew = (): void => {
    this.#panel?.close()
    this.#invitations.drop()
    this.pkProposed = false
    this.tipShown = false
  }

  readonly checkSwitch = this.once(async wait => {
    const reply = await askUntilHeard(wait, () => LinkPkService.pkSwitch(this.context))
    this.offered = reply.accepted
    if (!this.offered) return
    await wait(pause(TIP_AFTER))
    await this.#showGuideTip()
  })

  async #showGuideTip(): Promise<void> {
    // Whoever has found it needs no tip.
    if (this.#panel) return
    const key = `has_show_discovery_guide${this.room.ownUid}`
    const times = (await settingsStore.getInt(key)) ?? 0
    if (times >= TIP_TIMES || !this.alive || this.link.isInLinkOrPk) return
    await settingsStore.set(key, times + 1)
    this.tipShown = true
    this.after(TIP_LENGTH, () => {
      this.tipShown = false
    })
  }

  readonly openLinkPanel = (): void => {
    this.tipShown = false
    const { message, phase } = this.link
    this.#open(() =>
      showSheet(this.context, () =>
        message ? (
          <LinkControlPanel link={message} isPk={phase !== 'link'} state={this.link} />
        ) : (
          <LinkPkEntryPanel state={this} />
        ),
      ),
    )
  }

  readonly openInvitePanel = (): void => {
    this.#open(() => showSheet(this.context, () => <InviteFriendPanel liveId={this.room.liveId} />))
  }

  /** Nothing but its own button ends the waiting by hand. */
  openRandomMatch(kind: LinkKind): void {
    const build = () => <RandomMatchPanel kind={kind} state={this} />
    const panel = this.#open(() => this.context.openOver(dialogRoute({ build, barrierDismissible: false })))
    if (!panel) return
    this.matching = kind
    void panel.closed.then(() => {
      this.matching = null
    })
  }

  #open(open: () => Route | null): Route | null {
    this.#panel?.close()
    this.#panel = open()
    this.closeAtEnd(this.#panel)
    return this.#panel
  }

  /** Asks the linked broadcaster for a PK. */
  readonly invitePk = this.latest(async wait => {
    const stage = this.#stage
    const { message } = this.link
    this.pkProposed = true
    const { liveId } = this.room
    const reply = await wait(
      LinkPkService.invite(this.context, liveId, message?.away?.id ?? 0, 'pk', message?.linkid),
    )
    // The answer to the invitation may be quicker than the platform's own.
    if (stage !== this.#stage || !this.pkProposed) return
    this.pkProposed = reply.accepted
    tellInvited(reply, this.context)
  })
}
