/*
 * Carries private messages between users and lets the receivers answer. A message is written
 * twice, once into each side's mailbox, and the user who is logged in is also notified of what
 * arrives. Mailboxes are opened on first use and then kept in memory. An answer is chosen by the
 * words of the message and goes back through the same `send` after a delay.
 */
import { receiveMessage } from '../channels/message_channels'
import type { Host } from '../host'
import { Kept } from '../kept'
import { fill, Phrasebook } from '../rooms/phrasebook'
import { isOfficial } from '../world/officials'
import { type Content, type Letter, liveCard, present, preview, words } from './letter'
import { Mailbox, type NewLetter } from './mailbox'
import { pastOf } from './past'
import { replies } from './replies'

const seconds = () => Math.floor(Date.now() / 1000)

/** Private messages between everyone, and the people who answer them. */
export class Mail {
  readonly #host: Host
  readonly #book = new Phrasebook()
  readonly #boxes = new Map<number, Mailbox>()
  /** Those who are about to answer. */
  readonly #writing = new Map<string, ReturnType<typeof setTimeout>>()

  constructor(host: Host) {
    this.#host = host
  }

  boxOf(uid: number): Mailbox {
    const known = this.#boxes.get(uid)
    if (known) return known
    // The time of the first opening is kept, and 0 means not opened yet. The past is laid out from
    // this time at every start, so it does not move with the clock; the mailbox replays its kept
    // events on top of it.
    const opened = new Kept(`mail.${uid}.opened`, 0)
    if (opened.value === 0) opened.value = seconds()
    const { letters, unread } = pastOf(uid, this.#host.world, opened.value, this.#host.settings.letters)
    const box = new Mailbox(uid, letters, unread)
    this.#boxes.set(uid, box)
    return box
  }

  /** Gives the sender's copy. The receiver gets theirs, and hears of it, unless they have blocked the sender. */
  send(from: number, to: number, content: Content, seq = 0): Letter {
    // Both copies share the text, the time and `seq`, but each mailbox gives its own copy an id.
    const letter = { content, time: seconds(), seq }
    // A blocked sender still gets a normal copy back and sees no difference.
    if (!this.#host.world.blocks.has(to, from)) this.#deliver(from, to, letter)
    return this.boxOf(from).put({ ...letter, peer: to, mine: true, greeting: false })
  }

  /** Whoever was written to answers after a moment; several lines in a row get one answer. */
  expectAnswer(from: number, to: number, text: string): void {
    if (this.#host.settings.room.has('quiet')) return
    // The pair has a direction, so the same two people writing the other way have a timer of their
    // own.
    const key = `${from}>${to}`
    // Drops the answer still waiting for the line before, so three quick lines get one answer, and
    // it fits the last of them.
    clearTimeout(this.#writing.get(key))
    // The answer is chosen when the timer fires, by the state of the world at that moment, such as
    // whether the user is live then.
    const answer = () => void this.send(to, from, this.#answerTo(text, to))
    this.#writing.set(key, setTimeout(answer, 2000 + Math.random() * 2500))
  }

  #deliver(from: number, to: number, letter: Pick<NewLetter, 'content' | 'time' | 'seq'>): void {
    const { relations, people } = this.#host.world
    // A message counts as a greeting if the receiver does not follow the sender, official accounts
    // excepted. The mailbox uses this for the first message of a conversation.
    const greeting = !isOfficial(from) && !relations.follows(to, from)
    this.boxOf(to).put({ ...letter, peer: from, mine: false, greeting })
    // Others' mailboxes are filled silently; a notification goes out only for the user of this
    // session.
    if (to !== this.#host.session.uid) return
    receiveMessage(this.#host, people.get(from), preview(letter.content)).catch(console.warn)
  }

  #answerTo(text: string, uid: number): Content {
    const { world } = this.#host
    const user = world.people.get(uid)
    const gift = world.gifts.find(({ name }) => name === '生日蛋糕')
    // The checks run from special to general: a birthday brings a cake, talk of a live brings a
    // card to the room. Without the gift or an open room the text falls through to the phrases.
    if (/生日/.test(text) && gift) return present(gift)
    if (/直播|开播/.test(text) && world.rooms.ofUser(uid))
      return liveCard(uid, '我正在直播，快来找我玩', world.site)
    // The first pattern that fits wins, so the order of `replies` matters.
    const fitting = replies.find(([pattern]) => pattern.test(text))?.[1] ?? []
    return words(fill(this.#book.pick(fitting), { place: user.location }))
  }
}
