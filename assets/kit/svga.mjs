// Writes SVGA 2.0 files: a protobuf record, packed by zlib, of pictures that move by matrix and opacity.
import { deflateSync } from 'node:zlib'

const varint = value => {
  const bytes = []
  let rest = value >>> 0
  while (rest > 127) {
    bytes.push((rest & 127) | 128)
    rest >>>= 7
  }
  return Buffer.from([...bytes, rest])
}
export const int = (field, value) => Buffer.concat([varint(field << 3), varint(value)])
export const bytes = (field, value) => {
  const data = Buffer.from(value)
  return Buffer.concat([varint((field << 3) | 2), varint(data.length), data])
}
export const record = (field, ...parts) => bytes(field, Buffer.concat(parts))
export const float = (field, value) => {
  if (value === 0) return Buffer.alloc(0)
  const data = Buffer.alloc(4)
  data.writeFloatLE(value)
  return Buffer.concat([varint((field << 3) | 5), data])
}

/**
 * `layers` are { picture: PNG bytes, width, height, frames, key?, clip? } in the order in which they are painted; a
 * frame is { alpha, x, y, scaleX, scaleY, turn }, with x and y the place of the picture's centre and `turn` in degrees.
 * `clip` is a path that cuts the picture, or what a player puts in its place.
 */
export function writeSvga({ width, height, fps, layers }) {
  const count = layers[0].frames.length
  // Layers of one picture share it. A player can put another picture in the place of a named one.
  const keys = new Map()
  for (const { picture, key } of layers) if (!keys.has(picture)) keys.set(picture, key ?? `p${keys.size}`)
  const movie = Buffer.concat([
    bytes(1, '2.0'),
    record(2, float(1, width), float(2, height), int(3, fps), int(4, count)),
    ...[...keys].map(([picture, key]) => record(3, bytes(1, key), bytes(2, picture))),
    ...layers.map(layer =>
      record(
        4,
        bytes(1, keys.get(layer.picture)),
        ...layer.frames.map(frame => record(2, ...frameParts(layer, frame))),
      ),
    ),
  ])
  return deflateSync(movie, { level: 9 })
}

function frameParts(
  { width, height, clip },
  { alpha = 1, x, y, scale = 1, scaleX = scale, scaleY = scale, turn = 0 },
) {
  if (alpha <= 0.002) return []
  const angle = (turn * Math.PI) / 180
  const [a, b] = [Math.cos(angle) * scaleX, Math.sin(angle) * scaleX]
  const [c, d] = [-Math.sin(angle) * scaleY, Math.cos(angle) * scaleY]
  const tx = x - (a * width + c * height) / 2
  const ty = y - (b * width + d * height) / 2
  return [
    float(1, alpha),
    record(2, float(3, width), float(4, height)),
    record(3, ...[a, b, c, d, tx, ty].map((value, i) => float(i + 1, +value.toFixed(4)))),
    ...(clip ? [bytes(4, clip)] : []),
  ]
}

/** A circle that fills a square, for `clip`. */
export function roundClip(size) {
  const r = size / 2
  const k = r * 0.5523
  const at = (...numbers) => numbers.map(number => (r + number).toFixed(2)).join(' ')
  return `M${at(0, -r)}C${at(k, -r, r, -k, r, 0)}C${at(r, k, k, r, 0, r)}C${at(-k, r, -r, k, -r, 0)}C${at(-r, -k, -k, -r, 0, -r)}Z`
}

/** A value that passes through [time, value] points, eased between them. */
export function through(points, t) {
  if (t <= points[0][0]) return points[0][1]
  for (let i = 1; i < points.length; i++) {
    const [[t0, v0], [t1, v1]] = [points[i - 1], points[i]]
    if (t <= t1) {
      const k = (t - t0) / (t1 - t0)
      return v0 + (v1 - v0) * (0.5 - Math.cos(k * Math.PI) / 2)
    }
  }
  return points.at(-1)[1]
}
