import { type MediaFile, MediaLibrary, type MediaSource } from '../../channels/media_library'
import { PermissionBridge } from '../../channels/permission_bridge'
import { uploadFile } from '../../channels/uploader'
import { pause } from '../../platform/deferred'
import { hostPort } from '../../platform/host/host_port'
import type { PageContext } from '../../platform/pages/page_state'
import { showToast } from '../dialogs/toast'

export interface FileAccess {
  /** Why the app wants to see the phone's files. The phone shows it with its question. */
  reason: string
  /** Told when that is refused. */
  refused: string
  /** What is picked is used also when the page has gone: who has left it still wants to hear that it failed. */
  outlastsPage?: boolean
}

/** A host that says nothing for so long has lost the network. */
const UPLOAD_LIMIT = 60_000

/** Lets the user choose or take a picture or a video. One who does not turn back by themselves is told why it ends. */
export async function pickFile(
  context: PageContext,
  kind: 'image' | 'video',
  source: MediaSource,
  { reason, refused }: FileAccess,
): Promise<MediaFile | 'cancelled' | 'failed'> {
  const isStillHere = context.markPlace()
  if (!(await mayUseFiles(reason))) {
    tell(context, refused)
    return 'failed'
  }
  if (!(await isStillHere())) return 'cancelled'
  try {
    const file = await MediaLibrary.pick(kind, source)
    return file && (await isStillHere()) ? file : 'cancelled'
  } catch {
    tell(context, source === 'camera' ? '未开启相机权限，无法拍摄' : refused)
    return 'failed'
  }
}

/** Whether the user lets the app see the phone's files. Only Android wants to be asked before. */
export async function mayUseFiles(reason: string): Promise<boolean> {
  if (hostPort.facts.platform !== 'android') return true
  return PermissionBridge.checkStoragePermission(reason).catch(() => false)
}

/** Gives the file's public address; empty when the host fails, says so or does not answer. */
export function tryUpload(path: string, type: string, limit = UPLOAD_LIMIT): Promise<string> {
  return Promise.race([uploadFile(path, type).catch(() => ''), pause(limit).then(() => '')])
}

/** Who has left the page no longer waits for it. */
export function tell(context: PageContext, text: string): void {
  if (context.mounted) showToast(text, context)
}
