/*
 * Checks on a fake clock when the carousel turns by itself, and that a finger, hiding or a single
 * picture holds it back.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakePage, startState } from '../../testing/fake_page'
import { BannerCarouselState } from './banner_carousel'

let carousel: BannerCarouselState
const open = (count: number) => {
  carousel = startState(new BannerCarouselState(fakePage(), count))
  // Jumping lands on the page at once, without an animation. Only turns by the timer are counted,
  // not the tests' own jumps.
  const turned = vi.spyOn(carousel.pager, 'animateTo').mockImplementation(page => carousel.pager.jumpTo(page))
  return () => turned.mock.calls.length
}

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  carousel.end()
  vi.useRealTimers()
})

it('turns every three seconds, later after a finger, and not while nobody sees it', () => {
  const turns = open(2)
  vi.advanceTimersByTime(6000)
  expect(turns()).toBe(2)
  vi.advanceTimersByTime(2000)
  carousel.pager.jumpTo(carousel.pager.page - 1)
  vi.advanceTimersByTime(2999)
  expect(turns()).toBe(2)
  vi.advanceTimersByTime(1)
  expect(turns()).toBe(3)
  carousel.show(false)
  vi.advanceTimersByTime(9000)
  expect(turns()).toBe(3)
  carousel.show(true)
  vi.advanceTimersByTime(3000)
  expect(turns()).toBe(4)
  // Two pictures make 2000 pages, so this is page 1999. The next turn jumps to page 1000, which
  // shows the first picture again.
  carousel.pager.jumpTo(carousel.pages - 1)
  vi.advanceTimersByTime(3000)
  expect(carousel.pager.page % 2).toBe(0)
})

it('leaves a single picture alone', () => {
  const turns = open(1)
  carousel.show(true)
  vi.advanceTimersByTime(9000)
  expect(turns()).toBe(0)
})
