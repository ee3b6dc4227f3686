import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { shared } from '../../platform/shared'
import { type FakeHost, fakeHost } from '../../testing/fake_host'
import { resetApp } from '../../testing/reset_app'
import { imageScale } from '../../ui/pictures/image_url'
import { AuditSwitch } from '../session/audit_switch'
import { YouthModeManager } from '../session/youth_mode_manager'
import { AppInitializer } from './app_initializer'

let host: FakeHost
/** The keys whose addresses the host was asked for. */
const asked = (key: string) =>
  host.argsOf('getServiceInfoAimUrl').filter(args => (args as { key: string }).key === key)
const addresses = (url: (key: string) => string | null) => ({
  'kadu.base.bridge': { getServiceInfoAimUrl: ({ key }: { key: string }) => url(key) },
})

beforeEach(() => {
  resetApp()
  imageScale.prefix = ''
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

it('gives the host the addresses of its uploads', async () => {
  host = fakeHost(addresses(key => `https://${key}`))
  new AppInitializer().run()
  expect(shared(YouthModeManager).enabled).toBe(false)
  await vi.advanceTimersByTimeAsync(0)
  expect(imageScale.prefix).toBe('https://IMAGE_SCALE')
  expect(host.calls.filter(call => call.method === 'init')).toEqual([
    {
      channel: 'norta_data_analytics',
      method: 'init',
      args: { uploadUrl: 'https://CLIENT_LOG_UPLOAD', needUpload: true },
    },
    {
      channel: 'norta_log_uploader',
      method: 'init',
      args: {
        bizName: 'lorvan',
        tokenUrl: 'https://UPLOAD_TOKEN',
        queryStatusUrl: 'https://LOG_COLLECTION_STATUS_QUERY',
        updateResultUrl: 'https://LOG_COLLECTION_RESULT_UPDATE',
      },
    },
    {
      channel: 'norta_uploader',
      method: 'init',
      args: { bizName: 'lorvan_video', tokenUrl: 'https://UPLOAD_TOKEN' },
    },
  ])
  expect(host.argsOf('checkLocationPermission')).toEqual([{ reason: '' }])
  expect(host.argsOf('startOnceLocation')).toEqual([])
})

it('asks five times for an address that the host does not know, a second apart, and when it has learnt them', async () => {
  host = fakeHost(addresses(key => (key === 'LOG_COLLECTION_RESULT_UPDATE' ? 'https://there' : null)))
  new AppInitializer().run()
  await vi.advanceTimersByTimeAsync(3999)
  expect(asked('IMAGE_SCALE')).toHaveLength(4)
  host.answer(addresses(key => (key === 'IMAGE_SCALE' ? '' : `https://${key}`)))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(asked('IMAGE_SCALE')).toHaveLength(5)
  expect(asked('UPLOAD_TOKEN')).toHaveLength(5)
  expect(host.argsOf('init')).toHaveLength(3)
  host.answer(addresses(key => `https://${key}`))
  await host.call('kadu.base.bridge', 'serviceInfoInited')
  await vi.advanceTimersByTimeAsync(0)
  expect(imageScale.prefix).toBe('https://IMAGE_SCALE')
})

it('runs a step that fails once more', async () => {
  const fails = () => {
    throw new Error('not now')
  }
  host = fakeHost({ 'kadu.permission.bridge': { checkStartPermission: fails } })
  new AppInitializer().run()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(host.argsOf('checkStartPermission')).toHaveLength(2)
})

it('asks about the store review on iOS, and again when the host is ready', async () => {
  const review = (on: unknown) => ({ 'kadu.base.bridge': { getFeatureSwitch: { switch: on } } })
  host = fakeHost(review(undefined), { platform: 'ios' })
  new AppInitializer().run()
  await vi.advanceTimersByTimeAsync(0)
  expect(shared(AuditSwitch).reviewing).toBe(true)
  host.answer(review(false))
  await host.call('kadu.base.bridge', 'serviceInfoInited')
  await vi.advanceTimersByTimeAsync(0)
  expect(shared(AuditSwitch).reviewing).toBe(false)
  expect(host.argsOf('startOnceLocation')).toHaveLength(1)
  expect(host.argsOf('checkStartPermission')).toEqual([])
})
