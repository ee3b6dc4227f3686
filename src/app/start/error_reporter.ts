import { reportCrash } from '../../channels/base_channel'
import { nativeLogError } from '../../platform/log'

/** An error of a view, with what React was doing. */
interface ErrorDetails {
  error: unknown
  context: string
}

const told = new Set<string>()

/**
 * Reports an error that nothing handled to the host. It never fails and waits for nothing. A view that is tried again
 * and still fails is told of once.
 */
export function reportError({ error, details }: { error?: unknown; details?: ErrorDetails }): void {
  if (details) {
    const exception = String(details.error)
    const stack = stackOf(details.error)
    const line = `${exception.split('\n')[0]} ${stack}`
    if (told.has(line)) return
    told.add(line)
    nativeLogError(`lorvan ==❌Error❌: ${line}`)
    reportCrash({ exception, context: details.context, silent: false, stack })
  } else if (error) {
    reportCrash({ exception: '', context: String(error), silent: true, stack: stackOf(error) })
  }
}

function stackOf(error: unknown): string {
  return (error instanceof Error && error.stack) || ''
}
