import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

/** Each answer comes after 0.7 seconds, and some lead to another question. */
const SLOW = 'fault=*:late:700'
const ANSWERED = 1600

interface LayoutShift extends PerformanceEntry {
  /** It follows a tap at once. */
  hadRecentInput: boolean
}

/** In the page: notes what moves by itself so far that a finger on its way would hit something else. */
function watchControls() {
  const CONTROLS = 'button, a, input, textarea, [role=tab], [role=switch], [role=option]'
  const moved: string[] = []
  Object.assign(globalThis, { moved })
  const look = () => {
    const controls = [...document.querySelectorAll(CONTROLS)].filter(one => !one.closest('[inert]'))
    return new Map(controls.map(control => [control, control.getBoundingClientRect()]))
  }
  const looks = [{ at: 0, places: look() }]
  setInterval(() => {
    looks.push({ at: performance.now(), places: look() })
    if (looks.length > 10) looks.shift()
  }, 50)
  new PerformanceObserver(list => {
    const shift = (list.getEntries() as LayoutShift[]).find(({ hadRecentInput }) => !hadRecentInput)
    const before = shift && looks.findLast(({ at }) => at < shift.startTime)
    for (const [control, { x, y, width, height }] of before ? look() : []) {
      const from = before?.places.get(control)
      if (!from?.width || !width || y > innerHeight) continue
      const way = [Math.round(x - from.x), Math.round(y - from.y)] as const
      if (Math.abs(way[0]) > width / 2 || Math.abs(way[1]) > height / 2)
        moved.push(`${control.ariaLabel || control.textContent} by ${way}`)
    }
  }).observe({ type: 'layout-shift', buffered: true })
  // A browser scrolls to what has the focus, also while that is on its way in.
  const noteJump = ({ target }: Event) => {
    if (target instanceof Element && target.querySelector(':scope > [data-from]')) moved.push('the page')
  }
  document.addEventListener('scroll', noteJump, true)
}

const takeMoved = () => (globalThis as unknown as { moved: string[] }).moved.splice(0)

it.each([
  [
    'the hall',
    /^搜索/,
    '取消',
    '土豪榜',
    '周榜',
    '返回',
    /^发现\s*tab/,
    /消息\s*tab/,
    /^打招呼/,
    '返回',
    /^慢半拍/,
  ],
  [
    'the own corner',
    /^我的\s*tab/,
    '去充值',
    '账单',
    '返回',
    '返回',
    '查看特权',
    '返回',
    /关注$/,
    '返回',
    '设置',
  ],
  [
    'the own profile',
    /^我的\s*tab/,
    '我的主页',
    '返回',
    '编辑个人资料',
    /^标签/,
    /^慢热/,
    /^细心/,
    /^直爽/,
    /^佛系/,
  ],
])('nothing moves under a finger that is on its way: from %s on', async (_, ...steps) => {
  const phone = await Phone.open(`?user=1001&room=quiet&${SLOW}`)
  const client = phone.app.locator('body')
  await phone.seeTab('直播')
  await client.evaluate(watchControls)
  const moved: Record<string, string[]> = {}
  for (const name of ['', ...steps]) {
    const [button, tab] = [phone.app.getByRole('button', { name }), phone.app.getByRole('tab', { name })]
    if (name) await phone.tap(phone.inFront(button.or(tab)))
    await phone.page.waitForTimeout(ANSWERED)
    const found = await client.evaluate(takeMoved)
    if (found.length > 0) moved[`after ${name || 'the start'}`] = found
  }
  expect(moved).toEqual({})
})
