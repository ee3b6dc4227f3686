/*
 * Plays the animations of gifts on pictures that the client shows by number. A client first gets a
 * number from init or create, then plays an address on it, and the host calls back on the same
 * channel when the animation ends. The two channels differ in their numbers and in what stop does.
 */
import type { HostChannel } from './channel'

const gift3d = 'gift.3d.player'
const spine = 'spine.texture'

/** A player's number is not that of its picture. */
const playerOf = (picture: number) => picture + 1000
/**
 * Undoes playerOf. If init makes picture 7, it answers id 7 and index 1007; play and stop take
 * 1007 and come back to 7.
 */
const pictureOf = (player: number) => player - 1000

export const gift3dHostChannel: HostChannel = {
  name: gift3d,
  methods: {
    init: ({ textures, projector }) => {
      const id = textures.newId(projector)
      return { id, index: playerOf(id) }
    },
    play: (host, args) => {
      const id = args.int('id')
      // Events carry the player's number as the client sent it, not the picture's. Nobody waits
      // for the client's reply.
      const tell = (event: string) => () => void host.callClient(gift3d, event, { id })
      return host.projector.play(pictureOf(id), {
        address: args.text('url'),
        onFirstFrame: tell('onFirstFrame'),
        onEnd: tell('onPlayEndFrame'),
      })
    },
    // Gives up the picture itself, where stop of the other channel keeps it for another play until
    // release.
    stop: ({ textures }, args) => textures.release(pictureOf(args.int('id'))),
  },
}

export const spineHostChannel: HostChannel = {
  name: spine,
  methods: {
    create: ({ textures, projector }) => ({ id: textures.newId(projector) }),
    play: (host, args) => {
      const id = args.int('id')
      const address = args.text('url')
      return host.projector.play(id, {
        address,
        sender: args.text('sender_avatar'),
        receiver: args.text('receive_avatar'),
        // The address is the one this play was given, so the client can tell which animation has
        // ended.
        onEnd: () => void host.callClient(spine, 'onPlayEnd', { id, path: address }),
      })
    },
    stop: ({ projector }, args) => projector.stop(args.int('id')),
    release: ({ textures }, args) => textures.release(args.int('id')),
  },
}
