/*
 * Reads changes to a profile from a request and checks each value before it is taken. A table maps
 * the fields that may change to their readers, which either return the value or throw a refusal.
 * The result is a partial user; storing it is left to the caller.
 */
import { checkWords, lengthOf } from '../decency'
import type { Fields } from '../fields'
import { Refusal } from '../refusal'
import type { Film, User } from '../world/user'

/** A text as the platform takes it. */
function words(text: string, longest = 60): string {
  // Measured on the untrimmed text, so spaces at the ends may count towards the limit.
  if (lengthOf(text) > longest) throw new Refusal(`最多${longest}个字`)
  checkWords(text)
  return text.trim()
}

function name(text: string): string {
  // Checked here because the general text rule lets an empty text pass, as a description may be.
  if (!text.trim()) throw new Refusal('昵称不能为空')
  return words(text, 15)
}

function date(text: string): string {
  // The pattern accepts '2024-13-01', which parses to NaN. Every comparison with NaN is false, so
  // the negated <= refuses it, where a plain > would let it pass. Future dates are refused too.
  if (!/^\d{4}-\d\d-\d\d$/.test(text) || !(Date.parse(text) <= Date.now()))
    throw new Refusal('请选择正确的生日')
  return text
}

function centimetres(height: number): number {
  // 50 and 250 themselves are allowed.
  if (height < 50 || height > 250) throw new Refusal('请选择正确的身高')
  return height
}

/** Others must be able to load it: the address of a file on this phone will not do. */
function address(text: string): string {
  if (!/^https?:/.test(text)) throw new Refusal('文件还没有上传成功，请重试')
  return text
}

const film = (params: Fields): Film => ({
  angle: params.int('angle'),
  duration: params.int('duration'),
  width: params.int('width'),
  height: params.int('height'),
  cover: address(params.text('cover')),
  url: address(params.text('url')),
})

/**
 * Doubles as the list of what may be changed: a field without a reader here is ignored, whatever
 * the request holds.
 */
const readers: { [K in keyof User]?: (params: Fields) => User[K] } = {
  nick: params => name(params.text('nick')),
  description: params => words(params.text('description'), 20),
  birth: params => date(params.text('birth')),
  location: params => words(params.text('location')),
  profession: params => words(params.text('profession')),
  education: params => words(params.text('education')),
  portrait: params => address(params.text('portrait')),
  live_cover: params => address(params.text('live_cover')),
  height: params => centimetres(params.int('height')),
  // Anything other than 1 becomes 0, so this field is never refused.
  gender: params => (params.int('gender') === 1 ? 1 : 0),
  // One bad address refuses the whole list, and with it the whole change.
  albums: params => params.texts('albums').map(address),
  videos: params => params.each('videos').map(film),
  private_albums: params => params.texts('private_albums').map(address),
  private_videos: params => params.each('private_videos').map(film),
}

/** What the request changes, checked as a whole: one bad value, and nothing changes. */
export function profileChanges(params: Fields): Partial<User> {
  // Only null means not given. An empty text is a change, so a description can be cleared, while
  // an empty nick is refused.
  const given = Object.entries(readers).filter(([key]) => params.value(key) !== null)
  return Object.fromEntries(given.map(([key, read]) => [key, read(params)]))
}
