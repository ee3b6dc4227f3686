// Gives a worker what older web views lack, and then starts it: its address stands behind "#".
import './filled_in'

const early: MessageEvent[] = []
self.onmessage = event => early.push(event)

import(/* @vite-ignore */ location.hash.slice(1)).then(() => {
  for (const event of early) self.onmessage?.(event)
})
