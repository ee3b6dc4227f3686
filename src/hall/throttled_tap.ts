const SAME_TAP = 500
let lastKey: unknown
let lastRun = 0

/** Runs the action unless the same key ran one a moment ago: a double tap opens a room once. */
export function runThrottledTap(key: unknown, action: () => void): void {
  const now = Date.now()
  if (key === lastKey && now - lastRun <= SAME_TAP) return
  lastKey = key
  lastRun = now
  action()
}
