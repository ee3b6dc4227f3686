import { beforeEach, expect, it, vi } from 'vitest'
import { AppEventBus } from '../base/app_event_bus'
import { RealNameVerifiedEvent } from '../base/events'
import { fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, startState } from '../testing/fake_page'
import { logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { AnchorCenterPageState } from './anchor_center_page'

beforeEach(() => {
  resetApp()
  logInAs()
})

it('knows when the name has been verified', async () => {
  fakeHost(fakeServices({ CERTIFICATION_DETAIL: { dm_error: 0, data: {} } }))
  const state = startState(new AnchorCenterPageState(fakePage('anchorCenter')))
  await vi.waitFor(() => expect(state.verified).toBe(false))
  AppEventBus.fire(new RealNameVerifiedEvent())
  await vi.waitFor(() => expect(state.verified).toBe(true))
})
