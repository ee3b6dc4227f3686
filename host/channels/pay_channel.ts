import type { Fields } from '../fields'
import type { Host } from '../host'
import { Refusal } from '../refusal'
import { accept, type HostChannel, type HostMethod, turnedBack } from './channel'
import { tellPage } from './web_page_channel'

/** The shop's own screen. Gives why nothing was paid, or '' when it was. */
async function checkOut({ screens, world: { cashier } }: Host, shop: string, id: string): Promise<string> {
  try {
    const { offer } = cashier.find(id)
    const accepted = await screens.ask({
      title: shop,
      text: `星澜直播 · ${offer.diamonds} 钻石\n¥ ${(offer.price / 100).toFixed(2)}\n这是一次演示，不会扣款。`,
      accept: '立即支付',
      refuse: '取消',
    })
    if (!accepted) return '支付已取消'
    cashier.pay(id)
    return ''
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    screens.notice(shop, error.message)
    return error.message
  }
}

/** Pays an order that the platform has made. `idOf` finds it as that shop's kit does. */
export const payIn =
  (shop: string, idOf: (order: Fields) => string | null | undefined): HostMethod =>
  async (host, order) =>
    (await checkOut(host, shop, idOf(order) ?? '')) ? turnedBack(host, { result: false }) : { result: true }

/** What a web page sells, from the order to the outcome. */
export const payForPage: HostMethod = async (host, args) => {
  const order = host.world.cashier.order(host.session.uid, args.int('rechargeId'))
  const problem = await checkOut(host, '微信支付', order.id)
  tellPage({ type: 'paySuccess', dm_error: problem ? 1 : 0, error_msg: problem || '充值成功' })
}

/** Purchases in Apple's shop, which makes the order itself. */
export const payHostChannel: HostChannel = {
  name: 'kadu.pay.bridge',
  methods: {
    showPayLoading: accept,
    removePayLoading: accept,
    createApplePay: async (host, args) => {
      const { session, world } = host
      const order = world.cashier.order(session.uid, args.int('rechargeId'), args.int('suid'))
      const problem = await checkOut(host, 'App Store', order.id)
      return { dm_error: problem ? 1 : 0, error_msg: problem }
    },
  },
}
