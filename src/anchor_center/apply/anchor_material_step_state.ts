import { compareStructural, observableRef } from 'mobx'
import { AnchorApplyStore } from '../../app/session/anchor_apply_store'
import type { AlbumMediaItem } from '../../models/album_media_item'
import { PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { AlbumUploader } from '../../ui/media/album_uploader'

const PHOTO = { reason: '上传照片', refused: '未开启文件访问权限，无法上传照片' }
const VIDEO = { reason: '上传才艺视频', refused: '未开启文件访问权限，无法上传才艺视频' }

/** The second step of the way to be a broadcaster: a photo, or a video of what the applicant can do. */
export class AnchorMaterialStepState extends PageState {
  /** What is to be handed in. */
  @observableRef accessor item = this.#handedIn

  protected override start(): void {
    this.stayWhile(() => this.pick.busy || !compareStructural(this.item, this.#handedIn))
  }

  get #handedIn(): AlbumMediaItem | null {
    const { video_content: video, anchor_photo: url } = usersOwn(AnchorApplyStore).record
    return video ? { kind: 1, video } : url ? { kind: 0, url } : null
  }

  readonly showMediaSheet = (): void =>
    showActionSheet(this.context, [
      { label: this.item ? '更换图片' : '添加照片', onTap: () => void this.pick('photo') },
      { label: this.item ? '更换视频' : '添加视频', onTap: () => void this.pick('video') },
    ])

  /** Busy until the file is uploaded: nobody hands in the one before it. */
  readonly pick = this.once(async (wait, kind: 'photo' | 'video') => {
    const picked: Promise<AlbumMediaItem | null> =
      kind === 'photo'
        ? AlbumUploader.pickAndUploadPicture(this.context, 'gallery', PHOTO)
        : AlbumUploader.pickAndUploadVideo(this.context, VIDEO)
    const item = await wait(picked)
    if (item) this.item = item
  })
}
