import { accept, type HostChannel, type HostMethod } from './channel'

/** Long connection to a room. */
export const roomLinkHostChannel: HostChannel = {
  name: 'kadu.room.link.bridge',
  methods: { enterRoom: accept, leaveRoom: accept, sendMessage: accept },
}

const newStream: HostMethod = ({ textures }) => ({ id: textures.newId() })

export const streamHostChannel: HostChannel = {
  name: 'kadu/stream_plugin',
  methods: {
    createPuller: newStream,
    preCreatePuller: newStream,
    startPullStream: accept,
    stopPullStream: accept,
    releasePuller: accept,
  },
}
