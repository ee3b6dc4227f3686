import { lazyView } from '../../platform/pages/lazy_view'
import type { PageContext } from '../../platform/pages/page_state'
import { loadForSheet } from '../dialogs/sheet'
import { showPicker } from './picker_sheet'
import type { RegionPickerProps } from './region_picker'

/** A place in the country; a name is missing where there is nothing to choose. */
export interface PickedRegion {
  province?: string
  city?: string
  area?: string
}

/** The names of all places are as much code as a page. */
const RegionPicker = lazyView<RegionPickerProps>(async () => (await import('./region_picker')).RegionPicker)

/** Loads the names before somebody asks for them. */
export function preloadRegions(): void {
  RegionPicker.preload().catch(() => {})
}

/** Lets the user choose a province, a city and an area. Nothing comes back when they choose none. */
export async function pickRegion(
  context: PageContext,
  options: Omit<RegionPickerProps, 'onDone'>,
): Promise<PickedRegion | undefined> {
  if (!(await loadForSheet(RegionPicker, context))) return undefined
  return showPicker<PickedRegion>(context, onDone => <RegionPicker {...options} onDone={onDone} />)
}
