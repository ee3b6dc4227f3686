import { AppEventBus } from '../../base/app_event_bus'
import { LiveEndedEvent } from '../../base/events'
import type { PagedList } from '../../ui/lists/paged_list'

/**
 * For a list of people, by their ids, that shows who is live. `without` gives the row of somebody who no longer is; null
 * takes it out. Only an answer that was asked for later, or that names another live, shows them live again.
 */
export function forgetEndedLives<Row, Reply, Start>(
  list: PagedList<Row, Reply, Start>,
  liveIn: (row: Row) => string | null | undefined,
  without: (row: Row, liveId: string | null) => Row | null,
): void {
  list.owner.on(AppEventBus, LiveEndedEvent, ({ uid, liveId }) =>
    list.change(uid, row => (liveId === null || liveId === liveIn(row) ? without(row, liveId) : row)),
  )
}
