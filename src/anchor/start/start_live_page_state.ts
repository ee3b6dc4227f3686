import { observable, when } from 'mobx'
import { UserNetManager } from '../../net/people/user_net_manager'
import { pause } from '../../platform/deferred'
import { PageState } from '../../platform/pages/page_state'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import { type PictureUse, pickAndUploadPicture } from '../../ui/media/pick_picture'
import type { BroadcasterLivePageState } from '../broadcaster_live_page_state'

const COVER_CHECK = 2000
/** How long the start waits for a cover that is on its way. */
const COVER_PATIENCE = 10_000
const COVER: PictureUse = {
  reason: '设置直播封面',
  refused: '未开启文件访问权限，无法设置直播封面',
  failed: '上传封面错误，请重试',
  width: 500,
  height: 500,
}

/** What the user chooses before the live: its cover and its title. It lasts as long as the live, as a cover may be late. */
export class StartLivePageState extends PageState {
  /** Chosen here; until then the one of the profile is shown. */
  @observable accessor chosenCover = ''
  @observable accessor titleText = ''
  /** Null until the service has told: the platform may have withdrawn the one that is known. */
  @observable accessor #profileCover: string | null = null
  #savedCover = ''

  constructor(readonly room: BroadcasterLivePageState) {
    super(room)
  }

  get coverUrl(): string {
    return this.chosenCover || (this.#profileCover ?? this.room.host?.live_cover ?? '')
  }

  protected override start(): void {
    this.after(COVER_CHECK, () => void this.checkCover())
  }

  readonly checkCover = this.latest(async wait => {
    const reply = await wait(UserNetManager.loadCurrentUserInfo(this.room.ownUid, this.context))
    if (!reply.accepted) return
    this.#profileCover = reply.record.live_cover ?? ''
    if (this.coverUrl || this.changeCover.busy || this.#hasBegun) return
    const text = '请及时更换封面，优秀封面容易收获更多粉丝。若已设置过封面，请耐心等待审核'
    await wait(this.context.whenInFront())
    if (this.#hasBegun) return
    const options = { buttonTexts: ['确认'], comesByItself: true }
    this.closeAtEnd(showConfirmDialog(this.context, text, options))
  })

  readonly changeCover = this.once(async wait => {
    const url = await wait(pickAndUploadPicture(this.context, 'gallery', COVER))
    if (!url) return
    this.chosenCover = url
    if (this.#hasBegun) await this.#saveCover()
  })

  /** The room is open, or about to be. */
  get #hasBegun(): boolean {
    return this.room.startLive.busy || this.room.phase !== 'preview'
  }

  /** Hands over what has changed, then opens the room. */
  readonly startLive = this.once(async wait => {
    const { room } = this
    await wait(Promise.race([when(() => !this.changeCover.busy), pause(COVER_PATIENCE)]))
    void this.#saveCover()
    this.#handOverTitle()
    await wait(room.startLive())
    // It may have been written on meanwhile.
    if (room.phase === 'live') this.#handOverTitle()
  })

  #handOverTitle(): void {
    if (this.titleText !== this.room.title) void this.room.setTitle(this.titleText)
  }

  /** Again with the next attempt when it did not arrive. */
  async #saveCover(): Promise<void> {
    const { chosenCover } = this
    if (!chosenCover || chosenCover === this.#savedCover) return
    if (await this.room.setCover(chosenCover)) this.#savedCover = chosenCover
  }
}
