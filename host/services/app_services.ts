/*
 * Answers the version popup from the upgrade setting: empty for 'none', else a notice with typ 1
 * for 'forced', otherwise 0.
 */
import { get, type Services } from './service'

export const appServices: Services = {
  ADMIN_VERSION_POPUP: get(({ host }) => {
    if (host.settings.upgrade === 'none') return {}
    return {
      data: {
        typ: host.settings.upgrade === 'forced' ? 1 : 0,
        version: '2.0.0',
        content: '直播间更流畅，画面更清晰|新增关注列表，不错过每一场直播|修复已知问题',
      },
    }
  }),
}
