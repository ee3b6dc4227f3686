/*
 * Stands in for the login kits of other apps and keeps the host's session in step with the client.
 * A kit only hands out credentials; the session changes through updateSession and logout.
 */
import type { Host } from '../host'
import { accept, type HostChannel, turnedBack } from './channel'

/** Asks on the other app's behalf whether the client may know who the person is. */
const loginIn = (app: string, credentials: object) => async (host: Host) => {
  const isAllowed = await host.screens.ask({
    title: `${app}登录`,
    text: '“星澜直播”申请使用\n你的昵称和头像',
    accept: '同意',
    refuse: '拒绝',
  })
  // Refusing is not an error: the client gets an empty object, or null under givesLeast, and must
  // cope with both.
  return isAllowed ? credentials : turnedBack(host, {})
}

export const loginHostChannel: HostChannel = {
  name: 'kadu.login.bridge',
  methods: {
    installedWeixin: ({ settings }) => ({ installed: settings.apps.has('weixin') }),
    installedQQ: ({ settings }) => ({ installed: settings.apps.has('qq') }),
    // The flag is the text "1" or "0", unlike the booleans above.
    kShowAppleLogin: ({ settings }) => ({ show: settings.platform === 'ios' ? '1' : '0' }),
    loginByWechat: loginIn('微信', { code: 'weixin-code' }),
    loginByQQ: loginIn('QQ', { openId: 'qq-user', token: 'qq-token' }),
    appleLoginCallMethod: loginIn('Apple', { authorizationCode: 'apple-code' }),
    updateSession: ({ session }, args) => session.set(args.int('uid'), args.text('session')),
    login: accept,
    logout: ({ session }) => session.clear(),
  },
}
