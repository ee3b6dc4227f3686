import { areaList } from '@vant/area-data'

/** A province, a city or an area, with its official code: the first two digits are its province's, the next two its city's. */
export interface Region {
  name: string
  code: string
}

const citiesByProvince = grouped(areaList.city_list, 2)
const areasByCity = grouped(areaList.county_list, 4)

export const provinces: Region[] = [...grouped(areaList.province_list, 0).values()].flat()

export function citiesOf(province: Region): Region[] {
  const cities = citiesByProvince.get(province.code.slice(0, 2)) ?? []
  return cities.map(({ name, code }) => ({ name: cityName(name, province.name), code }))
}

export function areasOf(city: Region): Region[] {
  return areasByCity.get(city.code.slice(0, 4)) ?? []
}

/**
 * Where the names that a text begins with lie among their like; the first of them where it names none. "杭州" is a
 * place, too.
 */
export function placesOf(text: string): [province: number, city: number, area: number] {
  let rest = text
  const isNamed = ({ name }: Region) => rest !== '' && (rest.startsWith(name) || name.startsWith(rest))
  const placeIn = (regions: Region[]) => {
    const place = regions.findIndex(isNamed)
    rest = rest.slice(regions[place]?.name.length)
    return Math.max(0, place)
  }
  const province = provinces.some(isNamed)
    ? placeIn(provinces)
    : Math.max(
        0,
        provinces.findIndex(one => citiesOf(one).some(isNamed)),
      )
  const cities = citiesOf(provinces[province] as Region)
  const city = placeIn(cities)
  return [province, city, cities[city] ? placeIn(areasOf(cities[city])) : 0]
}

/** A city that is a province itself has a town and, around Chongqing, a country. */
function cityName(name: string, province: string): string {
  if (name === province) return `${province.slice(0, -1)}城区`
  return name === '县' ? `${province.slice(0, -1)}郊县` : name
}

/** By the first digits of their codes. */
function grouped(names: Record<string, string>, digits: number): Map<string, Region[]> {
  const groups = new Map<string, Region[]>()
  for (const [code, name] of Object.entries(names)) {
    const prefix = code.slice(0, digits)
    const group = groups.get(prefix)
    if (group) group.push({ name, code })
    else groups.set(prefix, [{ name, code }])
  }
  return groups
}
