type Reporter = (error: unknown) => void

let report: Reporter = error => console.error(error)

/** Says where errors go that nothing caught: timers, event listeners and promises. */
export function guardUncaughtErrors(reporter: Reporter): void {
  report = reporter
  window.addEventListener('error', event => event.error && reporter(event.error))
  window.addEventListener('unhandledrejection', event => reporter(event.reason))
}

/** For work that nobody waits for: `work().catch(reportUncaught)`. */
export function reportUncaught(error: unknown): void {
  report(error)
}

/** Runs a listener so that its failure reaches the reporter and not the listeners after it. */
export function runGuarded(action: () => void): void {
  try {
    action()
  } catch (error) {
    report(error)
  }
}
