import { fileExtension } from '../../base/utils/common_util'
import type { MediaSource } from '../../channels/media_library'
import { VideoAlbumBridge } from '../../channels/video_album_bridge'
import type { AlbumPicture, AlbumVideo } from '../../models/album_media_item'
import { readRecord, textOf } from '../../models/record'
import { VideoInfoModel } from '../../models/user_info_model'
import type { PageContext } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import { LoadingOverlay } from '../dialogs/loading_overlay'
import { type FileAccess, pickFile, tell, tryUpload } from './phone_files'
import { pickAndUploadPicture } from './pick_picture'

/** Of a video, in milliseconds. */
const SHORTEST = 3000
const LONGEST = 120_000
/** A large one may take its time: whoever waits for it can leave. */
const VIDEO_UPLOAD_LIMIT = 600_000

/** Brings pictures and videos of the phone into albums. Gives null when there is nothing: the user knows why. */
export class AlbumUploader {
  /** A picture for a full screen: upright, 9 to 16. */
  static async pickAndUploadPicture(
    context: PageContext,
    source: MediaSource,
    access: FileAccess,
  ): Promise<AlbumPicture | null> {
    const use = { ...access, failed: '上传图片错误，请重试', width: 1080, height: 1920 }
    const url = await pickAndUploadPicture(context, source, use)
    return url ? { kind: 0, url } : null
  }

  /** The app is blocked while the video is prepared and uploaded, unless the user gives up. */
  static async pickAndUploadVideo(context: PageContext, access: FileAccess): Promise<AlbumVideo | null> {
    const file = await pickFile(context, 'video', 'gallery', access)
    if (typeof file === 'string') return null
    try {
      checkVideoDuration(await videoInfo(file.path))
      const overlay = shared(LoadingOverlay)
      const path = await overlay.during(context, '正在处理视频，请耐心等待', processVideo(file.path))
      const video = path && (await overlay.during(context, '正在上传视频，请耐心等待', uploadVideo(path)))
      if (!video) return null
      tell(context, '视频上传成功')
      return { kind: 1, video }
    } catch (error) {
      if (!(error instanceof VideoError)) throw error
      tell(context, error.message)
      return null
    }
  }
}

/** Its message is for the user. */
class VideoError extends Error {}

function check(answer: string, failure: string): string {
  if (!answer) throw new VideoError(failure)
  return answer
}

async function videoInfo(path: string): Promise<VideoInfoModel> {
  const info = readRecord(VideoInfoModel, await VideoAlbumBridge.getVideoInfo(path).catch(() => null))
  if (!info?.duration) throw new VideoError('视频无法打开，请换一个')
  return info
}

function checkVideoDuration({ duration }: VideoInfoModel): void {
  if ((duration ?? 0) < SHORTEST) throw new VideoError('暂不支持时长小于三秒的视频上传')
  if ((duration ?? 0) > LONGEST) throw new VideoError('暂不支持时长超过两分钟的视频上传')
}

/** Gives the path of the file that is to be uploaded. */
async function processVideo(path: string): Promise<string> {
  const answer = await VideoAlbumBridge.dealVideo(path).catch(() => null)
  return check(textOf(answer?.outputVideoPath), '视频处理失败，请重试')
}

async function uploadVideo(path: string): Promise<VideoInfoModel> {
  const url = check(await tryUpload(path, 'mp4', VIDEO_UPLOAD_LIMIT), '视频上传失败，请重试')
  return { ...(await videoInfo(path)), url, cover: await uploadCover(path) }
}

async function uploadCover(videoPath: string): Promise<string> {
  const answer = await VideoAlbumBridge.getVideoAlbum(videoPath).catch(() => null)
  const path = check(textOf(answer?.albumPath), '获取封面失败，请重试')
  // A cover is stored under the type of its video.
  return check(await tryUpload(path, fileExtension(videoPath)), '上传封面失败，请重试')
}
