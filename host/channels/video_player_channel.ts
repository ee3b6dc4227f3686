/*
 * Plays clips in video elements that are not put into the document and copies their frames to
 * canvases. The id from `init` ties a player to its texture. `play` starts a drawing loop that
 * lasts as long as the player stays in the shared map.
 */
import type { HostChannel } from './channel'

const name = 'kadu.ui.video.player'
/**
 * Filled by `init` and emptied by its `stop`; the drawing loop also reads it to learn when to end.
 */
const players = new Map<number, HTMLVideoElement>()

/** Plays clips into the client's canvases. */
export const videoPlayerHostChannel: HostChannel = {
  name,
  methods: {
    init: ({ textures }) => {
      const stop = (id: number) => {
        players.get(id)?.pause()
        players.delete(id)
      }
      const id = textures.newId({ stop })
      players.set(id, Object.assign(document.createElement('video'), { loop: true, playsInline: true }))
      return { id }
    },
    play: async (host, args) => {
      const id = args.int('id')
      const video = players.get(id)
      if (!video) throw new Error('播放器不存在')
      let first = true
      const draw = () => {
        // Ends the loop once this player was removed, since no new callback is asked for.
        if (players.get(id) !== video) return
        const canvas = host.textures.canvas(id)
        if (canvas) {
          // Setting a canvas size clears the canvas, even to the same number, so it is set only on
          // a change.
          if (canvas.width !== video.videoWidth) canvas.width = video.videoWidth
          if (canvas.height !== video.videoHeight) canvas.height = video.videoHeight
          canvas.getContext('2d')?.drawImage(video, 0, 0)
          if (first) void host.callClient(name, 'onFirstFrame', { id })
          first = false
        }
        // A callback serves one frame only. Asking again without a canvas lets drawing begin when
        // one arrives.
        video.requestVideoFrameCallback(draw)
      }
      video.requestVideoFrameCallback(draw)
      video.src = args.text('url')
      // A browser plays sound only after a touch.
      await video.play().catch(() => {
        video.muted = true
        return video.play()
      })
    },
    pause: (_, args) => players.get(args.int('id'))?.pause(),
    resume: async (_, args) => players.get(args.int('id'))?.play(),
    dispose: ({ textures }, args) => textures.release(args.int('id')),
  },
}
