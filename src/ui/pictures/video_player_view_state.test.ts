/*
 * Runs the player state against a fake host and compares the calls that reach the host's player.
 * The tests change what decides about playing (shouldPlay, tab, app lifecycle, visibility, pager)
 * and then wait, since opening and starting a player takes several asynchronous steps.
 */
import { expect, it } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { DiscoveryVisibleEvent } from '../../base/events'
import { deferred, pause } from '../../platform/deferred'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { fakeHost } from '../../testing/fake_host'
import { fakePage } from '../../testing/fake_page'
import { PagerController } from '../pagers/pager_controller'
import { VideoPlayerViewState } from './video_player_view_state'

const CHANNEL = 'kadu.ui.video.player'
/**
 * A timer runs only after the promise callbacks already queued, so chains such as init, then play,
 * have gone through by then.
 */
const settle = () => new Promise(done => setTimeout(done))

it('plays by the host, and pauses while it may not be seen', async () => {
  const host = fakeHost({ [CHANNEL]: { init: { id: 5 } } })
  let wanted = false
  const state = new VideoPlayerViewState(fakePage(), 'https://v/1.mp4', true, () => wanted)
  state.begin()
  await settle()
  // Play is sent although shouldPlay says no: the state starts the video first and pauses it right
  // after, because playing is false.
  expect(host.argsOf('play')).toEqual([{ id: 5, url: 'https://v/1.mp4' }])
  await host.call(CHANNEL, 'onFirstFrame')
  expect(state.firstFrameShown).toBe(true)

  // Each turn names the one call it must cause, or none. "resumed" leads to a pause because
  // shouldPlay says no in that turn, and the first see(true) does nothing because the state begins
  // as seen.
  const turns: [() => void, string][] = [
    [() => AppEventBus.fire(new DiscoveryVisibleEvent(false)), 'pause'],
    [() => AppEventBus.fire(new DiscoveryVisibleEvent(true)), 'resume'],
    [() => appLifecycle.change('inactive'), ''],
    [() => appLifecycle.change('paused'), 'pause'],
    [() => appLifecycle.change('resumed'), 'pause'],
    [() => state.see(true), ''],
    [() => state.see(false), 'pause'],
    [() => state.see(true), 'resume'],
  ]
  for (const [turn, call] of turns) {
    host.calls.length = 0
    wanted = call === 'resume'
    turn()
    await settle()
    expect(host.calls.map(({ method }) => method)).toEqual(call ? [call] : [])
  }
  state.end()
  await settle()
  expect(host.argsOf('dispose')).toEqual([{ id: 5 }])
})

it('begins when its page is alone on the screen, and never in the background', async () => {
  const host = fakeHost({ [CHANNEL]: { init: { id: 7 } } })
  const pager = new PagerController()
  pager.setCount(2)
  pager.drag(0.5)
  const state = new VideoPlayerViewState(fakePage(), 'https://v/1.mp4', true, () => true, pager)
  state.begin()
  // Longer than the start delay of 50, so only the pager, halfway between two pages, can be
  // holding the player back.
  await pause(60)
  expect([state.ready, host.argsOf('play')]).toEqual([false, []])
  pager.jumpTo(1)
  // This falls within the start delay, when there is no player id to pause yet. The single pause
  // expected below therefore comes after play, from the check at the end of starting.
  appLifecycle.change('paused')
  await pause(60)
  expect(host.calls.map(({ method }) => method)).toEqual(['init', 'play', 'pause'])
  AppEventBus.fire(new DiscoveryVisibleEvent(true))
  await settle()
  expect(host.argsOf('resume')).toEqual([])
  appLifecycle.change('resumed')
  await settle()
  expect(host.argsOf('resume')).toEqual([{ id: 7 }])
  state.end()
})

it('disposes a player that comes after its view has gone', async () => {
  const id = deferred<object>()
  const host = fakeHost({ [CHANNEL]: { init: () => id.promise } })
  const state = new VideoPlayerViewState(fakePage(), 'https://v/1.mp4', true, () => true)
  state.begin()
  state.end()
  // The id arrives after the end. Its disposal is registered before the state looks whether it is
  // still alive, so the player is released and never started.
  id.resolve({ id: 6 })
  await settle()
  expect(host.argsOf('dispose')).toEqual([{ id: 6 }])
  expect(host.argsOf('play')).toEqual([])
})

it('brings the cover back when it breaks off, until another try shows a picture', async () => {
  const host = fakeHost({ [CHANNEL]: { init: { id: 5 } } })
  const state = new VideoPlayerViewState(fakePage(), 'https://v/1.mp4', true, () => true)
  state.begin()
  await settle()
  await host.call(CHANNEL, 'onFirstFrame')
  state.fail()
  expect([state.broken, state.firstFrameShown]).toEqual([true, false])
  // Trying again plays on the same player, id 5, without another init. The cover stays until the
  // host reports a first frame once more.
  state.retry()
  await settle()
  await host.call(CHANNEL, 'onFirstFrame')
  expect([state.broken, state.firstFrameShown]).toEqual([false, true])
  state.end()
})
