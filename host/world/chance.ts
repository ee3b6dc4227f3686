/** A number from 0 to 1 that looks thrown, and is the same for the same numbers at every start. */
export function chance(...numbers: number[]): number {
  let mixed = 0x9e3779b9
  for (const number of numbers) {
    mixed = Math.imul(mixed ^ number, 0x85ebca6b)
    mixed = Math.imul(mixed ^ (mixed >>> 13), 0xc2b2ae35)
    mixed ^= mixed >>> 16
  }
  return (mixed >>> 0) / 2 ** 32
}

/** One of a list by chance. */
export const chosen = <T>(list: readonly T[], ...numbers: number[]): T =>
  list[Math.floor(chance(...numbers) * list.length)] as T

/** Several different ones of a list by chance. */
export const chosenFew = <T>(count: number, list: readonly T[], ...numbers: number[]): T[] =>
  list
    .map((item, index) => ({ item, order: chance(index, ...numbers) }))
    .sort((one, other) => one.order - other.order)
    .slice(0, count)
    .map(({ item }) => item)
