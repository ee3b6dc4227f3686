import { Refusal } from '../refusal'
import { review } from '../review'
import { sendSms } from './login_services'
import { get, post, type Services } from './service'

/** Which purpose a code has; the client sends it with the request for the code. */
const verifyCurrentPhone = 2

export const accountServices: Services = {
  USER_PHONE_IS_BIND: get(({ host, world, me }) => {
    const needed = host.settings.room.has('phone')
    const phone = needed ? '' : world.accounts.phoneOf(me.id)
    const allowed = phone ? 1 : 0
    return {
      bind: phone !== '',
      phone,
      phone_status: allowed,
      can_update: world.accounts.mayChangePhone(me.id) ? 1 : 0,
      country_code: '86',
      source: phone ? 'phone' : me.third_platform,
      verify_phone_bind: {
        public_chat: needed ? 0 : 1,
        rocket_barrage: allowed,
        private_friend: allowed,
        big_speaker: allowed,
      },
    }
  }),

  USER_ACCOUNT_SMS_SEND: post(request => {
    request.me
    const id = sendSms(request, request.params.text('phone'))
    return { sms_id: `${id}:${request.params.int('action')}` }
  }),

  // A passed check is the binding itself, unless the code proved the number that is bound already.
  USER_ACCOUNT_SMS_CHECK: post(({ host, world, me, params }) => {
    const [id = '', action] = params.text('sms_id').split(':')
    const number = world.codes.check(id, params.text('code'), params.text('phone'))
    if (Number(action) === verifyCurrentPhone) {
      if (number !== world.accounts.phoneOf(me.id)) throw new Refusal('手机号与当前绑定的不一致')
    } else {
      world.accounts.bindPhone(me.id, number)
      host.settings.room.delete('phone')
    }
    return { token: `checked-${number}` }
  }),

  USER_ACCOUNT_USER_STATUS: post(({ world, me }) => ({
    status: world.accounts.isDeletionPending(me.id) ? 2 : 0,
  })),

  USER_ACCOUNT_CANCEL_WRITTENOFF: post(({ world, me }) => {
    world.accounts.setDeletionPending(me.id, false)
    return {}
  }),

  USER_ACCOUNT_SEND_CODE: post(request => {
    const phone = request.world.accounts.phoneOf(request.me.id)
    if (!phone) throw new Refusal('请先绑定手机号')
    return { sms_id: sendSms(request, phone) }
  }),

  USER_ACCOUNT_APPLY_WRITTENOFF: post(({ world, me, params }) => {
    if (world.accounts.phoneOf(me.id)) world.codes.check(params.text('sms_id'), params.text('code'))
    world.accounts.setDeletionPending(me.id, true)
    return {}
  }),

  RI_GMS_GET_ANCHOR: get(({ world, me }) => ({ data: world.applications.of(me.id) })),

  RI_GMS_SUBMIT_ANCHOR: get(({ host, world, me, params }) => {
    const application = world.applications.submit(me.id, params.text('step'), params.whole as object)
    review(host)
    return { data: application }
  }),

  CERTIFICATION_DETAIL: get(({ world, me }) => {
    const identity = world.identities.of(me.id)
    return {
      data: identity ? { uid: String(me.id), real_name: identity.name, cert_no: identity.number } : {},
    }
  }),

  // For a free number, too, there is an answer: one without an account.
  KADU_GET_DETAIL_BY_CERT_NO: get(({ world, me, params }) => {
    me.id
    const owner = world.identities.ownerOf(params.text('cert_no'))
    return { data: { uid: owner ? String(owner.uid) : '', real_name: owner?.name ?? '' } }
  }),

  // The security check of a live room: any phone will do.
  KADU_SMS_SEND_MSG: post(request => {
    request.me
    return { request_id: sendSms(request, request.params.text('phone')) }
  }),

  KADU_SMS_CHECK_CODE: post(({ host, world, me, params }) => {
    me.id
    world.codes.check(params.text('requestId'), params.text('code'), params.text('phone'))
    host.settings.room.delete('check')
    return {}
  }),
}
