import { Fields } from '../fields'
import type { Host } from '../host'
import { Refusal } from '../refusal'
import { accountServices } from './account_services'
import { appServices } from './app_services'
import { chatServices } from './chat_services'
import { closeFriendServices } from './close_friend_services'
import { duetServices } from './duet_services'
import { filterServices } from './filter_services'
import { giftServices } from './gift_services'
import { guardianServices } from './guardian_services'
import { hallServices } from './hall_services'
import { leastAnswer } from './least_answers'
import { loginServices } from './login_services'
import { manageServices } from './manage_services'
import { messageServices } from './message_services'
import { nobleServices } from './noble_services'
import { rankingServices } from './ranking_services'
import { relationServices } from './relation_services'
import { reminderServices } from './reminder_services'
import { roomServices } from './room_services'
import { ServiceRequest, type Services } from './service'
import { shareServices } from './share_services'
import { userServices } from './user_services'
import { walletServices } from './wallet_services'

const services: Services = {
  ...loginServices,
  ...accountServices,
  ...userServices,
  ...relationServices,
  ...reminderServices,
  ...messageServices,
  ...manageServices,
  ...appServices,
  ...guardianServices,
  ...hallServices,
  ...rankingServices,
  ...chatServices,
  ...roomServices,
  ...duetServices,
  ...filterServices,
  ...giftServices,
  ...nobleServices,
  ...walletServices,
  ...closeFriendServices,
  ...shareServices,
}

/** Asks a service; whatever is wrong with the request comes back as a code and a message. */
export function askService(host: Host, method: 'get' | 'post', key: string, params: unknown): unknown {
  try {
    const service = Object.hasOwn(services, key) ? services[key] : undefined
    if (!service) throw new Refusal(`没有这项服务：${key}`, 404)
    if (service.method !== method) throw new Refusal(`${key} 只接受 ${service.method.toUpperCase()}`, 405)
    const answer = service.answer(new ServiceRequest(host, new Fields(params))) ?? {}
    return { dm_error: 0, error_msg: '', ...(host.settings.givesLeast ? leastAnswer(key, answer) : answer) }
  } catch (error) {
    if (error instanceof Refusal) return { dm_error: error.code, error_msg: error.message }
    console.error(`${key} failed`, error)
    return { dm_error: 500, error_msg: '服务繁忙，请稍后再试' }
  }
}
