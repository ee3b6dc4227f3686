/*
 * Checks when the tab bar's state plays movies, when it reports another tab, and how it gets over
 * a movie that fails to load. Loading and playing are replaced on the player's prototype, so every
 * player is caught and no file is needed.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { ShowMessagesTabEvent } from '../../base/events'
import { SvgaPlayer } from '../../platform/movies/svga_player'
import { fakePage, startState } from '../../testing/fake_page'
import { HomeTabBarState } from './home_tab_bar_state'

const onTap = vi.fn()
const load = vi.spyOn(SvgaPlayer.prototype, 'load')
const playOnce = vi.spyOn(SvgaPlayer.prototype, 'playOnce').mockResolvedValue(true)
let bar: HomeTabBarState

const open = async () => {
  bar = startState(new HomeTabBarState(fakePage(), 0, 4, onTap))
  // Returns once the loading has ended, whether it succeeded or not.
  await vi.waitFor(() => expect(bar.loadMovies.busy).toBe(false))
}
/** The tabs whose movies were started, in order. */
const played = () => playOnce.mock.contexts.map(player => bar.players.indexOf(player as SvgaPlayer))

beforeEach(() => {
  vi.clearAllMocks()
  load.mockResolvedValue(true)
})
afterEach(() => {
  bar.end()
  vi.unstubAllGlobals()
})

it('plays a movie at each touch and tells of another tab once', async () => {
  await open()
  bar.touch(3)
  bar.touch(3)
  // The 0 is the selected tab's movie, played when loading ends; both touches play 3, but only the
  // first changes the tab.
  expect(played()).toEqual([0, 3, 3])
  expect(onTap.mock.calls).toEqual([[3]])
})

it('goes to the messages when a link asks for them, without the movie', async () => {
  await open()
  AppEventBus.fire(new ShowMessagesTabEvent())
  AppEventBus.fire(new ShowMessagesTabEvent())
  await Promise.resolve()
  expect([bar.selectedIndex, played(), onTap.mock.calls]).toEqual([2, [0], [[2]]])
})

it('keeps its still icons when a movie is missing, until the network is back', async () => {
  vi.stubGlobal('window', new EventTarget())
  // The second movie fails, so the other two are never asked for and `load` counts 2. After the
  // `online` event the default answer lets all succeed.
  load.mockResolvedValueOnce(true).mockResolvedValueOnce(false)
  await open()
  expect([bar.loaded, load.mock.calls.length]).toEqual([false, 2])
  bar.touch(1)
  expect(onTap).toHaveBeenCalledWith(1)
  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(bar.loaded).toBe(true))
})
