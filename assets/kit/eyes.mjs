// Finds the eyes of a drawn person, so that a moving picture can let them blink.
import sharp from 'sharp'

/**
 * Gives { lid, left, right }: the colour of the skin between the eyes and, for each eye, the box of its
 * half round [x, y, width, height] as parts of the picture's side. Null where something covers the eyes.
 */
export async function findEyes(file) {
  const { data, info } = await sharp(file)
    .resize(460)
    .ensureAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true })
  const side = info.width
  const unit = side / 32
  const eyes = whiteSpots(data, side).filter(
    ([x, y, w, h]) =>
      w > unit * 1.3 && w < unit * 4.2 && h > unit * 0.6 && h < w * 0.8 && hasPupil(data, side, [x, y, w, h]),
  )
  for (const left of eyes) {
    for (const right of eyes) {
      const apart = right[0] - left[0]
      const level = Math.abs(left[1] + left[3] - right[1] - right[3]) < unit * 0.4
      const alike = Math.min(left[2], right[2]) > Math.max(left[2], right[2]) * 0.7
      if (!level || !alike || apart < left[2] * 1.2 || apart > left[2] * 3) continue
      const between =
        Math.round(left[1] + left[3] / 2) * side + Math.round((left[0] + left[2] + right[0]) / 2)
      const lid = `#${data.subarray(between * 4, between * 4 + 3).toString('hex')}`
      const part = box => box.map(value => +(value / side).toFixed(4))
      return { lid, left: part(left), right: part(right) }
    }
  }
  return null
}

/** Boxes of the connected white areas; two pixels may lie between their points. */
function whiteSpots(data, side) {
  const white = new Uint8Array(side * side)
  for (let i = 0; i < white.length; i++) {
    white[i] = data[i * 4 + 3] > 250 && Math.min(data[i * 4], data[i * 4 + 1], data[i * 4 + 2]) > 216 ? 1 : 0
  }
  const boxes = []
  for (let start = 0; start < white.length; start++) {
    if (!white[start]) continue
    const waiting = [start]
    white[start] = 0
    let [x0, y0, x1, y1] = [side, side, 0, 0]
    while (waiting.length > 0) {
      const at = waiting.pop()
      const [x, y] = [at % side, Math.floor(at / side)]
      ;[x0, y0, x1, y1] = [Math.min(x0, x), Math.min(y0, y), Math.max(x1, x), Math.max(y1, y)]
      for (let dy = -2; dy <= 2; dy++) {
        for (let dx = -2; dx <= 2; dx++) {
          const next = at + dy * side + dx
          if (white[next] && x + dx >= 0 && x + dx < side) {
            white[next] = 0
            waiting.push(next)
          }
        }
      }
    }
    boxes.push([x0, y0, x1 - x0 + 1, y1 - y0 + 1])
  }
  return boxes
}

function hasPupil(data, side, [x, y, w, h]) {
  let dark = 0
  for (let row = y; row < y + h; row++) {
    for (let column = x; column < x + w; column++) {
      const at = (row * side + column) * 4
      if (Math.max(data[at], data[at + 1], data[at + 2]) < 125) dark++
    }
  }
  return dark > w * h * 0.05
}
