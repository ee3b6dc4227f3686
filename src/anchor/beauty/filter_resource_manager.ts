import { ResourceFiles } from '../../channels/resource_files'
import { readRecord } from '../../models/record'
import {
  type FilterItem,
  FilterListModel,
  FilterListReply,
  filterDigest,
  isValidFilterModel,
} from '../../net/anchor/filter_list'
import { askService } from '../../net/service_reply'
import { nativeLogInfo } from '../../platform/log'
import { settingsStore } from '../../platform/storage/settings_store'
import { ResourceController } from './resource_controller'

const MODEL = 'filterModelKey'
const DIGEST = 'filterMd5Key'

/** The filters that the service offers, and what of them is on this phone. */
export class FilterResourceManager {
  readonly #packs = new ResourceController()
  #requested = false

  /** The list when it has changed. Asks once in the app's run, and again after a failure. */
  async requestFilters(): Promise<FilterListModel | 'unchanged' | 'failed'> {
    if (this.#requested) return 'unchanged'
    this.#requested = true
    const reply = await askService('get', 'LIVE_FILTERS', FilterListReply)
    const model = reply.accepted ? reply.record.data : null
    if (!isValidFilterModel(model)) {
      this.#requested = false
      const why = reply.accepted ? '请求滤镜数据异常' : `${reply.code} ${reply.message}`
      nativeLogInfo(`requestFilterData fail. res: ${why}`)
      return 'failed'
    }
    return (await settingsStore.getText(DIGEST)) === filterDigest(model) ? 'unchanged' : model
  }

  /** After the list itself: what was not kept must come again. */
  async saveMd5(model: FilterListModel): Promise<void> {
    await settingsStore.set(DIGEST, filterDigest(model))
  }

  async loadModel(): Promise<FilterListModel | null> {
    const stored = readRecord(FilterListModel, (await settingsStore.getText(MODEL)) || null)
    return isValidFilterModel(stored) ? stored : null
  }

  /** False when the phone has no room for it. */
  async saveModel(filters: readonly FilterItem[]): Promise<boolean> {
    const kept = filters.map(({ id, name, icon, filter_url, bundlePath }) => ({
      id,
      name,
      icon,
      filter_url,
      bundlePath,
    }))
    return settingsStore.set(MODEL, JSON.stringify({ filters: kept }))
  }

  /** Where an unpacked filter lies; '' when it has gone, or was never there. */
  async pathOf({ bundlePath }: FilterItem): Promise<string> {
    return bundlePath ? ResourceFiles.fileFor(bundlePath).catch(() => '') : ''
  }

  /** Gives the filter with its paths, or null when it could not be loaded or unpacked. */
  async downloadAndUnzipResource(filter: FilterItem): Promise<FilterItem | null> {
    const bundlePath = await this.#packs.getFileAsync(filter.filter_url ?? '')
    const localPath = bundlePath ? await this.pathOf({ ...filter, bundlePath }) : ''
    nativeLogInfo(
      `downloadAndUnzipResource ${filter.name}, path${localPath ? `: ${bundlePath}` : ' is null.'}`,
    )
    return bundlePath && localPath ? { ...filter, bundlePath, localPath } : null
  }
}
