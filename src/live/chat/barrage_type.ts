import type { PhoneRequiredActions } from '../../net/account/phone_bind_status_reply'

/** The ways to speak in a room, by the numbers that the services and the other viewers' clients know. */
export const BarrageType = { publicChat: 0, rocketBarrage: 1, honeyBarrage: 2, bigSpeaker: 3 } as const
export type BarrageType = (typeof BarrageType)[keyof typeof BarrageType]

interface BarrageKind {
  label: string
  /** Part of the names of its two pictures. */
  icon: string
  /** What the statistics call a message of this kind. */
  msgType: string
  /** The event of a tap on its icon; none for some. */
  clickEvent?: string
  /** Where the service says whether it needs a bound phone. */
  phoneRule: keyof PhoneRequiredActions
}

/** By `BarrageType`, in the order of their icons. */
export const barrageKinds: readonly BarrageKind[] = [
  { label: '公聊消息', icon: 'public', msgType: 'chat', phoneRule: 'public_chat' },
  { label: '火箭弹幕', icon: 'rocket', msgType: 'pay', phoneRule: 'rocket_barrage' },
  {
    label: '蜜友弹幕',
    icon: 'honey',
    msgType: 'vadaz',
    clickEvent: 'live_vadaz_click',
    phoneRule: 'private_friend',
  },
  {
    label: '全站喇叭',
    icon: 'global',
    msgType: 'horn',
    clickEvent: 'live_horn_click',
    phoneRule: 'big_speaker',
  },
]

export function kindOf(type: BarrageType): BarrageKind {
  return barrageKinds[type] as BarrageKind
}
