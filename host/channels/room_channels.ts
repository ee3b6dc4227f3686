/*
 * Answers two sets of client calls, one for the room connection and one for video streams, mostly
 * by handing them to parts of the host. For a watched stream the client creates a puller, then
 * starts it under the id it got. The start notes that id and its stream in `pulled`, and the first
 * frame is told later by a call back to the client. Stopping takes the id out again.
 */
import { Fields } from '../fields'
import type { Host } from '../host'
import { streamSize } from '../studio/studio'
import { accept, type HostChannel } from './channel'

/** Long connection to a room. */
export const roomLinkHostChannel: HostChannel = {
  name: 'kadu.room.link.bridge',
  methods: {
    enterRoom: ({ roomLink }, args) => roomLink.enter(args.text('roomid')),
    leaveRoom: ({ roomLink }, args) => roomLink.leave(args.text('roomid')),
    // A missing `params` comes as null, which a new Fields reads as an object without values.
    sendMessage: ({ roomLink }, args) => roomLink.receive(args.text('tp'), new Fields(args.value('params'))),
  },
}

/**
 * Shared by the table and by the calls back to the client, so both use the same channel.
 */
const name = 'kadu/stream_plugin'

/** Streams end with the live id. 0 for an address that this host has not given out. */
const personOf = ({ world }: Host, stream: string) => world.rooms.pictureOf(stream.split('/').at(-1) ?? '')

export const streamHostChannel: HostChannel = {
  name,
  methods: {
    createPuller: ({ textures, studio, pulled }) => {
      // Takes the id as an argument because this function is handed over before `newId` has
      // returned one.
      const stop = (id: number) => {
        pulled.delete(id)
        studio.stop(id)
      }
      return { id: textures.newId({ place: (id, canvas) => studio.place(id, canvas), stop }) }
    },
    // The address is called `stream_adr` here but `stream` in `startPullStream`. Of "live/77" only
    // "77" is looked up.
    preCreatePuller: (host, args) => host.studio.warm(personOf(host, args.text('stream_adr'))),
    // The answer comes at once; a stream that shows nothing is a stream that shows nothing.
    startPullStream: (host, args) => {
      const id = args.int('id')
      // Noted before the studio starts, so the entry is there while the start is still pending.
      host.pulled.set(id, args.text('stream'))
      // Not awaited, so a slow start does not hold back the answer.
      void host.studio.start(id, personOf(host, args.text('stream'))).then(() => {
        void host.callClient(name, 'onFirstFrame', { id, ...streamSize })
      })
    },
    stopPullStream: ({ studio, pulled }, args) => {
      pulled.delete(args.int('id'))
      studio.stop(args.int('id'))
    },
    releasePuller: ({ textures }, args) => textures.release(args.int('id')),
    // The pusher methods below read no id: they act on the host's one `camera`.
    createPusher: ({ camera }) => ({ id: camera.open() }),
    startPreview: host => {
      void host.camera.show().then(() => host.callClient(name, 'onPushPreviewFirstFrame'))
    },
    startPushVideoStream: accept,
    stopPushStream: accept,
    stopPreview: ({ camera }) => camera.hide(),
    releasePusher: ({ camera }) => camera.release(),
    switchCameraFacing: ({ camera }) => camera.turn(),
    enableVideoMirror: ({ camera }) => ({ mirror: camera.mirror() }),
    // The client's kit spells it like this.
    getNetworkStatus: ({ settings }) => ({ stauts: settings.room.has('weak') ? '较差' : '良好' }),
    showBeautySetting: () => ({ support_filter: true, support_self_face: true }),
    setFilterType: ({ camera }, args) => camera.filter(args.text('path')),
    // Not read with `int`, which turns a fraction such as 0.5 into 0. A missing value is null and
    // becomes 0.
    setParamFilter: ({ camera }, args) => camera.strengthen(Number(args.value('value'))),
    setParamNortaBeauty: ({ camera }, args) => camera.beautify(args.int('type'), Number(args.value('value'))),
    getDebugInfo: ({ studio }, args) => studio.describe(args.int('id')),
  },
}
