/** Packed bytes become a thousand times as many at most. */
const STEP = 16_384

/** Hands a file to what unpacks it, in steps that a phone has room for: whoever gets the bytes counts them. */
export function unpackInSteps(
  unpacker: { push(part: Uint8Array, isLast: boolean): void },
  file: Uint8Array,
): void {
  for (let start = 0; start < file.length; start += STEP)
    unpacker.push(file.subarray(start, start + STEP), start + STEP >= file.length)
}

export function joined(parts: readonly Uint8Array[]): Uint8Array {
  const whole = new Uint8Array(parts.reduce((size, part) => size + part.length, 0))
  let at = 0
  for (const part of parts) {
    whole.set(part, at)
    at += part.length
  }
  return whole
}
