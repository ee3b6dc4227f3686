import type { ReactElement } from 'react'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { RoomMessagePacket } from '../../channels/room_message_queue'
import { RoomDispatcher } from '../../live/room_dispatcher'
import type { LinkKind } from '../../net/pk/link_pk_service'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { PageContext } from '../../platform/pages/page_state'
import { settingsStore } from '../../platform/storage/settings_store'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { FakeLiveRoom } from '../../testing/fake_live_room'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { linkPkLayer } from '../link_pk_layer'
import type { Invitation } from './invitations'
import { InviteAnswerState, PkInLinkInviteDialog } from './invite_dialogs'
import { linkInviteLayer } from './link_invite_layer'
import { LinkInviteState } from './link_invite_state'
import { LiveFriendsState } from './live_friends_state'
import { RandomMatchPanelState } from './random_match_panel'

const fine = { dm_error: 0 }
const link = { tp: 'link_start', linkid: 'l1', home: { id: 1001 }, away: { id: 3 } }
const pk = { ...link, tp: 'link_pk_start', pkid: 'p1', countdown: 60 }
const ask = (id: number, tp = 'link_invite', link_id = `l${id}`) => ({ tp, link_id, u: { id } })

let host: FakeHost
let room: FakeLiveRoom
let layer: LinkInviteState
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)

async function open(services: Parameters<typeof fakeServices>[0] = {}) {
  const keys = ['LIVE_PK_INVITE', 'LIVE_PK_MATCH', 'LIVE_LINK_MATCH', 'LIVE_PK_STOP_LINK']
  const accepted = Object.fromEntries(keys.map(key => [key, fine]))
  host = fakeHost(fakeServices({ LIVE_PK_SWITCH: { ...fine, pk_swich: 1 }, ...accepted, ...services }))
  room = new FakeLiveRoom(fakePage('live'), [linkPkLayer, linkInviteLayer])
  room.begin()
  layer = room.layer(LinkInviteState) as LinkInviteState
  await pass()
}

async function say(...ms: object[]) {
  new RoomDispatcher(() => room.layers.map(({ state }) => state)).handle(new RoomMessagePacket({ ms }))
  await pass()
}

/** Who asks in the open dialog, and whether it is the one of a link. */
function asked(): [uid: number, inLink: boolean] | null {
  const { top } = room.context.navigator
  if (!top || top.name === 'live') return null
  const { type, props } = top.options.build(top) as ReactElement<{ invitation: Invitation }>
  return [props.invitation.message.u?.id ?? 0, type === PkInLinkInviteDialog]
}

async function answer(accepted: boolean) {
  room.context.navigator.top?.close(accepted)
  await pass()
}

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  localStorage.clear()
  logInAs()
})
afterEach(() => {
  room.end()
  vi.useRealTimers()
})

describe('invitations', () => {
  beforeEach(() => open())

  it('come one after the other, each once, and only the latest of each person', async () => {
    await say(ask(3), ask(3), ask(4), ask(5), ask(4, 'pk_invite'))
    expect(asked()).toEqual([3, false])
    await answer(false)
    const dialog = room.context.navigator.top
    for (const kind of ['pk_invite', 'link_invite', 'pk_invite']) await say(ask(5, kind))
    // Its buttons go on working: it is the same one.
    expect([asked(), room.context.navigator.top]).toEqual([[5, false], dialog])
    await answer(false)
    expect(asked()).toEqual([4, false])
    await answer(false)
    await answer(false)
    expect(asked()).toBeNull()
  })

  it('give the broadcaster a rest from whoever was refused', async () => {
    await say(ask(3))
    await answer(false)
    await say(ask(3, 'pk_invite'), ask(3), ask(4))
    expect(asked()).toEqual([4, false])
    await answer(false)
    expect(asked()).toBeNull()
    await pass(15_000)
    expect(asked()).toEqual([3, false])
  })

  it('that came while nobody was there leave the newest alone', async () => {
    await say(ask(3), ask(4))
    appLifecycle.change('paused')
    for (const id of [5, 6, 7, 8]) await say(ask(id))
    appLifecycle.change('resumed')
    expect(asked()).toEqual([8, false])
    await pass(1000)
    await say(ask(9))
    await answer(false)
    // Who was refused is the one who rests.
    await say(ask(8))
    expect(asked()).toEqual([9, false])
    await answer(false)
    expect(asked()).toBeNull()
  })

  it.each([
    ['the platform refuses it', { dm_error: 7, error_msg: '服务繁忙' }, 0, '服务繁忙'],
    ['no answer comes', null, 2000, '未知异常'],
    ['there is no network', null, 0, '未知异常'],
  ])('can be answered again where %s', async (why, reply, patience, told) => {
    vi.stubGlobal('navigator', { onLine: !why.includes('no network') })
    host.answer(fakeServices({ LIVE_PK_RESPONSE: reply }))
    await say(ask(3), ask(4))
    const { navigator } = room.context
    const dialog = new PageContext(navigator, navigator.top as never)
    const invitation = { message: ask(3) } as unknown as Invitation
    const state = startState(new InviteAnswerState(dialog, { invitation, liveId: 'live7' }))
    void state.respond('accept')
    await pass(patience)
    expect([shownToast(dialog), asked()]).toEqual([told, [3, false]])
    state.end()
    vi.unstubAllGlobals()
  })

  it('leave room for the link that has been accepted', async () => {
    await say(ask(3), ask(4))
    await answer(true)
    expect(asked()).toBeNull()
    await pass(5000)
    expect(asked()).toEqual([4, false])
  })

  it.each(['link_invite', 'pk_invite'])('go with what they were made for: %s', async type => {
    await say(ask(3), ask(4), link)
    expect(asked()).toBeNull()
    await say(ask(3, type, 'l1'))
    expect(asked()).toEqual([3, true])
    await say({ tp: 'link_end' })
    expect(asked()).toBeNull()
  })
})

it('finds the friends who can be invited once the network is back', async () => {
  vi.stubGlobal('window', new EventTarget())
  await open()
  const panel = startState(new LiveFriendsState(room.context))
  await pass()
  expect(panel.failure).not.toBeNull()
  host.answer(fakeServices({ LIVE_FRIEND: { ...fine, friends: [{ id: 3 }] } }))
  window.dispatchEvent(new Event('online'))
  await pass()
  expect([panel.failure, panel.friends.map(({ id }) => id)]).toEqual([null, [3]])
  panel.end()
  vi.unstubAllGlobals()
})

describe('a random match', () => {
  const acts = () => host.paramsOf('LIVE_PK_MATCH').map(params => (params as { act: string }).act)

  /** Opens the panel, as its view does. */
  function wait(kind: LinkKind = 'pk'): RandomMatchPanelState {
    layer.openRandomMatch(kind)
    const { navigator } = room.context
    const panel = new RandomMatchPanelState(new PageContext(navigator, navigator.top as never), {
      kind,
      state: layer,
    })
    panel.begin()
    return panel
  }

  it.each([
    ['cancelled', (panel: RandomMatchPanelState) => panel.cancelMatch(), ['start', 'cancel']],
    ['found', () => say(pk), ['start']],
    ['left with the app', () => appLifecycle.change('paused'), ['start', 'cancel']],
    [
      'ended with the live',
      () => room.context.navigator.popUntil(({ name }) => name === 'live'),
      ['start', 'cancel'],
    ],
  ])('that is %s', async (_, end, then) => {
    await open()
    const panel = wait()
    await pass(75_000)
    expect([panel.elapsed, layer.matching]).toEqual([75, 'pk'])
    await end(panel)
    await pass()
    appLifecycle.change('resumed')
    expect([acts(), layer.matching, room.context.navigator.top?.name]).toEqual([then, null, 'live'])
  })

  it('that is cancelled before it has begun is cancelled again', async () => {
    const slow = ({ act }: { act: string }) =>
      act === 'start' ? new Promise(resolve => setTimeout(() => resolve(fine), 3000)) : fine
    await open({ LIVE_PK_MATCH: slow })
    await wait().cancelMatch()
    expect(layer.matching).toBeNull()
    await pass(3000)
    expect(acts()).toEqual(['start', 'cancel', 'cancel'])
  })

  it('that was told as failed and begins all the same is cancelled again', async () => {
    const lost = ({ act }: { act: string }) => (act === 'start' ? Promise.reject(new Error('timeout')) : fine)
    await open({ LIVE_PK_MATCH: lost })
    wait()
    await pass(1000)
    expect([acts(), layer.matching]).toEqual([['start', 'cancel'], null])
    await pass(5000)
    expect(acts()).toEqual(['start', 'cancel', 'cancel'])
  })

  it('whose end gets lost is ended later, also while somebody else is looked for', async () => {
    let isOffline = true
    const cancel = () => (isOffline ? Promise.reject(new Error('offline')) : fine)
    await open({ LIVE_PK_MATCH: ({ act }: { act: string }) => (act === 'start' ? fine : cancel()) })
    wait()
    await pass()
    appLifecycle.change('paused')
    appLifecycle.change('resumed')
    await pass()
    wait('link')
    isOffline = false
    await pass(5000)
    expect([acts(), layer.matching]).toEqual([['start', 'cancel', 'cancel'], 'link'])
  })

  it('that is refused closes by itself, and one that cannot be cancelled at the second try', async () => {
    const no = { dm_error: 7, error_msg: '今天不行' }
    await open({ LIVE_PK_MATCH: no })
    wait()
    await pass(300)
    expect([shownToast(room.context), layer.matching, acts()]).toEqual(['今天不行', null, ['start']])
    host.answer(fakeServices({ LIVE_PK_MATCH: ({ act }: { act: string }) => (act === 'start' ? fine : no) }))
    const panel = wait()
    await pass()
    await panel.cancelMatch()
    expect(layer.matching).toBe('pk')
    await panel.cancelMatch()
    expect(layer.matching).toBeNull()
  })
})

it('asks the linked broadcaster for a PK until they have answered', async () => {
  await open({ LIVE_PK_INVITE: () => new Promise(resolve => setTimeout(() => resolve(fine), 2000)) })
  expect(layer.canProposePk).toBe(false)
  await say(link)
  void layer.invitePk()
  await pass(1000)
  expect([layer.canProposePk, host.paramsOf('LIVE_PK_INVITE')]).toEqual([
    false,
    [{ liveid: 'live7', invitee_id: 3, type: 'pk', link_id: 'l1' }],
  ])
  // It answers what somebody was asked for before.
  await say({ tp: 'link_refuse', c: '没空' })
  expect([layer.canProposePk, shownToast(room.context)]).toEqual([false, '没空'])
  await say({ tp: 'pk_refuse', c: '下次吧' })
  await pass(1000)
  expect([layer.canProposePk, shownToast(room.context)]).toEqual([true, '下次吧'])
  void layer.invitePk()
  await say(pk, { tp: 'link_end' }, link)
  expect(layer.canProposePk).toBe(true)
})

it('offers links as soon as the platform has told, however long that takes', async () => {
  await open({ LIVE_PK_SWITCH: null })
  await pass(60_000)
  expect(layer.offered).toBe(false)
  host.answer(fakeServices({ LIVE_PK_SWITCH: { ...fine, pk_swich: 1 } }))
  await pass(60_000)
  expect(layer.offered).toBe(true)
})

it('points at its button three times', async () => {
  await settingsStore.set('has_show_discovery_guide1001', 2)
  for (const isShown of [true, false]) {
    await open()
    await pass(4000)
    expect([layer.offered, layer.tipShown]).toEqual([true, isShown])
    await pass(5000)
    expect(layer.tipShown).toBe(false)
    room.end()
  }
})
