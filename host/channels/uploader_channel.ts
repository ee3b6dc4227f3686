/*
 * Reads the file at the client's path, posts it to the host and answers with an address made from
 * the reply's text.
 */
import { accept, addressOf, type HostChannel } from './channel'

export const uploaderHostChannel: HostChannel = {
  name: 'norta_uploader',
  methods: {
    init: accept,
    /** '' when the upload failed. */
    upload: async ({ files }, args) => {
      const file = await files.read(args.text('filePath'))
      const answer = await fetch('./host/upload', { method: 'POST', body: file })
      return answer.ok ? addressOf(await answer.text()) : ''
    },
  },
}
