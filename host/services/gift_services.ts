/*
 * Shows the gift panel and carries out what a user gives: bought gifts, opened boxes and goods
 * from the bag. Each way of giving first finds the room, then takes the diamonds or the goods, and
 * only then hands the gift to the room link. The purchases answer with the balance that is left,
 * the bag with the number that is left. Refusals are thrown, so a step that fails stops those
 * after it.
 */
import { Refusal } from '../refusal'
import { type Gift, giftRecord, isSmall, type Shelf } from '../world/gifts'
import { openBox } from '../world/luck'
import { ranks } from '../world/nobles'
import type { Room } from '../world/rooms'
import { get, post, type ServiceRequest, type Services } from './service'

/**
 * Handed to the wallet with each payment for a gift or a box.
 */
const tooFewDiamonds = 3004

/** What a tab holds, as the panel tells them apart. */
const tabTypes = { gifts: 1, bag: 3, boxes: 4 }

/** Pages that explain a tab. */
const helpPages: Record<string, string> = { lucky: 'luck', noble: 'nobles', boxes: 'boxes' }

/**
 * Turns a shelf into a tab of the panel. The icon is more than a picture here: it also selects the
 * help page and marks the bag, so renaming one changes how the tab behaves.
 */
function tab({ name, icon, closed, goods }: Shelf, site: string) {
  // Resolves one folder above the site's last slash: a site ending in /a/ gives /assets/images/.
  const marks = new URL('../assets/images/', site).href
  // The fields after the spread record override it, which is how goods on a closed shelf become
  // boxes with batch 0. Ranks count from 1 and 0 means none, so a gift of rank 3 finds its name at
  // ranks[2].
  const told = (gift: Gift) => ({
    ...giftRecord(gift),
    // Boxes are opened one by one.
    ...(closed && { gift_type: tabTypes.boxes, batch: 0 }),
    icon_lt: gift.rank > 0 ? `${marks}lvlive_noble_level${gift.rank}.png` : '',
    icon_rt: gift.effect && `${marks}lvlive_gift_special2.png`,
    tip: gift.lucky ? `最高可中 ${gift.price * 500} 钻石` : closed ? '打开才知道送出了什么' : '',
    tip_url: '',
    noble_level: gift.rank,
    noble_tip: gift.rank > 0 ? `成为${ranks[gift.rank - 1]?.name}后才能赠送` : '',
  })
  const help = helpPages[icon]
  return {
    tab_icon_url: `${site}tabs/${icon}.png`,
    tab_icon_unselected_url: `${site}tabs/${icon}_off.png`,
    tab_name: name,
    tab_help_url: help ? `${site}web/${help}` : '',
    tab_type: icon === 'bag' ? tabTypes.bag : closed ? tabTypes.boxes : tabTypes.gifts,
    gifts: goods.map(told),
  }
}

/** The live room to which something goes. */
function roomOf({ host, world, params }: ServiceRequest): Room {
  // Accepts either field name for the room, and runs before anything is paid or taken, so a
  // refusal here costs nothing.
  const room = world.rooms.find(params.text('liveid') || params.text('live_id'))
  if (!room) throw new Refusal('直播已结束')
  if (host.settings.room.has('gone')) throw new Refusal('礼物已下架，看看别的吧')
  return room
}

/** Takes the price of a gift that the request names. */
function buy({ world, me }: ServiceRequest, id: number, count: number): Gift {
  // Searches the goods of all shelves, so a box is found by its id just like a gift.
  const gift = world.shelves.flatMap(({ goods }) => goods).find(one => one.id === id)
  // A count below 1 must not get through: the price is multiplied by it, and -2 gifts at 10
  // diamonds would make a payment of -20.
  if (!gift || count < 1) throw new Refusal('礼物已下架，看看别的吧')
  if (me.noble.level < gift.rank) throw new Refusal('贵族等级不足')
  // The price is for the whole count: 3 gifts at 10 diamonds take 30 in one payment.
  world.wallets.pay(me.id, gift.price * count, `送出${gift.name}`, tooFewDiamonds)
  return gift
}

/**
 * Read after the gift has been handed over, so the answer already includes the payment.
 */
const balance = ({ world, me }: ServiceRequest) => ({ gold: world.wallets.diamonds(me.id) })

export const giftServices: Services = {
  BUSI_GIFT_LIST: get(({ world: { shelves, site } }) => ({
    tabs: [...shelves, { name: '背包', icon: 'bag', closed: false, goods: [] }].map(shelf =>
      tab(shelf, site),
    ),
  })),

  BUSI_GIFT_SEND: post(request => {
    const { host, params } = request
    const room = roomOf(request)
    const count = params.int('gift_num')
    // The arguments are evaluated first, so buy has taken the diamonds before giveOwn runs.
    host.roomLink.giveOwn(room, buy(request, params.int('gift_id'), count), count)
    return balance(request)
  }),

  PLAY_BOX_OPEN: post(request => {
    const { host, world, params } = request
    const room = roomOf(request)
    // The id of the box arrives as 'typ', and each request opens exactly one.
    const box = buy(request, params.int('typ'), 1)
    // The user pays for the box, but the room gets what openBox draws from all gifts. The box goes
    // along as the fourth argument.
    host.roomLink.giveOwn(room, openBox(box, world.gifts), 1, box)
    return balance(request)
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
          batch: isSmall(gift) ? 1 : 0,
          start_time: 0,
          expire_time: expires,
          hidden: 0,
          permanent: expires === 0 ? 1 : 0,
          img: gift.picture,
          name: gift.name,
          noble_level: 0,
          noble_tip: '',
        })),
      },
    ],
  })),

  // What leaves the bag is counted as negative.
  BUSI_BAG_GEN_ORDER_ID: post(({ world, me, params }) => ({
    oid: world.bags.order(me.id, params.int('gid'), -params.int('count')),
  })),

  BUSI_BAG_GOOD_OPER: post(request => {
    const { host, world, me, params } = request
    const room = roomOf(request)
    // The goods were paid for earlier, so no wallet is involved: the order id decides what leaves
    // the bag. Without a gift nothing is given, yet the answer still tells what is left.
    const { gift, count, left } = world.bags.take(params.text('oid'), me.id)
    if (gift) host.roomLink.giveOwn(room, gift, count)
    return { num: left }
  }),

  BUSI_GIFT_LOG_UPLOAD: post(() => ({})),
}
