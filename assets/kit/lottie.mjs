// The few pieces of a Lottie file that the animations here need.
const still = value => ({ a: 0, k: value })

/** Points are [frame, value]; between them the value eases in and out unless a point names its own curve as third member. */
export const moving = (...points) => ({
  a: 1,
  k: points.map(([t, value, curve = [0.42, 0, 0.58, 1]]) => {
    const s = [value].flat()
    const [ox, oy, ix, iy] = curve
    return {
      t,
      s,
      o: { x: s.map(() => ox), y: s.map(() => oy) },
      i: { x: s.map(() => ix), y: s.map(() => iy) },
    }
  }),
})

const animated = value => (value?.a === undefined ? still(value) : value)

export const transform = ({
  place = [0, 0],
  scale = [100, 100],
  turn = 0,
  opacity = 100,
  anchor = [0, 0],
} = {}) => ({
  p: animated(place),
  s: animated(scale),
  r: animated(turn),
  o: animated(opacity),
  a: animated(anchor),
})

const rgb = hex => [1, 3, 5].map(i => +(parseInt(hex.slice(i, i + 2), 16) / 255).toFixed(4))

export const fill = color => ({ ty: 'fl', c: still([...rgb(color), 1]), o: still(100), r: 1 })
export const stroke = (color, width) => ({
  ty: 'st',
  c: still([...rgb(color), 1]),
  o: still(100),
  w: still(width),
  lc: 2,
  lj: 2,
})
export const gradient = (from, to, start, end) => ({
  ty: 'gf',
  o: still(100),
  r: 1,
  t: 1,
  g: { p: 2, k: still([0, ...rgb(from), 1, ...rgb(to)]) },
  s: still(start),
  e: still(end),
})
export const ellipse = (w, h) => ({ ty: 'el', p: still([0, 0]), s: still([w, h]) })
export const star = (outer, inner, round) => ({
  ty: 'sr',
  sy: 1,
  d: 1,
  pt: still(5),
  p: still([0, 0]),
  r: still(0),
  or: still(outer),
  os: still(round),
  ir: still(inner),
  is: still(round * 0.4),
})

export const layer = (name, frames, shapes, options) => ({
  ddd: 0,
  ty: 4,
  nm: name,
  sr: 1,
  ks: transform(options),
  ao: 0,
  shapes: [
    {
      ty: 'gr',
      it: [
        ...shapes,
        { ty: 'tr', p: still([0, 0]), a: still([0, 0]), s: still([100, 100]), r: still(0), o: still(100) },
      ],
    },
  ],
  ip: 0,
  op: frames,
  st: 0,
  bm: 0,
})

/** Layers in the order in which they are seen, the foremost first. */
export const movie = (name, w, h, fps, frames, layers) =>
  Buffer.from(
    JSON.stringify({
      v: '5.7.0',
      fr: fps,
      ip: 0,
      op: frames,
      w,
      h,
      nm: name,
      ddd: 0,
      assets: [],
      layers: layers.map((l, i) => ({ ...l, ind: i + 1 })),
    }),
  )
