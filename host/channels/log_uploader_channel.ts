import type { Host } from '../host'
import { accept, addressOf, type HostChannel } from './channel'

/** Whether a shake of the phone uploads the app's logs. */
let isArmed = false

export const logUploaderHostChannel: HostChannel = {
  name: 'norta_log_uploader',
  methods: {
    init: accept,
    registerShake: () => {
      isArmed = true
    },
    unRegisterShake: () => {
      isArmed = false
    },
  },
}

/** Tells the client how the upload goes. `fault=uploadLogs:fail` and its like do the rest. */
export async function shake(host: Host): Promise<void> {
  if (!isArmed) return
  const tell = (event: unknown) => host.callClient('norta_log_uploader_url', 'onEvent', event)
  await tell({ event: 'start' })
  await new Promise(done => setTimeout(done, 1500))
  const upload = () => ({ event: 'result', url: addressOf('host/web/log') })
  const outcome = await host.settings.faults
    .run('uploadLogs', upload, why => why)
    .catch((error: Error) => error.message)
  if (outcome) await tell(outcome)
}
