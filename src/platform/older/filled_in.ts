/**
 * What the oldest served web views lack and the app uses. `client.html` loads this before all else, and only where the
 * youngest of it, `toSpliced`, is missing. What stands here may be used anywhere; see tsconfig.json.
 */
import 'core-js/modules/es.array.at.js'
import 'core-js/modules/es.array.find-last.js'
import 'core-js/modules/es.array.find-last-index.js'
import 'core-js/modules/es.array.to-reversed.js'
import 'core-js/modules/es.array.to-sorted.js'
import 'core-js/modules/es.array.to-spliced.js'
import 'core-js/modules/es.array.with.js'
import 'core-js/modules/es.object.has-own.js'
import 'core-js/modules/es.string.at-alternative.js'
import 'core-js/modules/es.typed-array.at.js'
import 'core-js/modules/es.typed-array.find-last.js'
import 'core-js/modules/es.typed-array.find-last-index.js'
import 'core-js/modules/es.typed-array.to-reversed.js'
import 'core-js/modules/es.typed-array.to-sorted.js'
import 'core-js/modules/es.typed-array.with.js'
import 'core-js/modules/web.structured-clone.js'
import workerStart from './filled_in_worker.ts?worker&url'

type Outline = Pick<CanvasPath, 'arcTo' | 'closePath' | 'lineTo' | 'moveTo' | 'rect'>

/** With one radius for all corners. */
function roundRect(this: Outline, x: number, y: number, width: number, height: number, radius = 0): void {
  const corner = Math.min(radius, width / 2, height / 2)
  this.moveTo(x + corner, y)
  this.arcTo(x + width, y, x + width, y + height, corner)
  this.arcTo(x + width, y + height, x, y + height, corner)
  this.arcTo(x, y + height, x, y, corner)
  this.arcTo(x, y, x + width, y, corner)
  this.closePath()
}

for (const name of ['Path2D', 'CanvasRenderingContext2D', 'OffscreenCanvasRenderingContext2D']) {
  const { prototype } = (self as unknown as Record<string, { prototype: object } | undefined>)[name] ?? {}
  if (prototype && !('roundRect' in prototype))
    Object.defineProperty(prototype, 'roundRect', { value: roundRect, configurable: true, writable: true })
}

/** Workers begin with this file, too. One from a text would need a wider policy, also on new phones. */
function fillInWorkers(): void {
  const Native = Worker
  window.Worker = new Proxy(Native, {
    construct: (_, [address, options]: [string | URL, WorkerOptions?]) =>
      new Native(workerStart, { ...options, name: new URL(address, location.href).href }),
  })
}

/** Takes no finger, and no focus. */
function fillInInert(): void {
  const style = document.createElement('style')
  style.textContent = '[inert], [inert] * { pointer-events: none !important }'
  document.head.append(style)
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    configurable: true,
    get(this: HTMLElement) {
      return this.hasAttribute('inert')
    },
    set(this: HTMLElement, value: boolean) {
      this.toggleAttribute('inert', value)
    },
  })
  const release = () => {
    const { activeElement } = document
    if (activeElement instanceof HTMLElement && activeElement.closest('[inert]')) activeElement.blur()
  }
  document.addEventListener('focusin', release)
  new MutationObserver(release).observe(document, { subtree: true, attributeFilter: ['inert'] })
}

if ('document' in self) {
  fillInWorkers()
  if (!('inert' in HTMLElement.prototype)) fillInInert()
}
