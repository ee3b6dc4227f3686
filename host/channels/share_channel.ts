/*
 * Handles sharing to two other apps with one function, which is given the app's key, its shown
 * name and its titles by share type. An app that is not installed is answered with -1 before any
 * question appears. Otherwise the person's choice decides.
 */
import type { Fields } from '../fields'
import type { Host } from '../host'
import { type HostChannel, turnedBack } from './channel'

/** The other app with what it was given, which the person sends on or not. */
const shareIn =
  (app: string, name: string, places: Record<number, string>) => async (host: Host, args: Fields) => {
    const { settings, screens, files } = host
    if (!settings.apps.has(app)) return { errcode: -1, msg: `未安装${name}` }
    // For `weixin`, type 2 gives '分享到朋友圈'. An unknown or missing type falls back to the app's
    // name.
    const isSent = await screens.ask({
      title: places[args.int('type')] ?? name,
      text: ['title', 'content', 'linkUrl'].map(part => args.text(part)).join('\n'),
      picture: files.addressOf(args.text('iconUrl')),
      accept: '发送',
      refuse: '取消',
    })
    return isSent ? { errcode: 0, msg: '分享成功' } : turnedBack(host, { errcode: -2, msg: '分享已取消' })
  }

export const shareHostChannel: HostChannel = {
  name: 'kadu.share.bridge',
  methods: {
    shareByWX: shareIn('weixin', '微信', { 1: '发送给微信好友', 2: '分享到朋友圈' }),
    shareByQQ: shareIn('qq', 'QQ', { 3: '发送给QQ好友', 4: '分享到QQ空间' }),
  },
}
