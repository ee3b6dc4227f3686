/*
 * Builds the HTML for two level pages, one for what the reader gave and one for their fans. Each
 * page function takes the reader's facts, works out the line about the next level and the table of
 * badges, and joins the two shared parts: a progress bar on top and the list of badges below, with
 * the reader's own marked.
 */
import type { PageFacts } from './page_facts.ts'
import { fansFor, highest } from './world/levels.ts'

function hero(title: string, line: string, part: number): string {
  // Kept between 0 and 100, so 0.256 becomes 26% and 1.3 fills the bar without running over it.
  const share = Math.round(100 * Math.min(1, Math.max(0, part)))
  return `<section class="hero"><strong>${title}</strong><div class="bar"><i style="width:${share}%"></i></div><small>${line}</small></section>`
}

/** What levels look like, with the reader's own marked. */
function badges(level: number, looks: { from: number; to: number; badge: string; more?: string }[]): string {
  const rows = looks.map(({ from, to, badge, more = '' }) => {
    // Both ends belong to the range: level 10 marks the row 1–10, and 11 the one after it.
    const mark = level >= from && level <= to ? ' class="now"' : ''
    return `<li${mark}>${badge}${from}–${to} 级${more && `<span>${more}</span>`}</li>`
  })
  // One look with a second text is enough to give the whole list the layout in rows.
  const look = looks.some(({ more }) => more) ? 'badges rows' : 'badges'
  return `<section class="card"><h2>等级标志</h2><ul class="${look}">${rows.join('')}</ul></section>`
}

const picture = (name: string) => `/assets/images/lvlive_${name}.png`

/** How far the reader has come by what they gave. */
export function levelView({ level, points, pointsNeeded }: PageFacts): string {
  const next =
    level < highest ? `再送出 ${pointsNeeded - points} 钻石的礼物，升到 ${level + 1} 级` : '已经是最高等级'
  // Ten badges of ten levels each: place 0 covers 1–10, place 9 covers 91–100. The picture is
  // named after the first level.
  const looks = Array.from({ length: 10 }, (_, place) => {
    const from = place * 10 + 1
    return { from, to: from + 9, badge: `<img src="${picture(`level${from}`)}" alt="">` }
  })
  return hero(`${level} 级`, next, points / pointsNeeded) + badges(level, looks)
}

/** How far the reader has come by their fans. */
export function broadcasterLevelView({ broadcasterLevel: level, fans }: PageFacts): string {
  const [reached, next] = [fansFor(level), fansFor(level + 1)]
  const line =
    level < highest
      ? `${fans} 位粉丝，再有 ${next - fans} 位升到 ${level + 1} 级`
      : `${fans} 位粉丝，已经是最高等级`
  // The badge changes with every twentieth level.
  const looks = [1, 20, 40, 60, 80].map((from, place) => ({
    from,
    to: place < 4 ? place * 20 + 19 : highest,
    badge: `<i class="mic" style="background-image:url(${picture(`zlevel${place + 1}`)})">${from}</i>`,
    more: `${fansFor(from)} 位粉丝`,
  }))
  // The bar shows the way from this level's mark to the next, not from zero: if the marks were 100
  // and 300, 150 fans would fill a quarter.
  return hero(`${level} 级`, line, (fans - reached) / (next - reached)) + badges(level, looks)
}
