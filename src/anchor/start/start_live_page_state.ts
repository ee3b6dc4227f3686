import { observable } from 'mobx'
import { UserNetManager } from '../../net/people/user_net_manager'
import { type PageContext, PageState } from '../../platform/page_state'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import { type PictureUse, pickAndUploadPicture } from '../../ui/media/pick_picture'
import type { BroadcasterLivePageState } from '../broadcaster_live_page_state'

const COVER_CHECK = 2000
const COVER: PictureUse = {
  reason: '设置直播封面',
  refused: '未开启文件访问权限，无法设置直播封面',
  failed: '上传封面错误，请重试',
  width: 500,
  height: 500,
}

/** What the user chooses before the live: its cover and its title. */
export class StartLivePageState extends PageState {
  /** Chosen here; until then the one of the profile is shown. */
  @observable accessor chosenCover = ''
  @observable accessor titleText = ''
  @observable accessor #profileCover = ''
  #savedCover = ''

  constructor(
    parent: PageState | PageContext,
    readonly room: BroadcasterLivePageState,
  ) {
    super(parent)
  }

  get coverUrl(): string {
    return this.chosenCover || this.#profileCover || this.room.host?.live_cover || ''
  }

  protected override start(): void {
    this.after(COVER_CHECK, () => void this.checkCover())
  }

  readonly checkCover = this.latest(async wait => {
    const reply = await wait(UserNetManager.loadCurrentUserInfo(this.room.ownUid, this.context))
    if (!reply.accepted) return
    this.#profileCover = reply.record.live_cover ?? ''
    if (this.coverUrl || this.room.countdown > 0) return
    const text = '请及时更换封面，优秀封面容易收获更多粉丝。若已设置过封面，请耐心等待审核'
    this.closeAtEnd(showConfirmDialog(this.context, text, { buttonTexts: ['确认'] }))
  })

  readonly changeCover = this.once(async wait => {
    const url = await wait(pickAndUploadPicture(this.context, 'gallery', COVER))
    if (url) this.chosenCover = url
  })

  /** Hands over what has changed, then opens the room. */
  startLive(): void {
    const { room, titleText } = this
    if (room.startLive.busy) return
    void this.#handOverCover()
    if (titleText !== room.title) room.setTitle(titleText)
    void room.startLive()
  }

  /** Again with the next attempt when it did not arrive. */
  async #handOverCover(): Promise<void> {
    const { chosenCover } = this
    if (!chosenCover || chosenCover === this.#savedCover) return
    if (await this.room.setCover(chosenCover)) this.#savedCover = chosenCover
  }
}
