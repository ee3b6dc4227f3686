import { buildSearchEmptyView } from '../../ui/empty_views'

export interface HomeTabScopeProps {
  initialTab?: string
}

/** The home page. */
export function HomeTabScope(_: HomeTabScopeProps) {
  return buildSearchEmptyView()
}
