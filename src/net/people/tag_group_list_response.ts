import { list, local, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** A tag that users can give themselves. The page sets `selected`. */
export const NamedTag = record({ name: text, selected: local(false) }, { prints: ['name'] })
export type NamedTag = RecordOf<typeof NamedTag>

export const TagGroup = record({ title: text, data: list(NamedTag) })
export type TagGroup = RecordOf<typeof TagGroup>

export const TagGroupListResponse = record({ ...replyStatus, data: list(TagGroup) })
export type TagGroupListResponse = RecordOf<typeof TagGroupListResponse>
