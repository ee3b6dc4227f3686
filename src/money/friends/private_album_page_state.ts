import { observable, observableRef } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import type { PageValues } from '../../app/router/pages'
import { addMedia, OwnAlbum } from '../../app/session/own_album'
import { OwnProfile } from '../../app/session/own_profile'
import { UserManager } from '../../app/session/user_manager'
import { AppEventBus } from '../../base/app_event_bus'
import { HoneyFriendBoughtEvent } from '../../base/events'
import { type AlbumMediaItem, privateMediaOf } from '../../models/album_media_item'
import type { UserInfoModel } from '../../models/user_info_model'
import { HoneyFriendManager } from '../../net/money/honey_friend_manager'
import { UserNetManager } from '../../net/people/user_net_manager'
import { REQUEST_FAILED, type ServiceFailure, textWithCode } from '../../net/service_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared, usersOwn } from '../../platform/shared'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { showToast } from '../../ui/dialogs/toast'
import { AlbumUploader } from '../../ui/media/album_uploader'
import { showHoneyFriendGuide } from './honey_friend_explanations'
import { HoneyFriendInviteState } from './honey_friend_invite_state'

const access = { reason: '添加照片', refused: '未开启文件访问权限，无法添加照片', outlastsPage: true }
const FULL_ALBUM = 20

/** What a broadcaster shows to close friends alone. */
export class PrivateAlbumPageState extends PageState {
  readonly uid: number
  readonly isSelf: boolean
  readonly invitation = new HoneyFriendInviteState(this)
  @observableRef accessor #user: UserInfoModel | null
  @observable accessor #isLoaded = false
  /** Why the latest load brought nothing. */
  @observableRef accessor failure: ServiceFailure | null = null
  /** Null until the service has said it. */
  @observable accessor #isFriend: boolean | null = null
  readonly #album = usersOwn(OwnAlbum)

  constructor(parent: PageState | PageContext, { uid, user = null }: PageValues['privateAlbum']) {
    super(parent)
    this.uid = uid
    this.isSelf = uid === shared(UserManager).currentUser?.id
    this.#user = user
  }

  get user(): UserInfoModel | null {
    return this.isSelf ? shared(UserManager).currentUser : this.#user
  }

  /** Null until anybody knows. */
  get items(): readonly AlbumMediaItem[] | null {
    const { user, isSelf } = this
    const items = user ? (isSelf ? this.#album.mediaOf(user, true) : privateMediaOf(user)) : []
    return this.#isLoaded || items.length > 0 ? items : null
  }

  /** The pictures can be seen. */
  get canView(): boolean {
    return this.isSelf || this.#isFriend || this.user?.is_private_friend === true
  }

  /** Nobody is offered what they may have already. */
  get isOffered(): boolean {
    return !this.canView && this.#isFriend === false && !this.queryRelation.busy
  }

  get canAdd(): boolean {
    return this.isSelf && (this.items?.length ?? 0) < FULL_ALBUM
  }

  protected override start(): void {
    this.invitation.begin()
    const load = () => {
      void this.loadAlbum()
      if (!this.isSelf) void this.queryRelation()
    }
    load()
    this.own(onNetworkBack(load))
    this.on(AppEventBus, HoneyFriendBoughtEvent, this.onHoneyFriendBought)
  }

  readonly onHoneyFriendBought = ({ uid }: HoneyFriendBoughtEvent): void => {
    if (uid !== this.uid) return
    this.#isFriend = true
    // Others may have been shown blurred pictures.
    void this.loadAlbum()
  }

  readonly loadAlbum = this.latest(async wait => {
    const { isSelf, uid, context } = this
    const reply = await wait(
      isSelf ? usersOwn(OwnProfile).load(context) : UserNetManager.loadUserInfo(uid, context),
    )
    this.failure = reply.accepted ? null : reply
    if (!reply.accepted) {
      if (reply.answered) showToast(textWithCode(reply), this.context)
      return
    }
    this.#user = reply.record
    this.#isLoaded = true
  })

  readonly queryRelation = this.latest(wait => wait(this.#askRelation()))

  async #askRelation(): Promise<void> {
    const viewerUid = shared(UserManager).currentUser?.id ?? 0
    const isFriend = await HoneyFriendManager.queryIsHoneyFriend(this.uid, viewerUid, this.context)
    // The tier may have been opened meanwhile.
    this.#isFriend ||= isFriend ?? this.#isFriend
  }

  readonly explain = (): void => showHoneyFriendGuide(this.context)

  readonly openPurchase = (): void =>
    AppRouter.openPage(this.context, 'honeyFriendPurchase', { anchorUid: this.uid })

  openItem(index: number): void {
    const { items, isSelf, user } = this
    if (!items) return
    if (this.canView) {
      const save = isSelf ? this.#album.replaceIn(true, this.context) : undefined
      AppRouter.openPage(this.context, 'mediaPreview', { items, index, save })
    } else if (this.isOffered && user) this.invitation.invite(user)
    else if (!this.isOffered) void this.#askAgain(index)
  }

  /** Whoever taps what is locked hears why, where nobody has said it yet. */
  readonly #askAgain = this.once(async (wait, index: number) => {
    const isStillHere = this.context.markPlace()
    await wait(this.#askRelation())
    if (this.#isFriend === null) showToast(REQUEST_FAILED, this.context)
    else if (await wait(isStillHere())) this.openItem(index)
  })

  readonly showAddSheet = (): void =>
    showActionSheet(this.context, [{ label: '添加照片', onTap: () => void this.addPhoto() }])

  /** To its end, also when the owner leaves meanwhile. */
  readonly addPhoto = this.once(async () => {
    const item = await AlbumUploader.pickAndUploadPicture(this.context, 'gallery', access)
    if (item) await this.#album.edit(true, held => addMedia(held, [item]), this.context)
  })
}
