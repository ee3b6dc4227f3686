import { observable, observableRef } from 'mobx'
import type { PageValues } from '../../app/router/pages'
import { saveAlbum } from '../../app/session/album'
import type { MediaSource } from '../../channels/media_library'
import type { AlbumMediaItem } from '../../models/album_media_item'
import { type PageContext, PageState } from '../../platform/page_state'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { showToast } from '../../ui/dialogs/toast'
import { AlbumUploader } from '../../ui/media/album_uploader'
import { pictureSources } from '../../ui/media/pick_picture'
import { PagerController } from '../../ui/pagers/pager_controller'

const access = { reason: '更换照片', refused: '未开启文件访问权限，无法上传本地图片' }

/** Pictures and videos on the whole screen; the owner can replace and delete them. */
export class MediaPreviewPageState extends PageState {
  /** A list of its own: whoever opened it hears of changes. */
  @observableRef accessor items: readonly AlbumMediaItem[]
  /** As the page was given it at first: the opener may count in a longer list. */
  @observable accessor currentIndex: number
  readonly pager: PagerController

  constructor(
    parent: PageState | PageContext,
    readonly options: PageValues['mediaPreview'],
  ) {
    super(parent)
    this.items = [...options.items]
    this.currentIndex = options.index
    this.pager = new PagerController({ initialPage: this.#place })
  }

  get #place(): number {
    return Math.max(0, Math.min(this.currentIndex, this.items.length - 1))
  }

  readonly showPage = (index: number): void => {
    this.currentIndex = index
  }

  readonly showEditSheet = (): void =>
    showActionSheet(this.context, [
      ...pictureSources(source => void this.replaceItem(source)),
      { label: '删除照片', isDestructive: true, onTap: () => void this.deleteItem() },
    ])

  replaceItem(source: MediaSource): Promise<void> {
    return this.change(() => AlbumUploader.pickAndUploadPicture(this.context, source, access))
  }

  deleteItem(): Promise<void> {
    return this.change(async () => 'deleted')
  }

  /** Shows nothing that the service has not taken. */
  readonly change = this.once(async (wait, next: () => Promise<AlbumMediaItem | 'deleted' | null>) => {
    // The user may turn the pages meanwhile.
    const [index, place] = [this.currentIndex, this.#place]
    const before = this.items[place]
    const answer = await wait(next())
    if (!before || !answer) return
    const after = answer === 'deleted' ? null : answer
    const items = after ? this.items.with(place, after) : this.items.toSpliced(place, 1)
    const { save, onChanged } = this.options
    // To its end, also when the user leaves meanwhile.
    if (!(await (save ? save(before, after) : this.#save(items)))) return
    const shown = this.#place
    this.items = items
    if (!after && shown > place) this.#goOnShowing(shown - 1)
    onChanged?.(before, after, index)
    if (items.length === 0) this.context.route.close()
  })

  /** The picture that the user has turned to meanwhile has moved up. */
  #goOnShowing(place: number): void {
    this.pager.jumpTo(place)
    this.showPage(place)
  }

  async #save(items: readonly AlbumMediaItem[]): Promise<boolean> {
    const reply = await saveAlbum(items, this.options.isPrivate, this.context)
    if (!reply.accepted) showToast(reply.text, this.context)
    return reply.accepted
  }
}
