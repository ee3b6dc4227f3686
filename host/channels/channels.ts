/*
 * Leads each call of the client to the method that answers it. callChannel looks the channel up by
 * name in one list, wraps the raw arguments in Fields, runs the method with the host and hands its
 * answer back. A second table names the methods whose answers may be withheld, which happens only
 * under the setting givesLeast. The work is done before that table is asked, so a withheld answer
 * never means a skipped call.
 */
import { Fields } from '../fields'
import type { Host } from '../host'
import { baseHostChannel } from './base_channel'
import type { HostChannel } from './channel'
import {
  analyticsHostChannel,
  locationHostChannel,
  logHostChannel,
  permissionHostChannel,
  vibrateHostChannel,
} from './device_channels'
import { gift3dHostChannel, spineHostChannel } from './effect_channels'
import { identifyHostChannel } from './identify_channel'
import { logUploaderHostChannel } from './log_uploader_channel'
import { loginHostChannel } from './login_channel'
import { mediaHostChannel, videoHostChannel } from './media_channels'
import { oneKeyHostChannel } from './one_key_channel'
import { payHostChannel } from './pay_channel'
import { resourceHostChannel } from './resource_channel'
import { roomLinkHostChannel, streamHostChannel } from './room_channels'
import { shareHostChannel } from './share_channel'
import { uploaderHostChannel } from './uploader_channel'
import { videoPlayerHostChannel } from './video_player_channel'
import { webPageHostChannel } from './web_page_channel'

/**
 * A channel can be reached only when it stands in this list. Names must be unique, since the first
 * match wins and a second channel of that name would never be called.
 */
const channels: HostChannel[] = [
  baseHostChannel,
  loginHostChannel,
  identifyHostChannel,
  oneKeyHostChannel,
  permissionHostChannel,
  locationHostChannel,
  logHostChannel,
  logUploaderHostChannel,
  analyticsHostChannel,
  uploaderHostChannel,
  payHostChannel,
  shareHostChannel,
  mediaHostChannel,
  resourceHostChannel,
  videoHostChannel,
  vibrateHostChannel,
  videoPlayerHostChannel,
  webPageHostChannel,
  roomLinkHostChannel,
  streamHostChannel,
  gift3dHostChannel,
  spineHostChannel,
]

/** Whose answer no client needs, by channel. */
const unheard: Record<string, string[]> = {
  'kadu.base.bridge': [
    'onCrash',
    'initAopTrack',
    'probeLiveStream',
    'openAppStoreDetailPage',
    'createAndroidPay',
  ],
  'kadu.login.bridge': ['login', 'logout'],
  'kadu.room.link.bridge': ['enterRoom', 'leaveRoom', 'sendMessage'],
  'kadu.launcher.bridge': ['launch', 'closeWebView', 'sendJSMap'],
  'kadu.pay.bridge': ['showPayLoading', 'removePayLoading'],
  'kadu/stream_plugin': [
    'switchCameraFacing',
    'setFilterType',
    'setParamFilter',
    'setParamNortaBeauty',
    'preCreatePuller',
    'startPullStream',
    'stopPullStream',
    'releasePuller',
    'startPreview',
    'stopPreview',
    'startPushVideoStream',
    'stopPushStream',
    'releasePusher',
  ],
  'kadu.ui.video.player': ['play', 'pause', 'resume', 'dispose'],
  'gift.3d.player': ['play', 'stop'],
  'spine.texture': ['play', 'stop', 'release'],
  jverify: ['setDebugMode', 'clearPreLoginCache'],
  norta_log: ['i', 'd', 'e'],
  norta_log_uploader: ['init', 'registerShake', 'unRegisterShake'],
  norta_uploader: ['init'],
  norta_data_analytics: ['init', 'track'],
  vibrate: ['light'],
}

/** Runs one call of the client. What is unknown fails with a message that names it. */
export async function callChannel(host: Host, name: string, method: string, args: unknown): Promise<unknown> {
  // Names are compared exactly, with their mixed styles: "kadu/stream_plugin" has a slash where
  // others have dots.
  const channel = channels.find(one => one.name === name)
  // Only a channel's own entries count. Without hasOwn, a call of "toString" or "constructor"
  // would find what every object inherits and run it.
  const run = channel && Object.hasOwn(channel.methods, method) ? channel.methods[method] : undefined
  // An unknown channel and an unknown method end here alike. As the function is async, the caller
  // gets a rejected promise and not a thrown error.
  if (!run) throw new Error(`The host does not know "${method}" on "${name}"`)
  // Awaiting lets methods answer with a plain value or a promise. A method that fails leaves the
  // function here, so its error reaches the client even when its answer would have been withheld.
  const answer = await run(host, new Fields(args))
  // This promise never settles, so a client that waits for such an answer hangs and shows that it
  // relied on it. For example, "light" on "vibrate" has already buzzed but stays silent, while
  // "canVibrate" is not in the table and answers as usual. When a method is added whose answer the
  // client does need, leave it out of the table.
  if (host.settings.givesLeast && unheard[name]?.includes(method)) return new Promise(() => {})
  return answer
}
