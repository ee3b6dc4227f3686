import type { Host } from '../host'
import { accept, type HostChannel } from './channel'

/** Asks on the other app's behalf whether the client may know who the person is. */
function authorize({ screens }: Host, app: string): Promise<boolean> {
  return screens.ask({
    title: `${app}登录`,
    text: '“星澜直播”申请使用\n你的昵称和头像',
    accept: '同意',
    refuse: '拒绝',
  })
}

export const loginHostChannel: HostChannel = {
  name: 'kadu.login.bridge',
  methods: {
    installedWeixin: ({ settings }) => ({ installed: settings.apps.has('weixin') }),
    installedQQ: ({ settings }) => ({ installed: settings.apps.has('qq') }),
    kShowAppleLogin: ({ settings }) => ({ show: settings.platform === 'ios' ? '1' : '0' }),
    loginByWechat: async host => ((await authorize(host, '微信')) ? { code: 'weixin-code' } : {}),
    loginByQQ: async host => ((await authorize(host, 'QQ')) ? { openId: 'qq-user', token: 'qq-token' } : {}),
    appleLoginCallMethod: async host =>
      (await authorize(host, 'Apple')) ? { authorizationCode: 'apple-code' } : {},
    updateSession: ({ session }, args) => session.set(args.int('uid'), args.text('session')),
    login: accept,
    logout: ({ session }) => session.clear(),
  },
}
