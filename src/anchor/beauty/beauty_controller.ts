import { observable, observableRef } from 'mobx'
import { UserManager } from '../../app/session/user_manager'
import { makeToast } from '../../channels/base_channel'
import { isObject, type JsonObject, newRecord, present } from '../../models/record'
import { FilterItem, type FilterListModel } from '../../net/anchor/filter_list'
import { hostPort } from '../../platform/host/host_port'
import { nativeLogError } from '../../platform/log'
import { shared, UsersOwn } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'
import type { RoomVideoSenderState } from '../sender/room_video_sender_state'
import { FilterResourceManager } from './filter_resource_manager'

/** What the host can do to a face, by the number under which it knows it. 0 sets all of it back. */
export const selfNames = [
  '重置',
  '美白',
  '磨皮',
  '瘦脸',
  '小脸',
  '窄脸',
  '大眼',
  '瘦鼻',
  '嘴形',
  '下巴',
] as const
const DEFAULT_LEVELS: readonly number[] = [0, 20, 40, 30, 0, 0, 20, 0, 0, 0]
/** From here on a level goes from -50 to 50, and the host wants it from 0 to 100. */
const FIRST_TWO_SIDED = 8
const PLAIN_STRENGTH = 40
const FILTER_STRENGTH = 50
/** After how long a host that has not told what it can do is asked again. */
const SUPPORT_AGAIN = 5000

const plainPicture = newRecord(FilterItem, { name: '原图' })

export const isTwoSided = (item: number) => item >= FIRST_TWO_SIDED

const asLevel = (value: unknown, otherwise: number) =>
  typeof value === 'number' && Number.isFinite(value) ? Math.trunc(value) : otherwise

/** How the user wants to be seen: a filter with its strength, and what is done to the face. */
export class BeautyController extends UsersOwn {
  @observable accessor supportFilter = hostPort.facts.platform === 'ios'
  @observable accessor supportSelfFace = hostPort.facts.platform === 'ios'
  /** The open tab of the sheet. */
  @observable accessor selectIndex = 1
  /** Of the filter that the camera shows. */
  @observable accessor filterId = 0
  /** The one that the user has chosen: its pack may still have to be loaded. */
  #chosenId = 0
  /** In the order in which they are shown; the first is the picture as it is. */
  @observableRef accessor filters: readonly FilterItem[] = [plainPicture]
  /** The service's list did not come: there may be more than is shown. */
  @observable accessor filtersFailed = false
  @observable accessor selfIndex = 0
  @observableRef accessor selfLevels = DEFAULT_LEVELS
  @observableRef accessor #strengths: ReadonlyMap<number, number> = new Map()
  readonly #key = `livebeautysetting${shared(UserManager).currentUser?.id ?? 0}`
  #knowsSupport = hostPort.facts.platform === 'ios'
  #dontAskAgain = () => {}
  #loading: Promise<void> | null = null
  readonly #downloads = new Map<number, Promise<boolean>>()

  filterItemOf(id: number): FilterItem | undefined {
    return this.filters.find(filter => filter.id === id)
  }

  filterStrengthOf(id: number): number {
    return id === 0 ? PLAIN_STRENGTH : (this.#strengths.get(id) ?? FILTER_STRENGTH)
  }

  isFilterReady(id: number): boolean {
    return id === 0 || !!this.filterItemOf(id)?.localPath
  }

  /** The chosen one, where it can be shown. */
  get #readyId(): number {
    return this.isFilterReady(this.#chosenId) ? this.#chosenId : 0
  }

  /** Loads what the user has chosen before, once. Nothing may be changed before that. */
  load(): Promise<void> {
    this.#loading ??= this.#load()
    return this.#loading
  }

  async #load(): Promise<void> {
    await this.#takeFilters(await shared(FilterResourceManager).loadModel())
    const stored = await settingsStore.getText(this.#key)
    if (stored) this.#read(stored)
  }

  async #loadSupport(sender: RoomVideoSenderState): Promise<void> {
    const support = this.#knowsSupport ? null : await sender.showBeautySetting()
    if (!support) return
    this.#knowsSupport = true
    this.supportFilter = support.support_filter === true
    this.supportSelfFace = support.support_self_face === true
  }

  /** What cannot be read counts as never stored. */
  #read(stored: string): void {
    let values: JsonObject = {}
    try {
      const parsed = JSON.parse(stored)
      if (isObject(parsed)) values = parsed
    } catch (error) {
      nativeLogError(`lorvan == unreadable beauty settings: ${error}`)
    }
    this.selectIndex = asLevel(values.selectIndex, 1)
    this.selfIndex = asLevel(values.selfIndex, 0)
    this.selfLevels = DEFAULT_LEVELS.map((level, item) => asLevel(values[`selfLevel${item}`], level))
    const strengths = this.filters.map(
      ({ id }) => [id, asLevel(values[`filterValue${id}`], FILTER_STRENGTH)] as const,
    )
    this.#strengths = new Map(strengths)
    this.#chosenId = asLevel(values.filterId, 0)
    this.filterId = this.#readyId
  }

  /** What is stored. */
  get settings(): string {
    const { selectIndex, selfIndex } = this
    const strengths = this.filters.map(({ id }) => [`filterValue${id}`, this.filterStrengthOf(id)])
    const levels = this.selfLevels.map((level, item) => [`selfLevel${item}`, level])
    return JSON.stringify({
      selectIndex,
      filterId: this.#chosenId,
      ...Object.fromEntries(strengths),
      selfIndex,
      ...Object.fromEntries(levels),
    })
  }

  async save(): Promise<void> {
    await settingsStore.set(this.#key, this.settings)
  }

  /** Asks for the service's list. Filters whose pack has changed must be loaded again; the one in use is. */
  readonly updateFilters = this.once(async (_, sender: RoomVideoSenderState) => {
    const model = await shared(FilterResourceManager).requestFilters()
    this.filtersFailed = model === 'failed'
    if (typeof model === 'string') return
    const incoming = present(model.filters).map(filter => {
      const known = this.filterItemOf(filter.id)
      return known?.filter_url === filter.filter_url ? { ...filter, ...onPhone(known) } : filter
    })
    await this.#takeFilters({ filters: incoming })
    if (!this.filterItemOf(this.#chosenId)) this.#chosenId = 0
    if (await this.#keepFilters()) await shared(FilterResourceManager).saveMd5(model)
    void this.#showChosen(sender)
  })

  async #takeFilters(model: FilterListModel | null): Promise<void> {
    if (!model?.filters) return
    const manager = shared(FilterResourceManager)
    const filters = await Promise.all(
      present(model.filters).map(async filter => ({ ...filter, localPath: await manager.pathOf(filter) })),
    )
    this.filters = [plainPicture, ...filters.filter(({ id }) => id !== 0)]
  }

  /** False when the phone has no room for them. */
  #keepFilters(): Promise<boolean> {
    return shared(FilterResourceManager).saveModel(this.filters.slice(1))
  }

  /** Loads a filter's pack, once at a time. False when that failed. */
  downloadFilter(id: number): Promise<boolean> {
    const running = this.#downloads.get(id) ?? this.#download(id).finally(() => this.#downloads.delete(id))
    this.#downloads.set(id, running)
    return running
  }

  async #download(id: number): Promise<boolean> {
    const filter = this.filterItemOf(id)
    if (!filter) return false
    this.#change(id, { downloading: true })
    const loaded = await shared(FilterResourceManager).downloadAndUnzipResource(filter)
    // The service's list has come meanwhile, and names another pack, or the filter no more.
    if (this.filterItemOf(id)?.filter_url !== filter.filter_url) return this.#download(id)
    this.#change(id, { ...(loaded && onPhone(loaded)), downloading: false })
    if (loaded) await this.#keepFilters()
    return loaded !== null
  }

  #change(id: number, fields: Partial<FilterItem>): void {
    this.filters = this.filters.map(filter => (filter.id === id ? { ...filter, ...fields } : filter))
  }

  /**
   * Shows the picture with this filter, once its pack is there, also when the sheet has been closed meanwhile. Of
   * several that load at the same time the one that was tapped last is chosen.
   */
  readonly chooseFilter = this.latest(async (wait, id: number, sender: RoomVideoSenderState) => {
    if (id === this.filterId && id === this.#chosenId) return
    if (!this.isFilterReady(id) && !(await wait(this.downloadFilter(id))))
      return void makeToast('滤镜下载失败，请稍后再试')
    this.selectFilter(id, sender)
    await this.save()
  })

  selectFilter(id: number, sender: RoomVideoSenderState): void {
    this.#chosenId = id
    this.#applyFilter(sender)
  }

  /** Where the phone has lost its pack, or there is a new one, that is loaded first. */
  readonly #showChosen = this.latest(async (wait, sender: RoomVideoSenderState) => {
    const id = this.#chosenId
    if (!this.isFilterReady(id)) await wait(this.downloadFilter(id))
    if (id === this.#chosenId && sender.alive) this.#applyFilter(sender)
  })

  setFilterStrength(value: number, sender: RoomVideoSenderState): void {
    this.#strengths = new Map(this.#strengths).set(this.filterId, Math.trunc(value))
    sender.setParamFilter(value)
  }

  setSelfLevel(item: number, level: number, sender: RoomVideoSenderState): void {
    this.selfIndex = item
    this.selfLevels = this.selfLevels.map((old, place) => (place === item ? Math.trunc(level) : old))
    this.#applySelfLevel(item, sender)
  }

  resetAll(sender: RoomVideoSenderState): void {
    this.selfIndex = 0
    this.selfLevels = DEFAULT_LEVELS
    this.#applySelfBeauty(sender)
  }

  /** Shows the camera's picture as the user wants it. */
  async applyToSender(sender: RoomVideoSenderState): Promise<void> {
    await this.load()
    await this.#loadSupport(sender)
    if (!this.alive || !sender.alive) return
    this.#dontAskAgain()
    if (!this.#knowsSupport)
      this.#dontAskAgain = this.after(SUPPORT_AGAIN, () => void this.applyToSender(sender))
    if (this.supportFilter) {
      this.#applyFilter(sender)
      if (this.filterId !== this.#chosenId) void this.#showChosen(sender)
    }
    this.#applySelfBeauty(sender)
  }

  #applyFilter(sender: RoomVideoSenderState): void {
    this.filterId = this.#readyId
    sender.selectFilterWithPath(this.filterItemOf(this.filterId)?.localPath ?? '')
    sender.setParamFilter(this.filterStrengthOf(this.filterId))
  }

  #applySelfBeauty(sender: RoomVideoSenderState): void {
    for (const item of this.selfLevels.keys()) this.#applySelfLevel(item, sender)
  }

  #applySelfLevel(item: number, sender: RoomVideoSenderState): void {
    const level = this.selfLevels[item] ?? 0
    sender.setSelfBeauty(item, isTwoSided(item) ? level + 50 : level)
  }
}

/** What this phone has of a filter. */
const onPhone = ({ bundlePath, localPath, downloading }: FilterItem) => ({
  bundlePath,
  localPath,
  downloading,
})
