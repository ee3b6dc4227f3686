/*
 * Checks which badges stand before a name, and in what order, by passing addresses off as opened
 * pictures.
 */
import { expect, it } from 'vitest'
import { readRecord } from '../../models/record'
import { MsgSpan } from '../../models/user_info_model'
import { entryBadges, shownBadges } from './entry_line'

const noble = { icon: 'short.png', icon_long: 'long.png' }
/**
 * Ranks count from zero, so rank 2 asks for the picture of level 3.
 */
const place = { is_done: true, rank_type: 'daily', rank: 2 }
const friend = { is_private_friend: true, new_user: 1 }

it.each([
  [
    'rank, guard and place',
    { guard_type: 1, rank_spe_effect: place, user: { noble, ...friend } },
    ['long.png', 'guide_icon', 'daily_level_3'],
  ],
  ['what a close friend and newcomer is', { user: friend }, ['honey_friend_icon', 'new_user_chat']],
  [
    'no more than three, but for those whose pictures are missing',
    { guard_type: 1, rank_spe_effect: place, user: { noble: { icon: 'missing.png' }, ...friend } },
    ['guide_icon', 'daily_level_3', 'honey_friend_icon'],
  ],
  ['nothing of an unfinished place', { rank_spe_effect: { ...place, is_done: false }, user: {} }, []],
])('shows %s', (_, span, pictures) => {
  const person = readRecord(MsgSpan, { typ: 5, ...span })
  const badges = person ? entryBadges(person) : []
  // Null is a picture that did not open. It takes none of the three places, so in the third case
  // the friend's badge moves up and the newcomer's is left out.
  const opened = badges.map(({ url }) => (url === 'missing.png' ? null : url))
  // Local pictures shrink to their bare names, while "long.png", having no underscore, stays
  // whole.
  const shown = shownBadges(badges, opened).map(([, url]) => url?.replace(/.*lvlive_|(?<=_.*)\.png/g, ''))
  expect(shown).toEqual(pictures)
})
