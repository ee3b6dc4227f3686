import { Refusal } from '../refusal'
import { offers } from '../world/cashier'
import { daysOfMonth } from '../world/days'
import { pastBookings } from '../world/past_bookings'
import { get, type ServiceRequest, type Services } from './service'

const pageSize = 20

const income = 1

const twoDigits = (number: number) => String(number).padStart(2, '0')

/** "01-31 20:15" */
function timeText(time: number): string {
  const date = new Date(time)
  const day = `${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`
  return `${day} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`
}

/** How long a live was: "2小时05分". */
function lengthText(seconds: number): string {
  const minutes = Math.ceil(seconds / 60)
  const hours = Math.floor(minutes / 60)
  return hours > 0 ? `${hours}小时${twoDigits(minutes % 60)}分` : `${minutes}分`
}

/** What a month, "2026-01", has brought a broadcaster. */
function monthOf({ world, me, params }: ServiceRequest) {
  const days = daysOfMonth(params.text('query_time'))
  const givers = world.incomes.giversOn(me.id, days)
  return { days, givers, total: givers.reduce((sum, { gold }) => sum + gold, 0) }
}

function pageOf<T>(all: readonly T[], offset: number) {
  const rows = all.slice(offset, offset + pageSize)
  const end = offset + rows.length
  return { rows, has_more: all.length > end ? 1 : 0, offset: end }
}

export const walletServices: Services = {
  PAYMENT_BALANCE: get(({ world, me }) => ({
    gold_num: world.wallets.diamonds(me.id),
    point_num: 0,
    exchange_rate: 10,
    red_envelope: 0,
    cash_down: 0,
  })),

  PAYMENT_FIRST_CHARGE: get(({ world, me }) => ({ is_first_charge: world.cashier.isNew(me.id) })),

  PAYMENT_INFO: get(({ params }) => ({
    payments: offers
      .filter(({ kind }) => kind === params.int('kind'))
      .map(({ id, diamonds, price, kind }) => ({
        id,
        num: diamonds,
        pay_money: price,
        kind,
        type: kind > 0 ? 2 : 0,
        product_id: `lorvan.diamonds.${diamonds}`,
        desc: '',
        buck_id: 0,
        worthWhile: 0,
        sys_num: 0,
      })),
  })),

  PAYMENT_CREATE: get(({ world, me, params }) => {
    const manner = params.text('manner')
    if (!['weixin', 'alipay'].includes(manner)) throw new Refusal('不支持这种支付方式')
    const { id, offer } = world.cashier.order(me.id, params.int('charge_id'), params.int('suid'))
    const order = { order: id, is_first_charge: world.cashier.isNew(me.id) }
    if (manner === 'alipay') return { ...order, data: `subject=${offer.diamonds}钻石&out_trade_no=${id}` }
    return {
      ...order,
      noncestr: id.slice(-12),
      partnerid: '1900000109',
      prepayid: `wx-${id}`,
      sign: `signed-${id}`,
      timestamp: Math.floor(Date.now() / 1000),
    }
  }),

  ANCHOR_MONTH_INCOME_USER: get(request => {
    const { givers, total } = monthOf(request)
    const { rows, ...page } = pageOf(givers, request.params.int('offset'))
    return {
      data: {
        ...page,
        month_total_income: total,
        month_live_duration: '',
        users_contribution_list: rows.map(({ user, gold }) => ({
          month_contribution: gold,
          contribution_uid: user.id,
          userInfo: user,
        })),
      },
    }
  }),

  // One row for each day with a live, the newest first.
  ANCHOR_MONTH_INCOME_LIVE: get(request => {
    const { world, me, params } = request
    const { days, total } = monthOf(request)
    const lives = days
      .map(date => ({
        date,
        seconds: world.liveDays.on(me.id, date),
        income: world.incomes.total(me.id, [date]),
      }))
      .filter(({ seconds, income }) => seconds > 0 || income > 0)
      .reverse()
    const { rows, ...page } = pageOf(lives, params.int('offset'))
    return {
      data: {
        ...page,
        month_total_income: total,
        month_live_duration: lengthText(lives.reduce((sum, { seconds }) => sum + seconds, 0)),
        live_list: rows.map(({ date, seconds, income }) => ({ date, duration: lengthText(seconds), income })),
      },
    }
  }),

  // The newest first. The month as "2026-01".
  PAYMENT_GOLD_LIST: get(({ world, me, params }) => {
    const month = new Date(`${params.text('query_time')}-01T00:00`)
    const nextMonth = new Date(month).setMonth(month.getMonth() + 1)
    const isIncome = params.int('bill_type') === income
    const bookings = [...pastBookings(me.id, world.gifts), ...world.wallets.bookings(me.id)]
    const wanted = bookings
      .filter(({ gold }) => gold > 0 === isIncome)
      .filter(({ time }) => time >= month.getTime() && time < nextMonth)
      .reverse()
    const { rows, ...page } = pageOf(wanted, params.int('offset'))
    return {
      data: {
        ...page,
        gold_list: rows.map(({ time, gold, what }) => ({
          source_type: isIncome ? 1 : 2,
          gold: gold > 0 ? `+${gold}` : String(gold),
          source_typecn: what,
          trans_time: timeText(time),
        })),
      },
    }
  }),
}
