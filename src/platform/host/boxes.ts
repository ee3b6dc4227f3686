/** In CSS pixels, from the upper left corner of the page. */
export interface Box {
  left: number
  top: number
  width: number
  height: number
}

export function boxOf(element: Element): Box {
  const { left, top, width, height } = element.getBoundingClientRect()
  return { left, top, width, height }
}

/** The radii of round corners: upper left, upper right, lower right, lower left. */
type Corners = readonly [number, number, number, number]

export interface Hole {
  box: Box
  corners: Corners
}

/** What two boxes share; it may have no width or height. */
export function overlap(one: Box, other: Box): Box {
  const [left, top] = [Math.max(one.left, other.left), Math.max(one.top, other.top)]
  const right = Math.min(one.left + one.width, other.left + other.width)
  const bottom = Math.min(one.top + one.height, other.top + other.height)
  return { left, top, width: Math.max(0, right - left), height: Math.max(0, bottom - top) }
}

/** The place in the middle of a box of a picture that is shown whole. `aspect`: its height divided by its width. */
export function fitted(box: Box, aspect: number): Box {
  const width = Math.min(box.width, box.height / aspect)
  const height = width * aspect
  const [left, top] = [box.left + (box.width - width) / 2, box.top + (box.height - height) / 2]
  return { left, top, width, height }
}

/** What is left of a box's round corners in a part of it. */
export function cornersOf(part: Box, whole: Box, radius: number): Corners {
  const left = part.left === whole.left
  const right = part.left + part.width === whole.left + whole.width
  const top = part.top === whole.top
  const bottom = part.top + part.height === whole.top + whole.height
  const corner = (kept: boolean) => (kept ? Math.min(radius, part.width / 2, part.height / 2) : 0)
  return [corner(top && left), corner(top && right), corner(bottom && right), corner(bottom && left)]
}

/** A `clip-path` that leaves out the holes, for an element with this upper left corner. Empty without holes. */
export function pathAround(holes: Hole[], corner: Pick<Box, 'left' | 'top'>): string {
  const outer: Hole[] = []
  for (const hole of holes.toSorted((a, b) => sizeOf(b.box) - sizeOf(a.box))) {
    // A hole within another one would be filled again.
    if (outer.every(({ box }) => sizeOf(overlap(box, hole.box)) < sizeOf(hole.box))) outer.push(hole)
  }
  const paths = outer.map(hole => pathOf(hole, corner))
  return paths.length > 0 ? `path(evenodd, "M-9999-9999H9999V9999H-9999Z${paths.join('')}")` : ''
}

const sizeOf = ({ width, height }: Box) => width * height

function pathOf({ box, corners }: Hole, corner: Pick<Box, 'left' | 'top'>): string {
  const [left, top] = [box.left - corner.left, box.top - corner.top]
  const [right, bottom] = [left + box.width, top + box.height]
  const [a, b, c, d] = corners
  const arc = (radius: number, x: number, y: number) =>
    `a${radius} ${radius} 0 0 1 ${x * radius} ${y * radius}`
  return `M${left + a} ${top}H${right - b}${arc(b, 1, 1)}V${bottom - c}${arc(c, -1, 1)}H${left + d}${arc(d, -1, -1)}V${top + a}${arc(a, 1, -1)}Z`
}
