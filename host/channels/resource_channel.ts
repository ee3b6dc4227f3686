/*
 * Loads files over the network as base64 and hands named files to the host's resources, answering
 * with their paths.
 */
import type { HostChannel } from './channel'

function base64Of(file: Blob): Promise<string> {
  const reader = new FileReader()
  reader.readAsDataURL(file)
  return new Promise(done => {
    // The reader gives "data:image/png;base64,iVBO…"; only the part after the comma is wanted.
    reader.onload = () => done(String(reader.result).split(',')[1] ?? '')
  })
}

export const resourceHostChannel: HostChannel = {
  name: 'lvlive.resources',
  methods: {
    /** Reads a file for which its server lets no web page ask. */
    load: async (_, args) => {
      const answer = await fetch(args.text('url'))
      // fetch does not reject on a status such as 404, so without this the error page would be
      // passed on as the file.
      if (!answer.ok) throw new Error(`文件不存在：${args.text('url')}`)
      return { data: await base64Of(await answer.blob()) }
    },
    fileFor: ({ resources }, args) => ({ path: resources.pathOf(args.text('name')) }),
    write: ({ resources }, args) => ({ path: resources.write(args.text('name'), args.text('data')) }),
  },
}
