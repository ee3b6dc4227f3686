/*
 * Sells close friendship with a broadcaster for a number of days and tells who has it with whom. A
 * purchase takes the diamonds, counts as a gift to the receiver and then opens the friendship; the
 * lists read the same record from either side. In that record the one who pays comes first and the
 * broadcaster second.
 */
import { Refusal } from '../refusal'
import { tiers } from '../world/close_friends'
import { get, post, type Services } from './service'

const tooFewDiamonds = 3004
const isFriend = 1

export const closeFriendServices: Services = {
  BUSI_PVTFRIEND_CFG: get(() => ({ data: tiers.map(({ type, price }) => ({ typ: type, gold: price })) })),

  BUSI_PVTFRIEND_BUY: post(({ world, me, params }) => {
    const receiver = world.people.get(params.int('receiver'))
    const tier = tiers.find(({ type }) => type === params.int('typ'))
    // Both refusals come before the payment, so a wrong tier or a purchase for oneself costs
    // nothing.
    if (!tier) throw new Refusal('请选择开通时长')
    if (receiver.id === me.id) throw new Refusal('不能成为自己的蜜友')
    // Must come first: a payment that throws leaves the receiver without a gift and the friendship
    // unopened.
    world.wallets.pay(me.id, tier.price, `开通${receiver.nick}的蜜友`, tooFewDiamonds)
    world.give(me, receiver.id, tier.price, me.id)
    return { expire_time: world.closeFriends.open(me.id, receiver.id, tier.days) }
  }),

  BUSI_PVTFRIEND_RELATION: get(({ world, params }) => {
    // Despite its name, 'ids' is read as one number, and the answer is a list with that single
    // user.
    const uid = params.int('ids')
    return { data: [{ uid, status: world.closeFriends.has(uid, params.int('zuid')) ? isFriend : 0 }] }
  }),

  BUSI_PVTFRIEND_FANS_LIST: get(({ world, me, params }) => {
    const friends = world.closeFriends.friendsOf(me.id)
    // A count of 0 means 20 here: start 40 gives entries 40 to 59, while total stays the length of
    // the whole list.
    const start = params.int('start')
    return {
      total: friends.length,
      data: friends.slice(start, start + (params.int('count') || 20)).map(uid => ({
        uid,
        status: isFriend,
        expire_time: world.closeFriends.until(uid, me.id),
        user: world.people.get(uid),
      })),
    }
  }),

  BUSI_PVTFRIEND_FOLLOW_LIST: get(({ world, me, params }) => {
    const opened = world.closeFriends.openedBy(me.id)
    const start = params.int('start')
    return {
      total: opened.length,
      data: opened.slice(start, start + (params.int('count') || 100)).map(uid => ({
        uid,
        status: isFriend,
        expire_time: world.closeFriends.until(me.id, uid),
        liveid: world.rooms.ofUser(uid)?.id ?? '',
        user: world.people.get(uid),
      })),
    }
  }),
}
