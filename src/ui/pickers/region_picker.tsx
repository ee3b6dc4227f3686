/*
 * Shows three linked wheels for province, city and area. The state holds positions, not names:
 * each position is looked up in the list that the one before it selects, and names are read out
 * only when the user confirms.
 */
import { useState } from 'react'
import type { PickedRegion } from './pick_region'
import { PickerSheet } from './picker_sheet'
import { areasOf, citiesOf, placesOf, provinces, type Region } from './regions'
import { Wheel } from './wheel'

export interface RegionPickerProps {
  title: string
  /** The names that were chosen before, one after the other. */
  start: string
  onDone: (region: PickedRegion) => void
}

/** Province, city and area. Another one begins with the first of its parts. */
export function RegionPicker({ title, start, onDone }: RegionPickerProps) {
  // `placesOf` runs once, on the first render, so a later change of `start` does not move the
  // wheels.
  const [[province, city, area], setPlaces] = useState(() => placesOf(start))
  const cities = citiesOf(provinces[province] as Region)
  const areas = cities[city] ? areasOf(cities[city]) : []
  const namesOf = (regions: Region[]) => regions.map(region => region.name)
  const finish = () =>
    onDone({ province: provinces[province]?.name, city: cities[city]?.name, area: areas[area]?.name })
  // A wheel also reports a tap on the row already in the middle. The first two therefore ignore
  // their current row; otherwise such a tap would send the parts after it back to 0.
  return (
    <PickerSheet title={title} onDone={finish}>
      <Wheel
        label="省份"
        rows={namesOf(provinces)}
        index={province}
        onChanged={row => row !== province && setPlaces([row, 0, 0])}
      />
      <Wheel
        label="城市"
        rows={namesOf(cities)}
        index={city}
        onChanged={row => row !== city && setPlaces(([province]) => [province, row, 0])}
      />
      <Wheel
        label="地区"
        rows={namesOf(areas)}
        index={area}
        onChanged={row => setPlaces(([province, city]) => [province, city, row])}
      />
    </PickerSheet>
  )
}
