/*
 * Turns short written scripts into the letters a mailbox starts with. `pastOf` picks the scripts
 * by whether the user has a past, `read` splits each conversation into lines, and `contentOf`
 * makes each line a gift, a card or plain words. Ages in the scripts become times in seconds
 * before `now`, and all conversations are then merged into one list by time.
 */
import { fill } from '../rooms/phrasebook'
import { smallTalk } from '../rooms/talk/small_talk'
import { firstBroadcaster } from '../world/cast'
import { hasPast } from '../world/first_follows'
import { events, helper } from '../world/officials'
import type { World } from '../world/world'
import { type Content, card, liveCard, present, words } from './letter'
import type { NewLetter } from './mailbox'

/**
 * Who | minutes since the last line | how many lines are unread | the lines: "<" theirs, ">" the owner's.
 * "gift:NAME" is a gift, "live:ID:TEXT" and "page:NAME:TEXT" are cards.
 */
const friends = `
2001|9|2|<你昨天点的那首歌，我练好啦|>真的吗！今晚能听到吗|<八点开播，第一首就唱它|<live:2001:晚风里的情歌，今晚八点见
2030|26|1|<鼓点小姐今天请假，手腕有点酸|>好好休息，冰敷一下|<听你的！这个送你|<gift:暖心咖啡
4025|58|0|<周末那场你去看了吗|>去了，排了好久的队|<值得吗|>值得，嗓子都喊哑了
2013|95|1|>周师傅，饺子馅要不要先拌油|<先放盐，再放油，锁水|>学到了，今晚就包|<包好了拍照给我看看
4060|170|0|<你上次推荐的书我看完了|>结局是不是很意外|<一晚上没睡着
2024|320|0|>旺财今天学会新动作了吗|<学会装睡了|>哈哈哈哈，聪明|<live:2024:教小狗握手
4095|600|0|<雨停了，出来跑步吗|>今天膝盖不行，明天吧|<好，明天老地方
2010|1500|0|<到大理了，给你看洱海|<live:2010:沿着海岸线一直走|>风好大的样子|<帽子已经飞了
2006|2900|0|>那只鹿可以做成明信片吗|<可以呀，我画一张大的送你|>gift:花束|<太破费了，谢谢你
4056|9000|0|<我要换号啦，有缘再见|>一路顺风`

const greetings = `
4033|44|1|<你好呀，看到我们都喜欢露营，认识一下？
4077|210|2|<哈喽|<你头像的背景是哪里，好漂亮
200000410|700|1|<同城的，打个招呼`

const notices = `
${helper}|35|1|<page:convention:绿色直播公约更新了，点这里查看|<亲爱的用户，本周六凌晨两点到四点系统维护，期间可能无法进入直播间。
${events}|300|1|<page:voices:星澜新声季开始报名，唱出你的名字|<live:2001:晚风小鹿正在为新声季热身，快去听听`

const welcome = `
${helper}|1|1|<欢迎来到星澜直播！完善资料，会有更多人认识你。`

/** What somebody's mailbox holds at first, the oldest first, and how many are unread by their peers. */
export function pastOf(uid: number, world: World, now: number, more: number) {
  // Filled by `read` while the letters are made, so it is complete only once every script has been
  // read.
  const unread = new Map<number, number>()
  const read = (script: string, greeting: boolean): NewLetter[] =>
    script
      .trim()
      .split('\n')
      .flatMap(conversation => {
        // Whatever follows the third "|" is a line of the talk, so a text cannot hold that sign
        // itself.
        const [peer, minutes, fresh, ...lines] = conversation.split('|')
        unread.set(Number(peer), Number(fresh))
        // The last line is as old as the script says, and each line before it 140 seconds older.
        // With 9 minutes and four lines, the first was written 540 + 3 * 140 = 960 seconds ago.
        return lines.map((line, index) => ({
          peer: Number(peer),
          mine: line.startsWith('>'),
          greeting,
          content: contentOf(line.slice(1), world),
          time: now - Number(minutes) * 60 - (lines.length - 1 - index) * 140,
          seq: 0,
        }))
      })
  const letters = hasPast(uid)
    ? [...read(friends, false), ...read(greetings, true), ...read(notices, false), ...longTalk(more, now)]
    : read(welcome, false)
  return { letters: letters.sort((one, other) => one.time - other.time), unread }
}

function contentOf(line: string, { gifts, site }: World): Content {
  // Plain words are split as well, but are passed on whole below. The text of a card ends at its
  // next ":".
  const [kind, name = '', text = ''] = line.split(':')
  // A gift that the world does not have falls through and is shown as the written line.
  const gift = kind === 'gift' && gifts.find(one => one.name === name)
  if (gift) return present(gift)
  if (kind === 'live') return liveCard(Number(name), text, site)
  return kind === 'page' ? card(text, `${site}web/${name}`) : words(line)
}

/** So many numbered lines between the user and the best known broadcaster, for long lists. */
const longTalk = (lines: number, now: number): NewLetter[] =>
  Array.from({ length: lines }, (_, index) => ({
    peer: firstBroadcaster,
    mine: index % 3 === 1,
    greeting: false,
    content: words(`${fill(smallTalk[index % smallTalk.length] ?? '', {})} #${index + 1}`),
    time: now - 3600 - (lines - index) * 130,
    seq: 0,
  }))
