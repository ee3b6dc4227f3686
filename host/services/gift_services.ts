import { Refusal } from '../refusal'
import type { Gift } from '../world/gifts'
import { get, post, type ServiceRequest, type Services } from './service'

const tooFewDiamonds = 3004

/** Tabs as the panel shows them; a gift belongs to the first whose price it fits. */
const tabs = [
  { name: '热门', picture: 'rose', most: 99 },
  { name: '豪华', picture: 'crown', most: 5000 },
  { name: '贵族', picture: 'castle', most: Number.POSITIVE_INFINITY, noble: 3 },
]

const nobleLevelOf = ({ price }: Gift) => tabs.find(({ most }) => price <= most)?.noble ?? 0
const batchOf = ({ price }: Gift) => (price < 100 ? 1 : 0)

/** Sends a gift in the room that the request names. */
function send({ host, world, me, params }: ServiceRequest, gift: Gift | undefined, count: number) {
  if (!gift) throw new Refusal('礼物已下架，看看别的吧')
  if (!world.rooms.find(params.text('liveid') || params.text('live_id'))) throw new Refusal('直播已结束')
  if (me.noble.level < nobleLevelOf(gift)) throw new Refusal('贵族等级不足')
  world.wallets.pay(me.id, gift.price * Math.max(1, count), tooFewDiamonds)
  host.roomLink.giveOwn(gift, Math.max(1, count))
  return { gold: world.wallets.diamonds(me.id) }
}

export const giftServices: Services = {
  // Type 1 are gifts, 4 play boxes, 3 is the bag.
  BUSI_GIFT_LIST: get(({ world }) => ({
    tabs: [
      ...tabs.map(({ name, picture, most, noble = 0 }, place) => ({
        tab_icon_url: `${world.site}gifts/${picture}.webp`,
        tab_icon_unselected_url: `${world.site}gifts/${picture}.webp`,
        tab_name: name,
        tab_help_url: noble ? `${world.site}web/guardians` : '',
        tab_type: 1,
        gifts: world.gifts
          .filter(({ price }) => price <= most && price > (tabs[place - 1]?.most ?? 0))
          .map(gift => ({
            gift_id: gift.id,
            gift_type: 1,
            gift_name: gift.name,
            gift_img: gift.picture,
            gold: gift.price,
            batch: batchOf(gift),
            res_type: 1,
            tip: gift.price === 99 ? '送出后全房间都能看到，还有机会获得惊喜奖励。' : '',
            noble_level: noble,
            noble_tip: noble ? '贵族等级达到3级才能赠送哦' : '',
          })),
      })),
      { tab_icon_url: '', tab_icon_unselected_url: '', tab_name: '背包', tab_type: 3, gifts: [] },
    ],
  })),

  BUSI_GIFT_SEND: post(request => {
    const { world, params } = request
    const gift = world.gifts.find(({ id }) => id === params.int('gift_id'))
    return send(request, gift, params.int('gift_num'))
  }),

  PLAY_BOX_OPEN: post(request => {
    const { world, params } = request
    return send(
      request,
      world.gifts.find(({ id }) => id === params.int('typ')),
      1,
    )
  }),

  BUSI_BAG_GOOD_SUMMARY: get(({ world, me }) => ({
    tabs: [
      {
        tab_name: '背包',
        goods: world.bags.of(me.id).map(({ gift, count, expires }) => ({
          gid: gift.id,
          typ: 1,
          num: count,
          gold: gift.price,
          batch: batchOf(gift),
          expire_time: expires,
          img: gift.picture,
          name: gift.name,
        })),
      },
    ],
  })),

  BUSI_BAG_GEN_ORDER_ID: post(({ world, me, params }) => ({
    oid: world.bags.order(me.id, params.int('gid'), -params.int('count')),
  })),

  BUSI_BAG_GOOD_OPER: post(({ host, world, me, params }) => {
    const count = -params.int('count')
    const item = world.bags.take(params.text('oid'), me.id, params.int('gid'), count)
    host.roomLink.giveOwn(item.gift, count)
    return { num: item.count }
  }),

  BUSI_GIFT_LOG_UPLOAD: post(() => ({})),

  // Every rank takes twice what the one before it took.
  BUSI_NOBLE_LEVEL_INFO: get(({ world, params }) => {
    const { id, noble } = world.people.get(params.int('id'))
    const promotion = 10_000 * 2 ** noble.level
    return {
      data: {
        uid: id,
        level: noble.level,
        name: noble.name,
        icon: noble.icon,
        iconl: noble.icon_long,
        iconn: '',
        exp: promotion / 4,
        rexp: promotion / 4,
        maintain: noble.level > 0 ? promotion / 2 : 0,
        promotion,
        max_exp: 0,
      },
    }
  }),
}
