import { observable, observableRef } from 'mobx'
import type { PageValues } from '../../app/router/pages'
import { OwnMediaChangedEvent, placeOf } from '../../app/session/own_album'
import { AppEventBus } from '../../base/app_event_bus'
import type { MediaSource } from '../../channels/media_library'
import type { AlbumMediaItem } from '../../models/album_media_item'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { AlbumUploader } from '../../ui/media/album_uploader'
import { pictureSources } from '../../ui/media/pick_picture'
import { PagerController } from '../../ui/pagers/pager_controller'

const access = { reason: '更换照片', refused: '未开启文件访问权限，无法上传本地图片', outlastsPage: true }

/** Pictures and videos on the whole screen; the owner can replace and delete them. */
export class MediaPreviewPageState extends PageState {
  /** A list of its own: whoever opened it saves the changes. */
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

  protected override start(): void {
    if (this.options.save) this.on(AppEventBus, OwnMediaChangedEvent, this.#show)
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

  /** To its end, also when the user leaves meanwhile. Shows nothing that the service has not taken. */
  readonly change = this.once(async (_, next: () => Promise<AlbumMediaItem | 'deleted' | null>) => {
    // The user may turn the pages meanwhile.
    const before = this.items[this.#place]
    const answer = await next()
    if (!before || !answer) return
    const after = answer === 'deleted' ? null : answer
    if (await this.options.save?.(before, after)) AppEventBus.fire(new OwnMediaChangedEvent(before, after))
  })

  /** Also what was begun in a preview that the user has left since. */
  readonly #show = ({ before, after }: OwnMediaChangedEvent): void => {
    const place = placeOf(before, this.items)
    if (place < 0) return
    const shown = this.#place
    this.items = after ? this.items.with(place, after) : this.items.toSpliced(place, 1)
    if (!after && shown > place) this.#goOnShowing(shown - 1)
    if (this.items.length === 0) this.context.route.close()
  }

  /** The picture that the user has turned to meanwhile has moved up. */
  #goOnShowing(place: number): void {
    this.pager.jumpTo(place)
    this.showPage(place)
  }
}
