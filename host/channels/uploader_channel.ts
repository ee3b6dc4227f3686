import { addressOf } from './base_channel'
import { accept, type HostChannel } from './channel'

export const uploaderHostChannel: HostChannel = {
  name: 'norta_uploader',
  methods: {
    init: accept,
    /** `filePath` is the address under which the client's page holds the file. '' when the upload failed. */
    upload: async (_, args) => {
      const file = await (await fetch(args.text('filePath'))).blob()
      const answer = await fetch('./host/upload', { method: 'POST', body: file })
      return answer.ok ? addressOf(await answer.text()) : ''
    },
  },
}
