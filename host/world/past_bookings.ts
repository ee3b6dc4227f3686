/*
 * Makes up bookings from user id and date: one gift under 100 diamonds for each past day, on some
 * days with a reward before it.
 */
import { chance, chosen } from './chance'
import { dayText } from './days'
import { hasPast } from './first_follows'
import type { Gift } from './gifts'
import type { Booking } from './wallets'

const days = 75
const rewards = [30, 60, 88, 188]

/** What accounts that have been here for long have won and given before, the newest last. */
export function pastBookings(uid: number, gifts: readonly Gift[]): Booking[] {
  if (!hasPast(uid)) return []
  const affordable = gifts.filter(({ price }) => price < 100)
  return Array.from({ length: days }, (_, index): Booking[] => {
    const day = dayText(days - index)
    const number = Number(day.replaceAll('-', ''))
    // Minutes run from 10 to 59, always the two digits that the time needs: 20240315 gives 25.
    const at = (hour: number) => new Date(`${day}T${hour}:${10 + (number % 50)}`).getTime()
    const gift = chosen(affordable, uid, number)
    const given = { time: at(21), gold: -gift.price, what: `送出${gift.name}` }
    const won = { time: at(20), gold: chosen(rewards, uid, number, 1), what: '活动奖励' }
    // The reward of 20 o'clock precedes the gift of 21, which keeps the newest last.
    return chance(uid, number, 2) < 0.4 ? [won, given] : [given]
  }).flat()
}
