import { Unzlib } from 'fflate'
import { counter } from '../limits'
import { joined, unpackInSteps } from '../storage/unpacking'
import { pictureSize } from './picture_size'
import type { SvgaSprite } from './svga_frames'
import { checkSides, checkStrokes } from './svga_limits'

/** The first nine numbers of a part; no part has more. */
type Numbers = [number, number, number, number, number, number, number, number, number]

export interface SvgaShape {
  /** "keep" stands for all shapes of the frame before. */
  kind: 'path' | 'rect' | 'ellipse' | 'keep'
  outline: string
  /** x, y, width, height and corner of a rectangle; centre and radii of an ellipse. */
  place: Numbers
  /** Its first six are those of a canvas's transform. */
  matrix: Numbers
  /** Colours; empty where there is none. */
  fill: string
  stroke: string
  /** Of the stroke. */
  width: number
  cap: CanvasLineCap
  join: CanvasLineJoin
  miter: number
  dash: [on: number, off: number, offset: number]
}

export interface SvgaFrame {
  alpha: number
  width: number
  height: number
  matrix: Numbers
  /** An outline that cuts the picture; may be empty. */
  clip: string
  shapes: SvgaShape[]
}

/** As it lies in the file. */
export interface PackedPicture {
  file: Blob
  pixels: number
}

export interface SvgaFile<Picture = PackedPicture> {
  width: number
  height: number
  fps: number
  frames: number
  /** What a canvas draws for its largest moment. */
  strokes: number
  sprites: SvgaSprite[]
  /** By their keys. The file chooses these, so that no plain object will do. */
  pictures: Map<string, Picture>
}

/** A movie with those of its pictures that are open; null for a broken one. */
export type SvgaMovie = SvgaFile<ImageBitmap | null>

const NOTHING: Uint8Array = new Uint8Array()
const IDENTITY: Numbers = [1, 0, 0, 1, 0, 0, 0, 0, 0]
const KINDS = ['path', 'rect', 'ellipse', 'keep'] as const
const CAPS = ['butt', 'round', 'square'] as const
const JOINS = ['miter', 'round', 'bevel'] as const

/** Reads an SVGA 2 file. Fails when it is broken, or larger than any gift. */
export function readSvga(file: Uint8Array): SvgaFile {
  const movie: SvgaFile = {
    ...{ width: 0, height: 0, fps: 0, frames: 0, strokes: 0 },
    sprites: [],
    pictures: new Map(),
  }
  const count = counter('parts')
  readFields(unpack(file), {
    2: part => {
      const [width, height, fps, frames] = numbers(part)
      count(frames)
      Object.assign(movie, { width, height, fps, frames })
    },
    3: part => {
      const picture = { key: '', bytes: NOTHING }
      readFields(part, { 1: key => (picture.key = text(key)), 2: bytes => (picture.bytes = bytes) })
      const size = pictureSize(picture.bytes)
      // It may be a sound, for one.
      if (size) {
        const file = new Blob([picture.bytes as BlobPart])
        movie.pictures.set(picture.key, { file, pixels: size[0] * size[1] })
      }
    },
    4: part => movie.sprites.push(readSprite(part, count)),
  })
  if (!(movie.fps > 0 && movie.frames > 0 && movie.width > 0 && movie.height > 0))
    throw new Error('It has no frames')
  checkSides(movie)
  movie.strokes = checkStrokes(movie)
  return movie
}

function unpack(file: Uint8Array): Uint8Array {
  const parts: Uint8Array[] = []
  const count = counter('bytes')
  const unzlib = new Unzlib(part => {
    count(part.length)
    parts.push(part)
  })
  unpackInSteps(unzlib, file)
  return joined(parts)
}

function readSprite(part: Uint8Array, count: () => void): SvgaSprite {
  let key = ''
  let moment = 0
  const layouts: number[] = []
  const outlines: SvgaSprite['outlines'] = new Map()
  let before: SvgaShape[] = []
  count()
  readFields(part, {
    1: bytes => (key = text(bytes)),
    2: bytes => {
      count()
      const { alpha, width, height, matrix, clip, shapes } = readFrame(bytes, count)
      before = shapes[0]?.kind === 'keep' ? before : shapes
      if (clip || before.length > 0) outlines.set(moment, { clip, shapes: before })
      moment++
      layouts.push(alpha, width, height, ...matrix.slice(0, 6))
    },
  })
  return { key, layouts: new Float32Array(layouts), outlines }
}

function readFrame(part: Uint8Array, count: () => void): SvgaFrame {
  const [alpha] = numbers(part)
  const frame: SvgaFrame = { alpha, width: 0, height: 0, matrix: IDENTITY, clip: '', shapes: [] }
  readFields(part, {
    2: layout => ([, , frame.width, frame.height] = numbers(layout)),
    3: matrix => (frame.matrix = numbers(matrix)),
    4: clip => (frame.clip = text(clip)),
    5: shape => {
      count()
      frame.shapes.push(readShape(shape))
    },
  })
  checkSides(frame)
  return frame
}

function readShape(part: Uint8Array): SvgaShape {
  const kind = KINDS[numbers(part)[0]] ?? 'path'
  const shape: SvgaShape = { kind, outline: '', place: numbers(), matrix: IDENTITY, ...readStyles() }
  const readPlace = (place: Uint8Array) => (shape.place = numbers(place))
  readFields(part, {
    2: path => readFields(path, { 1: outline => (shape.outline = text(outline)) }),
    3: readPlace,
    4: readPlace,
    10: styles => Object.assign(shape, readStyles(styles)),
    11: matrix => (shape.matrix = numbers(matrix)),
  })
  return shape
}

function readStyles(part?: Uint8Array) {
  const [, , width, cap, join, miter, ...dash] = numbers(part)
  const styles = { width, cap: CAPS[cap] ?? 'butt', join: JOINS[join] ?? 'miter', miter, dash }
  const colours = { fill: '', stroke: '' }
  readFields(part, {
    1: colour => (colours.fill = readColour(colour)),
    2: colour => (colours.stroke = readColour(colour)),
  })
  return { ...styles, ...colours }
}

function readColour(part: Uint8Array): string {
  const [red, green, blue, alpha] = numbers(part)
  return `rgb(${[red, green, blue].map(light => Math.round(light * 255))}, ${alpha})`
}

const decoder = new TextDecoder()
const text = (bytes: Uint8Array) => decoder.decode(bytes)

/** The numbers of a part, by their fields. Zeros are not written. */
function numbers(part = NOTHING): Numbers {
  const found: Numbers = [0, 0, 0, 0, 0, 0, 0, 0, 0]
  eachField(part, (field, value) => {
    if (typeof value === 'number' && field <= found.length) found[field - 1] = value
  })
  return found
}

/** Gives on those fields of a part that are texts, pictures or parts. */
function readFields(part = NOTHING, takers: Record<number, (bytes: Uint8Array) => unknown>): void {
  eachField(part, (field, value) => typeof value !== 'number' && takers[field]?.(value))
}

/** Reads a protocol buffer: what has a length comes as bytes, all else as a number. */
function eachField(bytes: Uint8Array, take: (field: number, value: number | Uint8Array) => void): void {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.length)
  let at = 0
  const readWhole = () => {
    let value = 0
    for (let unit = 1; ; unit *= 128) {
      const byte = view.getUint8(at++)
      value += (byte & 127) * unit
      if (byte < 128) return value
    }
  }
  while (at < bytes.length) {
    const tag = readWhole()
    const [field, form] = [Math.floor(tag / 8), tag % 8]
    if (form === 0) take(field, readWhole())
    else if (form === 2) {
      const length = readWhole()
      if (at + length > bytes.length) throw new Error('It is cut off')
      take(field, bytes.subarray(at, at + length))
      at += length
    } else if (form === 5) {
      take(field, view.getFloat32(at, true))
      at += 4
    } else throw new Error('It is no movie')
  }
}
