/*
 * Checks the place data and the search that turns a text back into wheel positions, including
 * texts that name a place in part or not at all.
 */
import { expect, it } from 'vitest'
import { areasOf, citiesOf, placesOf, provinces, type Region } from './regions'

// Names must differ within a list because `Wheel` uses them as React keys and `placesOf` takes the
// first match.
it('has areas in every city, each with a name of its own', () => {
  for (const province of provinces) {
    const cities = citiesOf(province)
    expect(cities.length, province.name).toBeGreaterThan(0)
    for (const regions of [cities, ...cities.map(areasOf)]) {
      expect(new Set(regions.map(({ name }) => name)).size, province.name).toBe(regions.length)
      expect(regions.length, province.name).toBeGreaterThan(0)
    }
  }
})

it.each(['北京市北京城区东城区', '重庆市重庆郊县城口县', '浙江省杭州市西湖区'])('finds %s again', text => {
  const [province, city, area] = placesOf(text)
  const found = provinces[province] as Region
  const town = citiesOf(found)[city] as Region
  expect(found.name + town.name + areasOf(town)[area]?.name).toBe(text)
})

// "杭州" fits no province, so the province is found through its cities. Unknown or empty text falls
// back to position 0 throughout.
it.each([
  ['', '北京市北京城区'],
  ['火星', '北京市北京城区'],
  ['上海', '上海市上海城区'],
  ['杭州', '浙江省杭州市'],
])('begins for "%s" at %s', (text, place) => {
  const [province, city, area] = placesOf(text)
  const found = provinces[province] as Region
  expect([found.name + citiesOf(found)[city]?.name, area]).toEqual([place, 0])
})
