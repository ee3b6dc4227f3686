import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { int, list, local, present, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** A look for the camera's picture. Its pack is loaded when somebody first chooses it. */
export const FilterItem = record(
  {
    /** 0 is the picture as it is. */
    id: int.or(0),
    /** Of the pack, a ZIP archive. */
    filter_url: text,
    icon: text,
    name: text,
    /** Of the unpacked pack, for `ResourceFiles`; empty until then. */
    bundlePath: text.or(''),
    /** Where the host finds it. */
    localPath: local(''),
    downloading: local(false),
  },
  { prints: ['id', 'filter_url', 'icon', 'name'] },
)
export type FilterItem = RecordOf<typeof FilterItem>

export const FilterListModel = record({ filters: list(FilterItem) }).orText()
export type FilterListModel = RecordOf<typeof FilterListModel>

export const FilterListReply = record({ ...replyStatus, data: FilterListModel })

/** Whether a list holds filters, and each of them all that it needs. */
export function isValidFilterModel(model: FilterListModel | null): model is FilterListModel {
  return !!model?.filters?.length && model.filters.every(filter => filter && isWhole(filter))
}

const isWhole = ({ id, filter_url, icon, name }: FilterItem) => id >= 0 && !!filter_url && !!icon && !!name

/** Changes with the list, not with what was loaded of it. */
export function filterDigest({ filters }: FilterListModel): string {
  const texts = present(filters).map(
    ({ id, filter_url, icon, name }) =>
      `{"id": ${id},"filter_url": ${quoted(filter_url)},"icon": ${quoted(icon)},"name": ${quoted(name)}}`,
  )
  return bytesToHex(md5(utf8ToBytes(texts.join(''))))
}

const quoted = (part: string | null) => JSON.stringify(part)
