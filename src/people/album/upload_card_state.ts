import { compareStructural, observableRef } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import { addMedia, type Media, OwnAlbum, replaceMedia } from '../../app/session/own_album'
import { OwnProfile } from '../../app/session/own_profile'
import { UserManager } from '../../app/session/user_manager'
import type { AlbumMediaItem } from '../../models/album_media_item'
import { textWithCode } from '../../net/service_reply'
import { nativeLogInfo } from '../../platform/log'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared, usersOwn } from '../../platform/shared'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { showToast } from '../../ui/dialogs/toast'
import { AlbumUploader } from '../../ui/media/album_uploader'

const access = { reason: '上传卡片', refused: '未开启文件访问权限，无法上传卡片' }

/** The own album, with what the user adds to it before it is published. */
export class UploadCardState extends PageState {
  /** As the service holds it; null until it is there. */
  @observableRef accessor #held: Media | null = null
  @observableRef accessor #added: Media = []
  #publishedBefore = false
  readonly #album = usersOwn(OwnAlbum)

  constructor(
    parent: PageState | PageContext,
    readonly onPublished?: () => void,
  ) {
    super(parent)
  }

  protected override start(): void {
    nativeLogInfo('lorvan == UploadCardState initState ')
    this.stayWhile(() => this.addPicture.busy || this.#added.length > 0)
    void this.loadMedia()
  }

  protected override release(): void {
    nativeLogInfo('lorvan == UploadCardState dispose ')
  }

  get media(): Media | null {
    return this.#held && addMedia(this.#held, this.#added)
  }

  readonly loadMedia = this.once(async wait => {
    const reply = await wait(usersOwn(OwnProfile).load(this.context))
    if (reply.accepted) this.#held = this.#album.mediaOf(reply.record, false)
    else {
      showToast(textWithCode(reply), this.context)
      this.close()
    }
  })

  readonly close = (): void => this.context.route.close()

  readonly showAddSheet = (): void =>
    showActionSheet(this.context, [{ label: '添加照片', onTap: () => void this.addPicture() }])

  readonly addPicture = this.once(async wait => {
    const item = await wait(AlbumUploader.pickAndUploadPicture(this.context, 'gallery', access))
    if (item) this.#added = [...this.#added, item]
  })

  openPreview(index: number): void {
    const item = this.media?.[index]
    if (!item) return
    const save = this.changeItem
    AppRouter.openPage(this.context, 'mediaPreview', {
      items: [item],
      index,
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
    if (!this.#held) return
    if (!this.#publishedBefore && this.#added.length === 0) this.close()
    else if (await this.#save(same => same)) {
      this.onPublished?.()
      showToast('发布成功', this.context)
      this.close()
    }
  })

  /** A change in the preview is published at once, with all that was added. */
  readonly changeItem = async (before: AlbumMediaItem, after: AlbumMediaItem | null): Promise<boolean> => {
    const isSaved = await this.#save(media => replaceMedia(media, before, after))
    if (isSaved && !after) showToast('删除成功', this.context)
    return isSaved
  }

  async #save(change: (media: Media) => Media): Promise<boolean> {
    const added = this.#added
    const edit = (held: Media) => change(addMedia(held, added))
    const held = await this.#album.edit(false, edit, this.context)
    if (!held) return false
    this.#publishedBefore ||= !compareStructural(held, this.#held)
    this.#held = held
    this.#added = this.#added.filter(item => !added.includes(item))
    return true
  }
}
