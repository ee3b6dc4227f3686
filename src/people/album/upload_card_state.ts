import { observableRef } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import { albumFields, saveAlbum } from '../../app/session/album'
import { UserManager } from '../../app/session/user_manager'
import { type AlbumMediaItem, publicMediaOf } from '../../models/album_media_item'
import { UserNetManager } from '../../net/people/user_net_manager'
import { textWithCode } from '../../net/service_reply'
import { nativeLogInfo } from '../../platform/log'
import { type PageContext, PageState } from '../../platform/page_state'
import { writeJson } from '../../platform/port_text'
import { shared } from '../../platform/shared'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { showToast } from '../../ui/dialogs/toast'
import { AlbumUploader } from '../../ui/media/album_uploader'

const access = { reason: '上传卡片', refused: '未开启文件访问权限，无法上传卡片' }
const textOf = (media: readonly AlbumMediaItem[]) => writeJson(albumFields(media))

/** The own album, to be changed and published as a whole. */
export class UploadCardState extends PageState {
  /** Null until the album is there. */
  @observableRef accessor media: readonly AlbumMediaItem[] | null = null
  #publishedBefore = false
  /** What the service has; empty while that is not known. */
  #known = ''

  constructor(
    parent: PageState | PageContext,
    readonly onPublished?: () => void,
  ) {
    super(parent)
  }

  protected override start(): void {
    nativeLogInfo('lorvan == UploadCardState initState ')
    void this.loadMedia()
  }

  protected override release(): void {
    nativeLogInfo('lorvan == UploadCardState dispose ')
  }

  readonly loadMedia = this.once(async wait => {
    const uid = shared(UserManager).currentUser?.id ?? 0
    const reply = await wait(UserNetManager.loadUserInfo(uid, this.context, { full: false }))
    if (reply.accepted) {
      this.media = publicMediaOf(reply.record)
      this.#known = textOf(this.media)
    } else {
      showToast(textWithCode(reply), this.context)
      this.close()
    }
  })

  readonly close = (): void => this.context.route.close()

  readonly showAddSheet = (): void =>
    showActionSheet(this.context, [{ label: '添加照片', onTap: () => void this.addPicture() }])

  readonly addPicture = this.once(async wait => {
    const item = await wait(AlbumUploader.pickAndUploadPicture(this.context, 'gallery', access))
    if (item) this.media = [...(this.media ?? []), item]
  })

  openPreview(index: number): void {
    const item = this.media?.[index]
    if (!item) return
    const save = this.changeItem
    AppRouter.openPage(this.context, 'mediaPreview', {
      items: [item],
      index,
      isOwn: true,
      isPrivate: false,
      save,
      titled: true,
    })
  }

  readonly openProfileEdit = (): void => {
    const uid = shared(UserManager).currentUser?.id
    if (uid) AppRouter.openPage(this.context, 'profileEdit', { uid, enter: '3' })
  }

  /** The user has left the panel or not: what is on its way is published. */
  readonly publish = this.once(async () => {
    const { media } = this
    if (!media) return
    if (!this.#publishedBefore && textOf(media) === this.#known) this.close()
    else if (await this.#save(media)) {
      this.onPublished?.()
      showToast('发布成功', this.context)
      this.close()
    }
  })

  /** A change in the preview is published at once. */
  readonly changeItem = async (before: AlbumMediaItem, after: AlbumMediaItem | null): Promise<boolean> => {
    const media = (this.media ?? []).flatMap(item => (item !== before ? [item] : after ? [after] : []))
    // A picture that was added and deleted again was never published.
    if (textOf(media) !== this.#known && !(await this.#save(media))) return false
    this.media = media
    if (!after) showToast('删除成功', this.context)
    return true
  }

  async #save(media: readonly AlbumMediaItem[]): Promise<boolean> {
    // An answer that gets lost says nothing: the next album is sent in any case.
    this.#known = ''
    const reply = await saveAlbum(media, false, this.context)
    if (reply.accepted) {
      this.#known = textOf(media)
      this.#publishedBefore = true
    } else showToast(reply.text, this.context)
    return reply.accepted
  }
}
