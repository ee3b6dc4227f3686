import { baseChannel } from '../../channels/base_channel'
import { nativeLogError } from '../../platform/log'

/** An error of a view, with what React was doing. */
export interface ErrorDetails {
  error: unknown
  context: string
}

/** Reports an error that nothing handled to the host. It never fails and waits for nothing. */
export function reportError({ error, details }: { error?: unknown; details?: ErrorDetails }): void {
  if (details) {
    const exception = String(details.error)
    const stack = stackOf(details.error)
    nativeLogError(`lorvan ==❌Error❌: ${exception.split('\n')[0]} ${stack}`)
    sendCrashRecord({ exception, context: details.context, silent: false, stack })
  } else if (error) {
    sendCrashRecord({ exception: '', context: String(error), silent: true, stack: stackOf(error) })
  }
}

function sendCrashRecord(crash: {
  exception: string
  context: string
  silent: boolean
  stack: string
}): void {
  // Uncaught, a failure of this call would be the next error to report.
  baseChannel.invoke('onCrash', crash).catch(() => {})
}

function stackOf(error: unknown): string {
  return (error instanceof Error && error.stack) || ''
}
