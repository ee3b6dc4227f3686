import { observableRef, reaction } from 'mobx'
import { Payments } from '../../app/session/payments'
import { Wallet } from '../../app/session/wallet'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { present } from '../../models/record'
import {
  FIRST_CHARGE,
  PayMethod,
  PaymentNetManager,
  type RechargeLevel,
} from '../../net/money/payment_net_manager'
import { reasonOf, type ServiceFailure } from '../../net/service_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { hostPort } from '../../platform/host/host_port'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'

export interface RechargeOptions {
  /** Over another page; otherwise it is the body of the wallet. */
  asSheet: boolean
  /** Sells the bundle that makes the user a close friend of this broadcaster. */
  suid?: number | null
  /** After the bundle was bought, with the diamonds known by then. */
  onDone?: (balance: number) => void
}

/** The choice of diamonds and of the way to pay. */
export class RechargeState extends PageState {
  /** Null until they are there. */
  @observableRef accessor levels: readonly RechargeLevel[] | null = null
  /** Why there are none. */
  @observableRef accessor failure: ServiceFailure | null = null
  @observableRef accessor selectedLevel: RechargeLevel | null = null

  constructor(
    parent: PageState | PageContext,
    readonly options: RechargeOptions,
  ) {
    super(parent)
  }

  /** Null while nobody knows. */
  get balance(): number | null {
    return usersOwn(Wallet).gold
  }

  /** The latest load has failed, and none before it has told. */
  get isBalanceMissing(): boolean {
    return this.balance === null && usersOwn(Wallet).failure !== null
  }

  readonly loadBalance = (): void => void usersOwn(Wallet).load(this.context)

  /** Without a choice. An iPhone knows no other way than its store. */
  get payMethod(): PayMethod {
    return hostPort.facts.platform === 'ios' ? PayMethod.apple : PayMethod.wechat
  }

  protected override start(): void {
    const loadMissing = () => {
      this.loadBalance()
      if (!this.levels) void this.loadLevels()
    }
    loadMissing()
    this.own(onNetworkBack(loadMissing))
    this.own(reaction(() => usersOwn(Wallet).failure, this.#tellFailure))
  }

  /** Whoever sees a balance here must know when it may be an old one. */
  readonly #tellFailure = (failure: ServiceFailure | null): void => {
    if (failure) showToast(reasonOf(failure), this.context)
  }

  readonly loadLevels = this.latest(async wait => {
    this.failure = null
    const kind = this.options.suid ? FIRST_CHARGE.android : undefined
    const reply = await wait(PaymentNetManager.loadLevels(this.context, kind))
    if (reply.accepted) this.levels = present(reply.record.payments)
    else this.failure = reply
  })

  readonly selectLevel = (level: RechargeLevel): void => {
    this.selectedLevel = level
    this.#track('pay_level_selected', level)
  }

  readonly confirm = (method: PayMethod = this.payMethod): void => {
    const { selectedLevel: level } = this
    const { suid = null, onDone } = this.options
    if (!level) {
      showToast('请选择充值钻石数~', this.context)
      return
    }
    this.#track('pay_confirm', level)
    const finish = () => {
      this.context.route.close()
      onDone?.(this.balance ?? 0)
    }
    const onPaid = suid === null ? undefined : finish
    void usersOwn(Payments).pay(this.context, { level, method, suid, onPaid })
  }

  #track(eid: string, { id }: RechargeLevel): void {
    AnalyticsTracker.trackClick({ eid, level: id, enter: this.options.asSheet ? 1 : 2 })
  }
}

/** "6.0" and "6.48": a price in fen as people read it. */
export function priceText(fen: number): string {
  const yuan = fen / 100
  return Number.isInteger(yuan) ? yuan.toFixed(1) : String(yuan)
}
