import { compareStructural, observable, observableRef, reaction } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import type { PageValues } from '../../app/router/pages'
import { albumFields, saveAlbum } from '../../app/session/album'
import { UserManager } from '../../app/session/user_manager'
import { AppEventBus } from '../../base/app_event_bus'
import { HoneyFriendBoughtEvent } from '../../base/events'
import { type AlbumMediaItem, privateMediaOf } from '../../models/album_media_item'
import type { UserInfoModel } from '../../models/user_info_model'
import { HoneyFriendManager } from '../../net/money/honey_friend_manager'
import { UserNetManager } from '../../net/people/user_net_manager'
import { REQUEST_FAILED, type ServiceFailure, textWithCode } from '../../net/service_reply'
import { onNetworkBack } from '../../platform/connectivity'
import { type PageContext, PageState } from '../../platform/page_state'
import { shared } from '../../platform/shared'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { showToast } from '../../ui/dialogs/toast'
import { AlbumUploader } from '../../ui/media/album_uploader'
import { showHoneyFriendGuide } from './honey_friend_explanations'
import { HoneyFriendInviteState } from './honey_friend_invite_state'

const access = { reason: '添加照片', refused: '未开启文件访问权限，无法添加照片' }
const FULL_ALBUM = 20

type Change = (items: readonly AlbumMediaItem[]) => readonly AlbumMediaItem[]

/** What a broadcaster shows to close friends alone. */
export class PrivateAlbumPageState extends PageState {
  readonly uid: number
  readonly isSelf: boolean
  readonly invitation = new HoneyFriendInviteState(this)
  @observableRef accessor user: UserInfoModel | null
  /** Null until anybody knows. */
  @observableRef accessor items: readonly AlbumMediaItem[] | null
  /** Why the latest load brought nothing. */
  @observableRef accessor failure: ServiceFailure | null = null
  /** Null until the service has said it. */
  @observable accessor #isFriend: boolean | null = null
  #isLoaded = false
  #edits: Promise<unknown> = Promise.resolve()
  #editCount = 0

  constructor(parent: PageState | PageContext, { uid, user = null, items }: PageValues['privateAlbum']) {
    super(parent)
    this.uid = uid
    this.isSelf = uid === shared(UserManager).currentUser?.id
    this.user = user
    this.items = items?.length ? items : null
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
    if (this.isSelf) this.own(reaction(() => this.context.isCovered, this.#lookAgain))
    this.on(AppEventBus, HoneyFriendBoughtEvent, this.onHoneyFriendBought)
  }

  readonly onHoneyFriendBought = ({ uid }: HoneyFriendBoughtEvent): void => {
    if (uid === this.uid) this.#isFriend = true
  }

  readonly loadAlbum = this.latest(async wait => {
    const edits = this.#editCount
    const reply = await wait(UserNetManager.loadUserInfo(this.uid, this.context))
    this.failure = reply.accepted ? null : reply
    if (!reply.accepted) {
      if (reply.answered) showToast(textWithCode(reply), this.context)
      return
    }
    this.user = reply.record
    this.#isLoaded = true
    // What the owner has changed meanwhile is newer.
    if (edits === this.#editCount) this.items = privateMediaOf(reply.record)
  })

  /** The owner may have changed the album on another page meanwhile. */
  readonly #lookAgain = (isCovered: boolean): void => {
    if (isCovered) return
    this.#isLoaded = false
    void this.loadAlbum()
  }

  readonly queryRelation = this.latest(async wait => {
    const viewerUid = shared(UserManager).currentUser?.id ?? 0
    const isFriend = await wait(HoneyFriendManager.queryIsHoneyFriend(this.uid, viewerUid, this.context))
    // The tier may have been opened meanwhile.
    this.#isFriend ||= isFriend ?? this.#isFriend
  })

  readonly explain = (): void => showHoneyFriendGuide(this.context)

  readonly openPurchase = (): void =>
    AppRouter.openPage(this.context, 'honeyFriendPurchase', { anchorUid: this.uid })

  openItem(index: number): void {
    const { items, isSelf, user } = this
    if (!items) return
    if (this.canView) {
      const save = isSelf ? this.changeItem : undefined
      AppRouter.openPage(this.context, 'mediaPreview', { items, index, isOwn: isSelf, isPrivate: true, save })
    } else if (this.isOffered && user) this.invitation.invite(user)
    else if (!this.isOffered) void this.#askAgain(index)
  }

  /** Whoever taps what is locked hears why, where nobody has said it yet. */
  readonly #askAgain = this.once(async (wait, index: number) => {
    await wait(this.queryRelation())
    if (this.#isFriend === null) showToast(REQUEST_FAILED, this.context)
    else this.openItem(index)
  })

  readonly showAddSheet = (): void =>
    showActionSheet(this.context, [{ label: '添加照片', onTap: () => void this.addPhoto() }])

  readonly addPhoto = this.once(async wait => {
    const item = await wait(AlbumUploader.pickAndUploadPicture(this.context, 'gallery', access))
    if (item) await wait(this.#savePrivateMedia(items => [...items, item]))
  })

  /** Replaces or deletes an item that the owner looks at. False when it stays as it is. */
  readonly changeItem = (before: AlbumMediaItem, after: AlbumMediaItem | null): Promise<boolean> =>
    this.#savePrivateMedia(items => {
      const place = items.findIndex(item => urlOf(item) === urlOf(before))
      const rest = place < 0 ? items : items.toSpliced(place, 1)
      return after ? rest.toSpliced(place < 0 ? rest.length : place, 0, after) : rest
    })

  /** The album is saved as a whole: each edit begins with what the service has, and one follows the other. */
  #savePrivateMedia(change: Change): Promise<boolean> {
    const edit = this.#edits.then(async () => {
      if (!this.#isLoaded) await this.loadAlbum()
      if (!this.#isLoaded) {
        showToast(this.failure?.text, this.context)
        return false
      }
      const items = change(this.items ?? [])
      this.#editCount++
      const reply = await saveAlbum(items, true, this.context)
      this.#editCount++
      if (reply.accepted) this.items = items
      const isSaved = reply.accepted || (!reply.answered && (await this.#holds(items)))
      if (!isSaved) showToast(reply.text, this.context)
      return isSaved
    })
    this.#edits = edit
    return edit
  }

  /** Whether the service has saved these, though its answer got lost. */
  async #holds(items: readonly AlbumMediaItem[]): Promise<boolean> {
    this.#isLoaded = false
    await this.loadAlbum()
    return this.#isLoaded && compareStructural(albumFields(this.items ?? []), albumFields(items))
  }
}

function urlOf(item: AlbumMediaItem): string | null {
  return item.kind === 0 ? item.url : item.video.url
}
