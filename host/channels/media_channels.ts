import { choose, describe, shoot } from '../phone/camera_roll'
import { openFilm, photograph } from '../phone/film'
import type { HostChannel } from './channel'

/** The phone's gallery and camera. */
export const mediaHostChannel: HostChannel = {
  name: 'lvlive.media',
  methods: {
    /** null when the person chose nothing. */
    pick: async ({ settings, screens, files, world }, args) => {
      if (!settings.permissions) throw new Error('没有访问权限')
      const kind = args.text('kind') === 'video' ? 'video' : 'image'
      const ask = args.text('source') === 'camera' ? shoot : choose
      const path = await ask(screens, files, world.site, kind)
      return path && describe(files, path, kind, args.int('pixels'))
    },
    /** Keeps a picture that the client has made. */
    save: async ({ files }, args) => {
      const extension = args.text('extension')
      const answer = await fetch(
        `data:image/${extension === 'jpg' ? 'jpeg' : extension};base64,${args.text('data')}`,
      )
      return { path: files.keep(await answer.blob(), extension) }
    },
  },
}

/** Prepares films of this phone for their upload. */
export const videoHostChannel: HostChannel = {
  name: 'kadu.video.bridge',
  methods: {
    getVideoInfo: async ({ files }, args) => {
      const {
        videoWidth: width,
        videoHeight: height,
        duration,
      } = await openFilm(files.addressOf(args.text('path')))
      return { duration: Math.round(duration * 1000), angle: 0, width, height }
    },
    /** A picture for its cover. */
    getVideoAlbum: async ({ files }, args) => {
      const film = await openFilm(files.addressOf(args.text('path')))
      return { albumPath: files.keep(await photograph(film, film.videoWidth, film.videoHeight), 'jpg') }
    },
    /** A native host makes it smaller, which takes a while. */
    dealVideo: async ({ files }, args) => {
      const film = await files.read(args.text('path'))
      await new Promise(done => setTimeout(done, 900))
      return { outputVideoPath: files.keep(film, 'mp4') }
    },
  },
}
