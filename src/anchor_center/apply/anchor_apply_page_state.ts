import { observable } from 'mobx'
import { AnchorApplyStore } from '../../app/session/anchor_apply_store'
import { EnvironmentSwitcher } from '../../app/session/environment_switcher'
import { UserManager } from '../../app/session/user_manager'
import type { AlbumMediaItem } from '../../models/album_media_item'
import type { AnchorApplyInfo } from '../../net/anchor/anchor_apply_info'
import type { Wait } from '../../platform/lifetime'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared, usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'
import { PagerController } from '../../ui/pagers/pager_controller'
import { RealNameFormState } from '../../ui/people/real_name_form_state'
import { AnchorApplyPhoneStepState } from './anchor_apply_phone_step_state'
import { AnchorMaterialStepState } from './anchor_material_step_state'

/** The guild under which the service keeps those who have none. */
const NO_GUILD = { test: '12', production: '13' }

/** The steps of the form, each known by its place; the service counts the same way. */
export const STEPS = ['验证手机', '上传素材', '实名认证', '等待审核'] as const
const WAITING = 3

/** The way to become a broadcaster. It goes on where it was left. */
export class AnchorApplyPageState extends PageState {
  /** Null while the user chooses between a guild and none. */
  @observable accessor step: number | null
  @observable accessor isGuild = false
  @observable accessor guildId = ''
  @observable accessor agreed = true
  readonly pager: PagerController
  // What has been typed, chosen and proven in a step is there again for whoever comes back to it.
  readonly phone = new AnchorApplyPhoneStepState(this, () => this.showMaterial())
  readonly material = new AnchorMaterialStepState(this)
  readonly identity = new RealNameFormState(this, {
    uid: shared(UserManager).currentUser?.id ?? 0,
    prefills: true,
    onVerified: (name, idNumber) => this.submitIdentity(name, idNumber),
  })

  constructor(parent: PageState | PageContext, step: number | null) {
    super(parent)
    this.step = step
    this.pager = new PagerController({ initialPage: step ?? 0 })
  }

  get isWaiting(): boolean {
    return this.step === WAITING
  }

  /** As far as the user has come. */
  get record(): AnchorApplyInfo {
    return usersOwn(AnchorApplyStore).record
  }

  protected override start(): void {
    this.stayWhile(() => !this.isWaiting && (this.step !== null || this.guildId !== ''))
    this.context.route.onBack = () => {
      this.goBack()
      return false
    }
    void this.#takeUp()
    this.#beginStep()
  }

  #beginStep(): void {
    if (this.step !== null) [this.phone, this.material, this.identity][this.step]?.begin()
  }

  readonly #takeUp = this.latest(async wait => {
    await wait(shared(EnvironmentSwitcher).loadEnvironment())
    const { guild_id } = this.record
    // Whoever has chosen meanwhile, or begun to, is not led back.
    if (!guild_id || guild_id === this.#noGuild || this.guildId || this.isChoosing) return
    this.isGuild = true
    this.guildId = guild_id
  })

  get #noGuild(): string {
    return shared(EnvironmentSwitcher).isTest ? NO_GUILD.test : NO_GUILD.production
  }

  /** One step back, and out of the page from the first one. */
  readonly goBack = (): void => {
    const { step } = this
    if (step === null && this.isGuild) this.isGuild = false
    else if (step === null || this.isWaiting) this.context.route.close()
    else if (step === 0) this.step = null
    else this.#turnTo(step - 1)
  }

  /** The phone is proven. A second tap may prove it again while the page turns. */
  readonly showMaterial = (): void => {
    if (this.step === 0) this.#turnTo(1)
  }

  #turnTo(step: number): void {
    const isShown = this.step !== null
    this.step = step
    this.#beginStep()
    if (isShown) this.pager.animateTo(step)
    else this.pager.jumpTo(step)
  }

  /** Not while an answer is on its way that makes the user a broadcaster without one. */
  readonly askForGuild = (): void => {
    if (!this.isChoosing) this.isGuild = true
  }

  readonly applyAlone = (): void => void this.#choose(this.#noGuild)

  readonly applyToGuild = (): void => {
    if (!this.guildId || this.guildId === this.#noGuild) showToast('请输入正确的公会ID', this.context)
    else void this.#choose(this.guildId)
  }

  get isChoosing(): boolean {
    return this.#choose.busy
  }

  readonly #choose = this.once(async (wait, guild_id: string) => {
    if (!this.agreed) return showToast('请先同意直播服务协议', this.context)
    await this.#handIn(wait, 0, { guild_id }, { guild_id })
  })

  /** The talent video, or a photo. */
  readonly submitMaterial = this.once(async (wait, item: AlbumMediaItem) => {
    const video = item.kind === 1 ? item.video : null
    const { angle, duration, height, width, cover, url } = video ?? {}
    const content = { angle, duration, height, width, cover, url }
    const fields = item.kind === 1 ? { video_content: JSON.stringify(content) } : { anchor_photo: item.url }
    const kept = { video_content: video, anchor_photo: item.kind === 0 ? item.url : null }
    await this.#handIn(wait, 2, fields, kept)
  })

  readonly submitIdentity = this.once(async (wait, anchor_name: string, id_number: string) => {
    const fields = { anchor_name, id_number }
    await this.#handIn(wait, WAITING, fields, fields)
  })

  /** Leads to `step`. Whoever has gone back meanwhile stays there, unless the application is complete. */
  async #handIn(
    wait: Wait,
    step: number,
    fields: Record<string, unknown>,
    kept: Partial<AnchorApplyInfo>,
  ): Promise<void> {
    const { step: from, isGuild } = this
    // A second tap while the page turns belongs to what it shows no longer.
    if (from !== null && from >= step) return
    const reply = await wait(usersOwn(AnchorApplyStore).submit(this.context, step, fields, kept))
    // Nobody waits for a review of what never arrived.
    if (!reply.accepted) return showToast(reply.text, this.context)
    if (step === WAITING || (this.step === from && this.isGuild === isGuild)) this.#turnTo(step)
  }
}
