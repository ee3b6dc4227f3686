import { expect, it } from 'vitest'
import { fakeHost } from '../testing/fake_host'
import { AnalyticsTracker } from './analytics_tracker'

it('sends the kind of an event first, and lets its own fields win', () => {
  const host = fakeHost()
  AnalyticsTracker.trackVisit({ eid: 'user_profile' })
  AnalyticsTracker.trackClick({ path: 'home' })
  expect(host.argsOf('track').map(event => JSON.stringify(event))).toEqual([
    '{"etype":"visit","isRealTime":true,"path":false,"eid":"user_profile"}',
    '{"etype":"click","isRealTime":true,"path":"home"}',
  ])
})
