// Gives a worker what older web views lack, and then starts it: its name is its address.
import './filled_in'

const early: MessageEvent[] = []
self.onmessage = event => early.push(event)

import(/* @vite-ignore */ self.name).then(() => {
  for (const event of early) self.onmessage?.(event)
})
