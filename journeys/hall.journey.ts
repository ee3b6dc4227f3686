/*
 * Covers the hall's lists of rooms and the search for people, above all how they recover from
 * failed, late or missing answers. Faults are set at the host, either in the address before the
 * first request or later for the next one, and are lifted before the page is expected to recover.
 * Counts of requests show that pages are neither skipped nor asked for twice.
 */
import { describe, expect, it } from 'vitest'
import { Phone } from './kit/phone'

/** Goes down the list from one room to the next, until so many have come by. */
async function readRooms(phone: Phone, count: number): Promise<void> {
  const cards = phone.app.getByRole('button', { name: /的直播间$/ })
  const seen = new Set<string | null>()
  // Reads the names before it scrolls, as cards may leave the page once they are out of view. The
  // set keeps names from earlier passes and counts a card read twice only once. The poll repeats
  // this until the size is exactly the count.
  const goOn = async () => {
    for (const room of await cards.evaluateAll(all => all.map(card => card.ariaLabel))) seen.add(room)
    await cards.last().scrollIntoViewIfNeeded()
    return seen.size
  }
  await expect.poll(goOn).toBe(count)
}

describe('the hall', () => {
  it('shows its rooms page by page, anew when it is pulled, and opens the one that is tapped', async () => {
    const phone = await Phone.open('?user=1001')
    await phone.see('晚风小鹿')
    await phone.looksLike('hall')
    await readRooms(phone, 40)
    await phone.unseen('点击加载更多')
    // The first page and the one after it: none was asked for twice.
    expect(await phone.host('requests', 'HALL_HOME')).toHaveLength(2)
    // The wheel acts on what lies under the pointer, so the pointer has to be over the list first.
    await phone.page.mouse.move(180, 400)
    await phone.page.mouse.wheel(0, -20_000)
    await phone.see('晚风小鹿')
    await phone.swipe([180, 300], [180, 600])
    // Two pages were loaded before, and the pull adds the third request.
    await expect.poll(() => phone.host('count', 'HALL_HOME')).toBe(3)
    await phone.tap('晚风小鹿的直播间')
    await expect.poll(() => phone.host('count', 'enterRoom')).toBe(1)
    expect(phone.errors).toEqual([])
  })

  it('goes on with one tap where the next page has failed', async () => {
    const phone = await Phone.open('?user=1001')
    await phone.see('晚风小鹿')
    // Set only after the first page is there, so that just the next one is refused.
    await phone.host('fault', 'HALL_HOME', 'refuse')
    await phone.page.mouse.move(180, 400)
    await phone.page.mouse.wheel(0, 5000)
    // The refused request must have gone out before the fault is lifted. Otherwise the page could
    // load normally, and there would be nothing to tap.
    await expect.poll(() => phone.host('count', 'HALL_HOME')).toBe(2)
    await phone.host('fault', 'HALL_HOME', null)
    await phone.tap('点击加载更多')
    // That was the last page.
    await phone.unseen('点击加载更多')
  })

  it('has its moving tags and its lists again after a gap in the network', async () => {
    const phone = await Phone.open('?user=1001')
    const tag = phone.app.getByRole('button', { name: '晚风小鹿的直播间' }).locator('canvas')
    // The canvas can be there without a picture, so its width is taken as the sign that the tag
    // plays.
    const plays = () => tag.evaluate((canvas: HTMLCanvasElement) => canvas.width > 0)
    await expect.poll(plays).toBe(true)
    await phone.page.mouse.move(180, 400)
    await phone.page.mouse.wheel(0, 5000)
    // Scrolled far enough for the card to be dropped. On the way back the tag has to be made anew,
    // this time without a network.
    await tag.waitFor({ state: 'detached' })
    await phone.context.setOffline(true)
    await phone.page.mouse.wheel(0, -5000)
    expect(await plays()).toBe(false)
    await phone.host('fault', 'HALL_FOLLOW', 'fail')
    await phone.openTab('关注')
    await phone.see(/当前网络有问题/)
    await phone.host('fault', 'HALL_FOLLOW', null)
    // Nothing is tapped between this and the next check: the list has to load on its own once the
    // network is back.
    await phone.context.setOffline(false)
    await phone.looksLike('hall_followed')
    await phone.tap(phone.app.getByRole('tab', { name: '直播', exact: true }))
    await expect.poll(plays).toBe(true)
    expect(await phone.host('count', 'onCrash')).toBe(0)
  })

  it.each([
    ['fail', /当前网络有问题/],
    ['late:60000', '网络有点慢，请稍候'],
  ])('comes back with one tap after an answer of the kind "%s"', async (fault, text) => {
    // Given in the address, the fault already applies to the first request, before the test could
    // set it through the host.
    const phone = await Phone.open(`?user=1001&fault=HALL_HOME:${fault}`)
    await phone.see(text)
    await phone.host('fault', 'HALL_HOME', null)
    await phone.tap('刷新')
    await phone.see('晚风小鹿')
  })
})

describe('the search', () => {
  const search = async (phone: Phone, name: string) => {
    await phone.tap('搜索')
    await phone.write(/昵称/, name)
  }

  it('finds people, and whom one follows there is live under 关注', async () => {
    const phone = await Phone.open('?user=1001')
    await search(phone, '没有这个人')
    await phone.looksLike('search_without_result')
    await phone.tap('清除')
    await phone.reads('请输入昵称/LorVan号 取消')
    await phone.write(/昵称/, '晚风')
    await phone.looksLike('search')
    await phone.tap('关注 晚风小鹿')
    await phone.see('已关注')
    await phone.tap('取消')
    await phone.tap(phone.app.getByRole('tab', { name: '关注' }))
    // Playwright refuses to wait for a locator that matches several elements, and the same room
    // may be in more than one list. last() settles on one.
    await phone.app.getByRole('button', { name: '晚风小鹿的直播间' }).last().waitFor()
    expect(phone.errors).toEqual([])
  })

  it('opens for a double tap, and closes for one', async () => {
    const phone = await Phone.open('?user=1001')
    await phone.see('晚风小鹿')
    const field = phone.app.getByPlaceholder(/昵称/)
    await phone.doubleTap('搜索')
    await field.waitFor()
    // The second tap has opened and closed nothing.
    await phone.page.waitForTimeout(500)
    // count() does not wait, so without the pause before it a second tap that still had an effect
    // could go unnoticed.
    expect(await field.count()).toBe(1)
    await phone.doubleTap('取消')
    await field.waitFor({ state: 'detached' })
    await phone.page.waitForTimeout(500)
    expect(await field.count()).toBe(0)
  })

  it('stays open under a swipe to the right, as the app does', async () => {
    const phone = await Phone.open('?user=1001')
    await phone.see('晚风小鹿')
    // After a flick over what does not scroll, Chromium loses the next tap.
    await phone.drag([60, 780], [330, 780])
    await phone.tap('搜索')
    await phone.swipe([60, 400], [330, 400])
    // A browser's way back takes its time.
    await phone.page.waitForTimeout(700)
    // Typing works only if the field has outlasted the swipe.
    await phone.write(/昵称/, '晚风')
    await phone.see('晚风小鹿')
  })

  it('remembers whom one opened, until that is cleared', async () => {
    const phone = await Phone.open('?user=1001')
    await search(phone, '晚风')
    await phone.tap('晚风小鹿，直播中')
    // Waits until the person has really been opened, since the reopening below would cut that
    // short.
    await expect.poll(() => phone.host('count', 'enterRoom')).toBe(1)
    await phone.reopen('?user=1001')
    await phone.tap('搜索')
    await phone.looksLike('search_history')
    await phone.tap('晚风小鹿')
    await phone.see(/^\d+粉丝$/)
    await phone.tap('返回')
    await phone.tap('清空搜索历史')
    await phone.tap('确认')
    await phone.app.getByText('搜索历史', { exact: true }).waitFor({ state: 'detached' })
    expect(phone.errors).toEqual([])
  })
})
