import { beforeEach, expect, it, vi } from 'vitest'
import { PageContext } from '../../platform/pages/page_state'
import { pageRoute } from '../../platform/pages/route'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, fakePages, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { HoneyFriendInviteState } from './honey_friend_invite_state'

const anchor = fakeUser({ id: 7 })
const [firstUp, normal] = [0, 1] as const
let host: FakeHost
let state: HoneyFriendInviteState

const tracked = () => host.argsOf('track').map(args => (args as { eid: string }).eid)
const dialog = () => {
  const { navigator } = state.context
  return new PageContext(navigator, navigator.top ?? pageRoute({ build: () => null }))
}

beforeEach(() => {
  resetApp()
  logInAs()
  fakePages('recharge', 'honeyFriendPurchase')
  host = fakeHost(fakeServices({ PAYMENT_FIRST_CHARGE: { dm_error: 0, is_first_charge: true } }))
  state = startState(new HoneyFriendInviteState(fakePage()))
  state.invite(anchor)
})

it('sells for diamonds to those who accept', () => {
  const invitation = dialog()
  state.accept(invitation, anchor, normal)
  state.accept(invitation, anchor, normal)
  expect(state.context.navigator.stack.map(({ name }) => name)).toEqual(['/', 'honeyFriendPurchase'])
})

it('offers the first charge to those who refuse, which stays until it was paid', async () => {
  state.refuse(dialog(), anchor, normal)
  await vi.waitFor(() => expect(state.context.navigator.stack).toHaveLength(2))
  expect(tracked()).toEqual([
    'user_friend_guide_show',
    'user_friend_guide_click',
    'hall_friend_guide_show',
    'user_friend_guide_show',
  ])
  state.accept(dialog(), anchor, firstUp)
  expect(state.context.navigator.stack.map(({ name }) => name)).toEqual(['/', undefined, 'recharge'])
})

it.each([
  ['is bought in the store of an iPhone', false],
  ['is not bought once its offer was closed', true],
])('the first charge %s', async (_, isClosed) => {
  const payments = [{ id: 9, num: 420, pay_money: 600, kind: 9, type: 2 }]
  host = fakeHost(fakeServices({ PAYMENT_INFO: { dm_error: 0, payments } }), { platform: 'ios' })
  host.answer({ 'kadu.pay.bridge': { createApplePay: { dm_error: 0 } } })
  const offer = dialog()
  state.accept(offer, anchor, firstUp)
  if (isClosed) offer.route.close()
  await vi.waitFor(() => expect(state.buy.busy).toBe(false))
  expect(host.argsOf('createApplePay')).toHaveLength(isClosed ? 0 : 1)
})

it.each([
  ['has paid before', { dm_error: 0, is_first_charge: false }, false],
  ['has gone on to another page', { dm_error: 0, is_first_charge: true }, true],
])('offers nothing more to somebody who %s', async (_, answer, goesOn) => {
  host.answer(fakeServices({ PAYMENT_FIRST_CHARGE: answer }))
  state.refuse(dialog(), anchor, normal)
  if (goesOn) state.context.navigator.push(pageRoute({ name: 'next', build: () => null }))
  await vi.waitFor(() => expect(host.paramsOf('PAYMENT_FIRST_CHARGE')).toHaveLength(1))
  await new Promise(done => setTimeout(done, 20))
  expect(state.context.navigator.stack).toHaveLength(goesOn ? 2 : 1)
})
