import { MethodChannel } from './method_channel'

const channel = new MethodChannel('vibrate')

/** One light tap, on a device that can vibrate. Nobody waits for it, and its failure is nobody's concern. */
export function vibrateLight(): void {
  channel
    .invoke('canVibrate')
    .then(can => can === true && channel.invoke('light'))
    .catch(() => {})
}
