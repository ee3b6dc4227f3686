/** How large a picture is, by its first bytes and before it is opened. Null for what is no PNG, JPEG, WebP or GIF. */
export function pictureSize(file: Uint8Array): [width: number, height: number] | null {
  const view = new DataView(file.buffer, file.byteOffset, file.length)
  try {
    if (view.getUint32(0) === 0x89_50_4e_47) return [view.getUint32(16), view.getUint32(20)]
    if (view.getUint16(0) === 0xff_d8) return jpegSize(view)
    if (view.getUint32(0) === 0x47_49_46_38) return gifSize(view)
    return view.getUint32(0) === 0x52_49_46_46 && view.getUint32(8) === 0x57_45_42_50 ? webpSize(view) : null
  } catch {
    // It ends before it says so.
    return null
  }
}

/** The segment with the size may lie behind a camera's notes, of any length. */
function jpegSize(view: DataView): [number, number] {
  for (let at = 2; ; ) {
    while (view.getUint8(at) !== 0xff) at++
    while (view.getUint8(at) === 0xff) at++
    const mark = view.getUint8(at++)
    const isFrame = mark >= 0xc0 && mark <= 0xcf && mark !== 0xc4 && mark !== 0xc8 && mark !== 0xcc
    if (isFrame) return [view.getUint16(at + 5), view.getUint16(at + 3)]
    const hasLength = mark > 1 && (mark < 0xd0 || mark > 0xd8)
    if (hasLength) at += view.getUint16(at)
  }
}

function webpSize(view: DataView): [number, number] | null {
  const kind = view.getUint8(15)
  if (kind === 0x20) return [view.getUint16(26, true) & 0x3fff, view.getUint16(28, true) & 0x3fff]
  if (kind === 0x4c) {
    const sides = view.getUint32(21, true)
    return [(sides & 0x3fff) + 1, ((sides >>> 14) & 0x3fff) + 1]
  }
  return [(view.getUint32(24, true) & 0xffffff) + 1, (view.getUint32(26, true) >>> 8) + 1]
}

/** A first picture that is larger than the whole counts. */
function gifSize(view: DataView): [number, number] {
  const colours = (flags: number) => (flags & 0x80 ? 3 << ((flags & 7) + 1) : 0)
  let at = 13 + colours(view.getUint8(10))
  while (view.getUint8(at) === 0x21) {
    at += 2
    while (view.getUint8(at) > 0) at += view.getUint8(at) + 1
    at++
  }
  const side = (place: number) => view.getUint16(at + place, true)
  return [
    Math.max(view.getUint16(6, true), side(1) + side(5)),
    Math.max(view.getUint16(8, true), side(3) + side(7)),
  ]
}
