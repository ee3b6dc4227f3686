import { fileExtension } from '../../base/utils/common_util'
import { type MediaFile, MediaLibrary, type MediaSource } from '../../channels/media_library'
import type { PageContext } from '../../platform/pages/page_state'
import type { ActionSheetAction } from '../dialogs/action_sheet'
import { showToast } from '../dialogs/toast'
import { isAnimatedImageUrl } from '../pictures/image_url'
import { cropPicture } from './crop_page'
import { type FileAccess, pickFile, tell, tryUpload } from './phone_files'

/** What a picture is picked for. */
export interface PictureUse extends FileAccess {
  /** Told when the upload fails. */
  failed: string
  /** The largest size in pixels; the picture is cropped to its shape. */
  width: number
  height: number
  /** Leaves a picture that moves as it is, up to 500 kB. Otherwise a crop stops it. */
  keepsAnimation?: boolean
}

/** A picture on the phone: `url` shows it, `path` is for the uploader. */
type PickedPicture = Pick<MediaFile, 'path' | 'url'>

const LARGEST_ANIMATION = 512_000

/** The two places where pictures come from, for an action sheet. */
export function pictureSources(onChosen: (source: MediaSource) => void): ActionSheetAction[] {
  return [
    { label: '拍照', onTap: () => onChosen('camera') },
    { label: '从相册选择', onTap: () => onChosen('gallery') },
  ]
}

/**
 * Lets the user pick a picture and crop it. Whoever gets "cancelled" or "failed" need not say anything: a user who did
 * not turn back by themselves has been told why.
 */
export async function pickPicture(
  context: PageContext,
  source: MediaSource,
  use: PictureUse,
): Promise<PickedPicture | 'cancelled' | 'failed'> {
  const fail = (text: string) => {
    tell(context, text)
    return 'failed' as const
  }
  const file = await pickFile(context, 'image', source, use)
  if (typeof file === 'string') return file
  if (use.keepsAnimation && isAnimatedImageUrl(file.path))
    return file.size > LARGEST_ANIMATION ? fail('请上传小于500kb的动态图~') : file
  const cropped = await cropPicture(context, file.url, use)
  if (cropped === null || !context.mounted) return 'cancelled'
  if (!cropped) return fail('图片无法打开，请换一张')
  try {
    return { path: await MediaLibrary.save(cropped.slice(cropped.indexOf(',') + 1), 'jpg'), url: cropped }
  } catch {
    return fail(use.failed)
  }
}

/** Gives a picture's public address; null when that failed: the user has been told. */
export async function uploadPicture(
  context: PageContext,
  picture: PickedPicture,
  use: PictureUse,
): Promise<string | null> {
  tell(context, '正在上传')
  const url = await tryUpload(picture.path, fileExtension(picture.path))
  if (!url && (use.outlastsPage || context.mounted)) showToast(use.failed, context)
  return url || null
}

/** Both of the above. Gives the public address, or null. */
export async function pickAndUploadPicture(
  context: PageContext,
  source: MediaSource,
  use: PictureUse,
): Promise<string | null> {
  const picture = await pickPicture(context, source, use)
  return typeof picture === 'string' ? null : uploadPicture(context, picture, use)
}
