/*
 * Answers the client's general questions and passes on its requests to services and shops. A
 * request goes by its key to the host's callService, while addresses that the client opens by
 * itself come from a fixed table and are held back for a while after the start. Most other answers
 * are read from the host's settings at the moment of the call. Two things are shared by all hosts
 * on the page: the time at which the module was loaded, and the kept choice of servers.
 */
import type { Fields } from '../fields'
import type { Host } from '../host'
import { Kept } from '../kept'
import { accept, addressOf, type HostChannel } from './channel'
import { payForPage, payIn } from './pay_channel'

/** Where each service lies that the client asks by itself. */
const addresses: Record<string, string> = {
  IMAGE_SCALE: 'host/image?url=',
  UPLOAD_TOKEN: 'host/web/upload',
  LOG_COLLECTION_STATUS_QUERY: 'host/web/log',
  LOG_COLLECTION_RESULT_UPDATE: 'host/web/log',
  CLIENT_LOG_UPLOAD: 'host/web/log',
  H5_MY_LEVEL: 'host/web/level',
  H5_LIVER_LEVEL: 'host/web/broadcaster_level',
  H5_NOBLE_RULE: 'host/web/nobles',
  ACTIVITY_BIND_ANCHOR_PAGE: 'host/web/guarding',
}

/**
 * Taken when the module loads, not when a host is made, so a second host on the same page does not
 * start the wait again.
 */
const started = Date.now()

/** In a test build. */
const usesTestServers = new Kept('test-servers', true)

/** A phone fetches the addresses after its start; the client asks again until they are there. */
const areAddressesKnown = ({ settings }: Host) => Date.now() - started >= settings.addressesAfter

/**
 * Fixes the HTTP method first and gives back the host method, so both calls share one way to
 * callService.
 */
const request =
  (method: 'get' | 'post') =>
  (host: Host, args: Fields): Promise<unknown> =>
    host.callService(method, args.text('key'), args.value('params'))

export const baseHostChannel: HostChannel = {
  name: 'kadu.base.bridge',
  methods: {
    ntHttpGet: request('get'),
    ntHttpPost: request('post'),
    // An empty text stands for "not yet" as well as for an unknown key. With addressesAfter at
    // 3000, a known key gives '' at 2999 ms and its full address from 3000 ms on.
    getServiceInfoAimUrl: (host, args) => {
      const path = addresses[args.text('key')]
      return path && areAddressesKnown(host) ? addressOf(path) : ''
    },
    makeToast: ({ screens }, args) => screens.toast(args.text('label')),
    showKeyboard: accept,
    wxPay: payIn('微信支付', order => order.text('prepayid').split('wx-')[1]),
    aliPay: payIn('支付宝', order => new URLSearchParams(order.text('data')).get('out_trade_no')),
    createAndroidPay: payForPage,
    onCrash: (_, args) => console.error('The client crashed:', args.text('exception'), args.text('stack')),
    initAopTrack: accept,
    isStressTest: ({ settings }) => settings.testBuild,
    // Both must hold for "test": the kept choice has no effect outside a test build.
    getEnvironment: ({ settings }) => (settings.testBuild && usesTestServers.value ? 'test' : 'release'),
    // A native host ends the app here; the next start uses the other servers.
    switchEnvironment: (_, args) => {
      // Anything but a real true, such as the text "true" or a missing value, chooses the release
      // servers.
      usesTestServers.value = args.value('value') === true
    },
    // The uid is sent as text, and cv must name the same system as platform.
    getAtom: ({ session, settings }) => ({
      uid: String(session.uid),
      platform: settings.platform,
      version: '1.0.0',
      cv: settings.platform === 'ios' ? 'XL1.0.0_Iphone' : 'XL1.0.0_Android',
    }),
    getFeatureSwitch: ({ settings }) => ({ switch: settings.audit }),
    probeLiveStream: accept,
    openAppStoreDetailPage: ({ screens }) => screens.toast('正在打开应用商店'),
  },
}
