import { isObject, type JsonObject } from '../models/record'
import { hostPort } from '../platform/host/host_port'
import { MethodChannel } from '../platform/host/method_channel'
import { nativeLogInfo } from '../platform/log'
import { baseChannel } from './base_channel'

const channel = new MethodChannel('kadu.pay.bridge')

/** What is bought: diamonds at a price, by their id at the service and in the phone's store. */
interface Product {
  id: number | null
  /** In fen. */
  pay_money: number | null
  kind: number | null
  product_id: string
  type?: number | null
}

/** The products whose purchase must tell the store's kit their type. */
const TYPED_PRODUCT = 2

/** Longer than people stand before the store's own screens. A host that forgets a purchase must not block the app. */
export const STORE_PATIENCE = 60_000

/** While nobody says whether something was paid. */
export const UNKNOWN_OUTCOME = '支付结果确认中，请稍后查看'

/** Purchases that the host makes by itself. */
export class PayChannel {
  /** The host's own sign that a payment runs. Only iOS has one. */
  static showPayLoading(): void {
    if (hostPort.facts.platform === 'ios') channel.send('showPayLoading')
  }

  static removePayLoading(): void {
    if (hostPort.facts.platform === 'ios') channel.send('removePayLoading')
  }

  /**
   * Buys in the store of an iPhone, the only way to pay there. "dm_error" 0 in the answer is a payment, any other a
   * failure with its "error_msg". Null when the host fails or does not say.
   */
  static async createApplePay(
    { product_id, id, pay_money, type }: Product,
    { kind = 0, suid = null }: { kind?: number; suid?: number | null } = {},
  ): Promise<JsonObject | null> {
    nativeLogInfo('lorvan == recharge createApplePay client start.')
    PayChannel.showPayLoading()
    const forgotten = setTimeout(PayChannel.removePayLoading, STORE_PATIENCE)
    const answer = await channel.attempt('createApplePay', {
      productId: product_id,
      rechargeId: id,
      money: pay_money,
      kind,
      ...(suid !== null && { suid }),
      ...(type === TYPED_PRODUCT && { type }),
    })
    clearTimeout(forgotten)
    PayChannel.removePayLoading()
    if (!isObject(answer)) return null
    nativeLogInfo(`lorvan == recharge createApplePay client res ${answer.dm_error} ${answer.error_msg}`)
    return answer
  }

  /** Lets an Android host sell something to a web page, which it tells the outcome itself. */
  static async createAndroidPay({ id, pay_money, kind }: Product): Promise<void> {
    await baseChannel.attempt('createAndroidPay', { rechargeId: id, money: pay_money, kind })
  }
}
