import type { Host } from './host'

/** Two working days, for those who have seen the promise; here nobody waits so long. */
const reviewTime = 12_000

const outcomes = {
  accepted: '恭喜，您的主播申请已通过审核。打开“我的”页面的主播中心，随时可以开播。',
  refused: '您的主播申请未通过审核：照片或视频不够清晰。请在“我的”页面重新提交素材。',
}

/** Looks at the application of the person at this phone, if there is one, and tells them by a short message. */
export function review({ world: { applications }, session, settings, screens }: Host): void {
  const uid = session.savedUid
  if (!uid || !applications.isWaiting(uid)) return
  setTimeout(() => {
    if (!applications.isWaiting(uid)) return
    applications.decide(uid, settings.application === 'accepted')
    screens.notice('短信', `【星澜直播】${outcomes[settings.application]}`)
  }, reviewTime)
}
