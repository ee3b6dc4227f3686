import { get, type Services } from './service'

export const walletServices: Services = {
  PAYMENT_BALANCE: get(({ world, me }) => ({
    gold_num: world.wallets.diamonds(me.id),
    point_num: 0,
    exchange_rate: 10,
    red_envelope: 0,
  })),

  PAYMENT_FIRST_CHARGE: get(({ me }) => ({ is_first_charge: me.id > 0 })),
}
