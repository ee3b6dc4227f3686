import { AnalyticsTracker } from '../../base/analytics_tracker'
import { base64Of } from '../../base/utils/base64'
import { makeToast } from '../../channels/base_channel'
import { MediaLibrary } from '../../channels/media_library'
import { type ShareCard, ShareChannel, ShareTarget } from '../../channels/share_channel'
import { textOf } from '../../models/record'
import { reasonOf } from '../../net/service_reply'
import { loadShareInfo, type ShareInfo } from '../../net/share/share_info'
import { pause } from '../../platform/deferred'
import type { PageContext } from '../../platform/pages/page_state'
import { shared, UsersOwn } from '../../platform/shared'
import { CachedBytesLoader } from '../../platform/storage/file_cache'
import { buildImageScaleUrl } from '../../ui/pictures/image_url'
import { UserManager } from './user_manager'

/** What is shared: a person, or with `liveId` the room in which they are live. */
export interface Shared {
  uid: number
  liveId?: string | null
}

const FAILED = '分享失败'
/** Of the card's picture, in pixels. */
const ICON = 150
/** No card waits longer for its picture: a host that is asked for it may never answer. */
const PATIENCE = 5000
/** By then the other app has come up. It may never say what became of the card. */
const HANDOVER = 1500

/** For tracking. */
const PLATFORMS = { 1: 'weixin', 2: 'weixinfri', 3: 'qq', 4: 'qq_zone' }

/** Sends cards to other apps, and tells what became of them even when the page has gone. */
export class ShareService extends UsersOwn {
  /** Completes when the other app has taken over, or could not. */
  async shareTo(
    context: PageContext,
    thing: Shared,
    target: ShareTarget,
    onShared?: () => void,
  ): Promise<void> {
    const { uid, liveId } = thing
    const isStillHere = context.markPlace()
    track(thing, target)
    const shareType = isWechat(target) ? 1 : 2
    const userId = shared(UserManager).currentUser?.id ?? 0
    const params = { userId, sharedUserId: uid, liveId: liveId || null, shareType } as const
    const reply = await loadShareInfo(params, context)
    // Nobody expects another app who has turned away.
    if (!(await isStillHere())) return
    if (!reply.accepted) return makeToast(reasonOf(reply, FAILED))
    const card = await cardOf(reply.record.data, target)
    if (!(await isStillHere())) return
    await Promise.race([this.#send(card, onShared), pause(HANDOVER)])
  }

  async #send(card: ShareCard, onShared?: () => void): Promise<void> {
    const send = isWechat(card.type) ? ShareChannel.shareByWX : ShareChannel.shareByQQ
    const { errcode, msg } = await send(card).catch(() => ({ errcode: -1, msg: FAILED }))
    if (!this.alive) return
    makeToast(textOf(msg))
    if (errcode === 0) onShared?.()
  }
}

const isWechat = (target: ShareTarget) => target === ShareTarget.wechat || target === ShareTarget.moments

async function cardOf(info: ShareInfo | null, type: ShareTarget): Promise<ShareCard> {
  const { share_title: title = null, share_des: content = null, share_link: linkUrl = null } = info ?? {}
  const icon = buildImageScaleUrl(info?.share_img, ICON, ICON)
  const file = () => Promise.race([fileOf(icon).catch(() => null), pause(PATIENCE).then(() => null)])
  const iconUrl = icon && isWechat(type) ? await file() : icon || null
  return { title, content, iconUrl, linkUrl, type }
}

/** The path of a file on the phone with this picture. */
async function fileOf(url: string): Promise<string> {
  const picture = await CachedBytesLoader.forKey('libCachedImageData').file(url)
  const bytes = new Uint8Array(await picture.arrayBuffer())
  return MediaLibrary.save(base64Of(bytes), picture.type.split('/')[1] || 'jpg')
}

function track({ uid, liveId }: Shared, target: ShareTarget): void {
  const room = liveId ? { type: 'live', stage: 'pub', live_id: liveId } : { type: 'user' }
  AnalyticsTracker.trackClick({ eid: 'share_action', ...room, live_uid: uid, platform: PLATFORMS[target] })
}
