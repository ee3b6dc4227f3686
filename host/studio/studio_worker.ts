import type { Brush } from './canvas'
import { applyLook, type Look } from './look'
import type { StudioOrder, StudioReport } from './messages'
import { setFolder } from './pictures'
import { Scene } from './scene'
import { height, width } from './sets'

/** Milliseconds between two pictures at least: 30 a second move gently, and leave the machine to the client. */
const pace = 30
/** Scenes that stay ready after they were shown. */
const kept = 6

interface Stream {
  person: number
  scene: Scene | null
  shown: boolean
  pictures: number
  /** Milliseconds that the last pictures took, smoothed. */
  cost: number
}

const streams = new Map<number, Stream>()
const looks = new Map<number, Look>()
const brushes = new Map<number, Brush>()
const scenes = new Map<number, Promise<Scene>>()
let running = false
let drawnAt = 0

const report = (message: StudioReport) => self.postMessage(message)

function sceneOf(person: number): Promise<Scene> {
  const scene = scenes.get(person) ?? Scene.load(person)
  scenes.delete(person)
  scenes.set(person, scene)
  scene.catch(() => scenes.delete(person))
  for (const oldest of scenes.keys()) if (scenes.size > kept) scenes.delete(oldest)
  return scene
}

/** Draws what is on screen, and rests when that is nothing. A hidden page has no frames. */
function drawAll(now: number): void {
  running = false
  for (const [id, stream] of streams) {
    const brush = brushes.get(id)
    if (!brush || !stream.scene) continue
    running = true
    if (now - drawnAt >= pace || !stream.shown) draw(id, stream, stream.scene, brush)
  }
  if (now - drawnAt >= pace) drawnAt = now
  if (running) requestAnimationFrame(drawAll)
}

function draw(id: number, stream: Stream, scene: Scene, brush: Brush): void {
  const started = performance.now()
  scene.draw(brush, started / 1000)
  const look = looks.get(id)
  if (look) applyLook(brush, look)
  stream.cost += (performance.now() - started - stream.cost) / (stream.pictures++ ? 10 : 1)
  if (stream.shown) return
  stream.shown = true
  report({ t: 'firstFrame', id })
}

function wake(): void {
  if (running) return
  running = true
  requestAnimationFrame(drawAll)
}

async function start(id: number, person: number): Promise<void> {
  const stream: Stream = { person, scene: null, shown: false, pictures: 0, cost: 0 }
  streams.set(id, stream)
  const scene = await sceneOf(person)
  // The client may have turned to another stream meanwhile.
  if (streams.get(id) !== stream) return
  stream.scene = scene
  wake()
}

/** A phone may have taken the memory of all pictures while the app was in the background. */
function loadAgain(): void {
  scenes.clear()
  for (const stream of streams.values()) {
    sceneOf(stream.person).then(scene => (stream.scene = scene), console.error)
  }
}

function place(id: number, canvas: OffscreenCanvas | null): void {
  brushes.delete(id)
  if (!canvas) return
  canvas.width = width
  canvas.height = height
  canvas.addEventListener('contextrestored', loadAgain)
  const brush = canvas.getContext('2d', { alpha: false })
  if (brush) brushes.set(id, brush)
  wake()
}

function describe(id: number): string {
  const stream = streams.get(id)
  if (!stream) return '未拉流'
  return [
    `画面 ${width}×${height}`,
    `已绘制 ${stream.pictures} 帧`,
    `每帧 ${stream.cost.toFixed(1)} ms`,
  ].join('\n')
}

self.onmessage = ({ data: order }: MessageEvent<StudioOrder>) => {
  if (order.t === 'open') setFolder(order.folder)
  else if (order.t === 'warm') sceneOf(order.person).catch(console.error)
  else if (order.t === 'start') start(order.id, order.person).catch(console.error)
  else if (order.t === 'stop') streams.delete(order.id)
  else if (order.t === 'canvas') place(order.id, order.canvas)
  else if (order.t === 'look') looks.set(order.id, order.look)
  else if (order.t === 'ask') report({ t: 'told', id: order.id, text: describe(order.id) })
  else {
    for (const { person, scene } of streams.values()) {
      if (person === order.person) scene?.gesture(order.gesture)
    }
  }
}
