/*
 * Plays films on canvases that the page hands over, driven by its orders. A film is drawn once its
 * pictures are loaded and a canvas has come under the same id, in whichever order that happens;
 * either event wakes the one drawing loop, which serves all films and stops when none can be
 * drawn. Reports go back when a film starts, shows its first picture, ends or fails to load.
 */
import { type Brush, drawn } from './canvas'
import type { FilmOrder, FilmReport } from './film_messages'
import { type Film, filmSize } from './films/film'
import { films } from './films/films'
import { loadPicture, setFolder } from './pictures'

/** Milliseconds between two pictures at least. */
const pace = 30

interface Showing {
  film: Film
  /** When its first picture was drawn. */
  startedAt: number
  pictures: ImageBitmap[]
}

const showings = new Map<number, Showing>()
const brushes = new Map<number, Brush>()
/** Films that were asked for and not stopped. */
const wanted = new Set<number>()
let running = false
let drawnAt = 0

const report = (message: FilmReport) => self.postMessage(message)

/** Round, whatever was uploaded; somebody without a portrait gets the usual head. */
async function openFace(address: string): Promise<ImageBitmap> {
  const answer = address ? await fetch(address).catch(() => null) : null
  const picture = answer?.ok
    ? await createImageBitmap(await answer.blob())
    : await loadPicture('../assets/images/lvlive_default_head.png')
  // The largest square from the middle is used: of a picture 300 by 200, the 200 in the middle,
  // starting at x 50.
  const side = Math.min(picture.width, picture.height)
  return drawn(128, 128, brush => {
    brush.arc(64, 64, 64, 0, Math.PI * 2)
    brush.clip()
    brush.drawImage(
      picture,
      (picture.width - side) / 2,
      (picture.height - side) / 2,
      side,
      side,
      0,
      0,
      128,
      128,
    )
  })
}

async function play({ id, film: name, faces }: FilmOrder & { t: 'play' }): Promise<void> {
  wanted.add(id)
  // Only the table's own names count, so a name such as "toString" does not find something
  // inherited.
  const make = Object.hasOwn(films, name) ? films[name] : undefined
  if (!make) throw new Error(`没有动画"${name}"`)
  const pictures: ImageBitmap[] = []
  const picture = async (file: string) => {
    const opened = await loadPicture(`${file}.webp`)
    pictures.push(opened)
    return opened
  }
  const [sender, receiver] = await Promise.all([openFace(faces[0]), openFace(faces[1])])
  const film = await make({ picture, sender, receiver })
  // A stop may arrive while the pictures load. Without this check the film would start after it
  // had been stopped.
  if (!wanted.has(id)) return close(pictures)
  showings.set(id, { film, startedAt: 0, pictures: [...pictures, sender, receiver] })
  report({ t: 'started', id })
  wake()
}

function stop(id: number): void {
  wanted.delete(id)
  close(showings.get(id)?.pictures ?? [])
  showings.delete(id)
  const canvas = brushes.get(id)?.canvas
  // Setting the width empties a canvas even if the value stays the same, so the last picture does
  // not linger.
  if (canvas) canvas.width = filmSize.width
}

function close(pictures: ImageBitmap[]): void {
  for (const picture of pictures) picture.close()
}

/** Draws what is on screen, and rests when that is nothing. */
function drawAll(now: number): void {
  running = false
  // With 60 frames a second, 16.7 ms is too soon and 33.3 ms is due, so every second frame is
  // drawn. The loop itself still runs on each frame.
  const isDue = now - drawnAt >= pace
  if (isDue) drawnAt = now
  for (const [id, showing] of showings) {
    const brush = brushes.get(id)
    if (!brush) continue
    running = true
    if (isDue) draw(id, showing, brush, now)
  }
  if (running) requestAnimationFrame(drawAll)
}

function draw(id: number, showing: Showing, brush: Brush, now: number): void {
  // Time counts from the first drawing, not from loading, so a film that waits for its canvas
  // misses nothing of its beginning.
  const isFirst = !showing.startedAt
  if (isFirst) showing.startedAt = now
  const time = (now - showing.startedAt) / 1000
  if (time >= showing.film.length) {
    stop(id)
    report({ t: 'ended', id })
    return
  }
  brush.clearRect(-filmSize.width / 2, 0, filmSize.width, filmSize.height)
  showing.film.draw(brush, time)
  if (isFirst) report({ t: 'firstFrame', id })
}

function wake(): void {
  // A second request while the loop runs would start another loop beside it.
  if (running) return
  running = true
  requestAnimationFrame(drawAll)
}

function place(id: number, canvas: OffscreenCanvas | null): void {
  brushes.delete(id)
  if (!canvas) return
  // Sizing a canvas resets its drawing state, so it must come before the shift that puts x 0 in
  // the middle.
  Object.assign(canvas, filmSize)
  const brush = canvas.getContext('2d')
  if (!brush) return
  brush.translate(filmSize.width / 2, 0)
  brushes.set(id, brush)
  wake()
}

self.onmessage = ({ data: order }: MessageEvent<FilmOrder>) => {
  if (order.t === 'open') setFolder(order.folder)
  else if (order.t === 'canvas') place(order.id, order.canvas)
  else if (order.t === 'stop') stop(order.id)
  else play(order).catch(error => report({ t: 'failed', id: order.id, reason: String(error) }))
}
