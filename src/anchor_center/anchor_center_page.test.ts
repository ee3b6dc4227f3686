import { beforeEach, expect, it, vi } from 'vitest'
import { AppEventBus } from '../base/app_event_bus'
import { RealNameVerifiedEvent } from '../base/events'
import { pageRoute } from '../platform/route'
import { fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, startState } from '../testing/fake_page'
import { logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { AnchorCenterPageState } from './anchor_center_page'

beforeEach(() => {
  resetApp()
  logInAs()
})

it('knows that the name is verified, and takes the place of the pages that did it', async () => {
  fakeHost(fakeServices({ CERTIFICATION_DETAIL: { dm_error: 0, data: {} } }))
  const state = startState(new AnchorCenterPageState(fakePage('anchorCenter')))
  const { navigator } = state.context
  await vi.waitFor(() => expect(state.verified).toBe(false))
  for (const name of ['realName', 'form']) navigator.push(pageRoute({ name, build: () => null }))
  AppEventBus.fire(new RealNameVerifiedEvent())
  await vi.waitFor(() => expect([state.verified, navigator.top?.name]).toEqual([true, 'anchorCenter']))
})
