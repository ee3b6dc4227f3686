import { accept, type HostChannel } from './channel'

/** The number of the phone's own card: that of user 1001. */
const simNumber = '13800001001'
const maskedNumber = simNumber.replace(/(\d{3})\d{4}/, '$1****')

/** The carrier's login kit, and its page. Codes are the kit's own. */
export const oneKeyHostChannel: HostChannel = {
  name: 'jverify',
  methods: {
    setup: () => ({ code: 8000, message: 'init success' }),
    setDebugMode: accept,
    clearPreLoginCache: accept,
    isInitSuccess: () => ({ result: false }),
    checkVerifyEnable: ({ settings }) => ({ result: settings.oneKey }),
    preLogin: () => ({ code: 7000, message: 'success', phone: maskedNumber, operator: 'CM' }),
    loginAuth: async ({ screens }) => {
      const accepted = await screens.ask({
        title: '一键登录',
        text: `${maskedNumber}\n中国移动提供认证服务`,
        accept: '本机号码一键登录',
        refuse: '取消',
      })
      return accepted ? { code: 6000, message: `sim-${simNumber}` } : { code: 6002, message: '用户取消登录' }
    },
  },
}
