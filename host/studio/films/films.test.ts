/*
 * Looks up a film for the host's gifts that have an effect, by the effect's file name without
 * folder and ending.
 */
import { expect, it } from 'vitest'
import { startHost } from '../../testing/start_host'
import { films } from './films'

it('has a film for every gift that fills the screen', () => {
  const shown = startHost().world.gifts.filter(({ effect }) => effect)
  const names = shown.map(({ effect }) => /([\w-]+)\.\w+$/.exec(effect)?.[1] ?? effect)
  // An empty list would pass the check below.
  expect(names.length).toBeGreaterThan(10)
  expect(names.filter(name => !films[name])).toEqual([])
})
