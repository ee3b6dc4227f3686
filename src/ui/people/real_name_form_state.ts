import { observable, when } from 'mobx'
import { AppEventBus } from '../../base/app_event_bus'
import { RealNameVerifiedEvent } from '../../base/events'
import { CertificationNetManager, isCertified } from '../../net/account/certification_net_manager'
import { sendChange } from '../../net/changes'
import { askUntilHeard } from '../../net/service_reply'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { alternateToastPosition, showToast } from '../dialogs/toast'

const ADULT = 18
export const ID_NUMBER_LENGTH = 18
const DAY = 86_400_000
const DAYS_A_YEAR = 365

interface RealNameFormOptions {
  /** Who is logged in. */
  uid: number
  /** Takes over a verification that exists already: it is shown, and only confirmed. */
  prefills?: boolean
  /** The form is busy until this is done, too. */
  onVerified?: (name: string, idNumber: string) => unknown
}

/** A real name and the number of an identity card. The host finds out whether they belong to the user. */
export class RealNameFormState extends PageState {
  @observable accessor name = ''
  @observable accessor idNumber = ''
  /** Both have been verified: they are only confirmed from now on. */
  @observable accessor locked = false

  constructor(
    parent: PageState | PageContext,
    readonly options: RealNameFormOptions,
  ) {
    super(parent)
  }

  protected override start(): void {
    this.stayWhile(() => !this.locked && (this.name !== '' || this.idNumber !== ''))
    if (this.options.prefills) void this.loadCertification()
  }

  get isComplete(): boolean {
    return this.name !== '' && this.idNumber !== ''
  }

  readonly loadCertification = this.once(async wait => {
    const load = () => CertificationNetManager.loadCertificationDetail(this.context)
    const reply = await askUntilHeard(wait, load)
    // What is being verified is not exchanged for it.
    await wait(when(() => !this.submit.busy))
    if (this.locked || !reply.accepted || !isCertified(reply.record.data)) return
    this.name = reply.record.data.real_name ?? ''
    this.idNumber = reply.record.data.cert_no ?? ''
    this.locked = true
  })

  readonly submit = this.once(async wait => {
    const name = this.name.trim()
    const { idNumber, locked } = this
    const { objection, isKnown } = await wait(this.#look(name, idNumber))
    if (objection !== '') return showToast(objection, this.context, alternateToastPosition)
    const identity = { uid: this.options.uid, name, cardId: idNumber, isOnlyCheck: locked }
    const reply = await wait(
      sendChange({
        // Each on its own: the host may never come back from its screen.
        about: `identity ${Date.now()}`,
        send: () => CertificationNetManager.identify(identity),
        // What the platform knew before tells nothing of what the host has found.
        ask: isKnown ? undefined : () => CertificationNetManager.loadCertificationDetail(this.context),
        isDone: ({ data }) => data?.real_name === name && data.cert_no === idNumber,
        onDone: () => AppEventBus.fire(new RealNameVerifiedEvent()),
      }),
    )
    const outcome = reply.accepted ? '验证成功' : reply.message || '验证失败'
    showToast(outcome, this.context, alternateToastPosition)
    if (!reply.accepted) return
    this.locked = true
    await wait(this.options.onVerified?.(name, idNumber))
  })

  /**
   * Why these cannot be the user's: nothing where empty, null where the login-expired dialog tells it. `isKnown`: the
   * platform has them as the user's already.
   */
  async #look(name: string, idNumber: string): Promise<{ objection: string | null; isKnown?: boolean }> {
    if (this.locked) return { objection: '', isKnown: true }
    const objection = objectionTo(name, idNumber)
    if (objection) return { objection }
    const reply = await CertificationNetManager.loadOwnerOfCertNo(idNumber, this.context)
    if (!reply.accepted && !reply.text) return { objection: null }
    const owner = reply.accepted ? reply.record.data : null
    if (!owner || owner.isEmpty) return { objection: '获取身份信息失败' }
    const isKnown = owner.uid === String(this.options.uid)
    const isFree = !owner.uid || !owner.real_name || isKnown
    return { objection: isFree ? '' : '当前身份证已经绑定其他账号', isKnown }
  }
}

/** What is wrong with a name and a number at first sight; empty for nothing. */
export function objectionTo(name: string, idNumber: string, now = Date.now()): string {
  if (!name) return '请输入您的姓名'
  if (!idNumber) return '请输入您的身份证号'
  if (idNumber.length !== 15 && idNumber.length !== ID_NUMBER_LENGTH) return '请输入正确的身份证号'
  return ageOf(idNumber, now) < ADULT ? '未成年认证失败~' : ''
}

/** By the date in a number of 18 digits; no number where there is none. */
function ageOf(idNumber: string, now: number): number {
  const [, year, month, day] = /^.{6}(\d{4})(\d{2})(\d{2}).{4}$/.exec(idNumber) ?? []
  const birth = new Date(Number(year), Number(month) - 1, Number(day))
  return Math.floor((now - birth.getTime()) / DAY) / DAYS_A_YEAR
}

/** The number in what was typed or pasted: digits, and an X at its end. */
export function idNumberIn(text: string): string {
  const plain = text.normalize('NFKC').toUpperCase()
  return plain.replace(/[^\dX]/g, '').slice(0, ID_NUMBER_LENGTH)
}
