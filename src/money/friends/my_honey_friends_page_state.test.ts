import { beforeEach, expect, it } from 'vitest'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, fakePages, startState } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { MyHoneyFriendsPageState } from './my_honey_friends_page_state'

beforeEach(() => {
  resetApp()
  logInAs()
})

it.each([
  ['the broadcaster', (id: number) => ({ uid: id })],
  ['nobody', () => ({})],
  ['who has paid', () => ({ uid: 1001 })],
])('lists and renews every tier where "uid" names %s', async (_, named) => {
  const uids = [2005, 2010, 2015]
  const data = uids.map(id => ({ ...named(id), expire_time: 1, user: { id } }))
  fakeHost(fakeServices({ BUSI_PVTFRIEND_FOLLOW_LIST: { dm_error: 0, data } }))
  fakePages('honeyFriendPurchase')
  const { list, renew, context } = startState(new MyHoneyFriendsPageState(fakePage()))
  await new Promise(done => setTimeout(done))
  const renewed = list.rows.map(row => {
    renew(row)
    const { top } = context.navigator
    const sheet = top?.options.build(top) as { props: { anchorUid: number } }
    top?.close()
    return sheet.props.anchorUid
  })
  expect(renewed).toEqual(uids)
})
