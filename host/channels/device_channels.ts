/*
 * Answers for the parts of a phone that a browser has only in part: permissions, location, logs,
 * vibration and analytics. The one setting for permissions decides all the permission checks and
 * getLocation.
 */
import { accept, type HostChannel, type HostMethod } from './channel'

/**
 * One answer for every permission, sent as the text "true" or "false" and not as a boolean.
 */
const permission: HostMethod = ({ settings }) => ({ opened: String(settings.permissions) })

export const permissionHostChannel: HostChannel = {
  name: 'kadu.permission.bridge',
  methods: {
    checkStartPermission: permission,
    checkLocationPermission: permission,
    checkStoragePermission: permission,
    checkLivePermission: permission,
  },
}

/**
 * The coordinates are texts, too.
 */
const place = { country: '中国', state: '上海市', city: '上海市', latitude: '31.2304', longitude: '121.4737' }

export const locationHostChannel: HostChannel = {
  name: 'kadu.location.bridge',
  methods: {
    // Gives the place whatever the permissions are; only getLocation turns to null without them.
    startOnceLocation: () => place,
    getLocation: ({ settings }) => (settings.permissions ? place : null),
  },
}

/** Logs are kept by a native host; here the browser's console is enough. */
export const logHostChannel: HostChannel = {
  name: 'norta_log',
  methods: { i: accept, d: accept, e: (_, args) => console.warn(args.whole) },
}

/**
 * Some browsers have no navigator.vibrate, and calling it there would throw, so canVibrate looks
 * for it first. The buzz lasts 10 ms.
 */
export const vibrateHostChannel: HostChannel = {
  name: 'vibrate',
  methods: { canVibrate: () => 'vibrate' in navigator, light: () => navigator.vibrate(10) },
}

export const analyticsHostChannel: HostChannel = {
  name: 'norta_data_analytics',
  methods: { init: accept, track: accept },
}
