/*
 * Goes through the cards of people by swiping, following, opening a profile and filtering by age
 * and sex. The first test keeps the names it has passed, to tell when a card has really changed
 * and whether the same one is there on return. The second narrows the filter until nobody is left.
 */
import type { Locator } from 'playwright-core'
import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

it('flicks through people, follows one, looks at a profile and comes back to the same card', async () => {
  const phone = await Phone.open('?user=1001')
  await phone.openTab('发现')
  // Looked up anew at each use, since another card is in front after every swipe.
  const card = () => phone.inFront(phone.app.getByRole('article'))
  await card().waitFor()
  await phone.looksLike('discovery')
  const nameOf = () => card().getAttribute('aria-label')
  const names = [await nameOf()]
  const turn = async () => {
    await phone.swipe([180, 650], [180, 180])
    // The swipe is over before the next card has taken its place; reading at once could record the
    // old name twice.
    await expect.poll(nameOf).not.toBe(names.at(-1))
    names.push(await nameOf())
    // Ends the while loops below when no fitting card turns up.
    expect(names.length).toBeLessThan(30)
  }
  for (let turned = 1; turned <= 3; turned++) await turn()
  // The first card and three turns make four names, and a repeated one would make the set smaller.
  expect(new Set(names).size).toBe(4)
  // A film fills its card from the top on, and goes on after a look at another tab.
  while ((await card().getByRole('img', { name: '照片1' }).count()) > 0) await turn()
  const top = async (part: Locator) => (await part.boundingBox())?.y
  // With 0 digits, toBeCloseTo accepts a difference of less than half a pixel.
  expect(await top(card().locator('video'))).toBeCloseTo((await top(card())) ?? 0, 0)
  await phone.openTab('我的')
  await phone.openTab('发现')
  await phone.placeOf(card())
  await phone.reads(/ [男女] \/ \d\d \S+ \S+ \/ \d+cm \/ \S+座 \/ \S+ /)
  await expect.poll(() => phone.moves()).toBe(true)
  // Somebody who is not followed yet.
  const heart = () => card().getByRole('button', { name: '关注', exact: true })
  while ((await heart().count()) === 0) await turn()
  const name = await nameOf()
  await phone.tap('关注')
  await expect.poll(() => heart().count()).toBe(0)
  await phone.tap('聊天')
  await phone.inFront(phone.app.getByLabel('发送消息')).waitFor()
  await phone.tap('返回')
  await phone.tap(card())
  await phone.see(/^\d+粉丝$/)
  await phone.unseen('关注')
  await phone.tap('返回')
  await phone.see('筛选')
  expect(await nameOf()).toBe(name)
  expect(phone.errors).toEqual([])
})

it('shows only those who were asked for, or says that there is nobody', async () => {
  const phone = await Phone.open('?user=1001')
  await phone.openTab('发现')
  const chooseAge = async (age: number) => {
    await phone.tap('筛选')
    await phone.tap('男性')
    // The scale of 50 years is 315 wide and begins at 30.
    const { x, y } = await phone.placeOf(phone.app.getByLabel('最小年龄').locator('..'))
    // 315 / 50 makes 6.3 pixels a year: 45 lies at 30 + 283.5 = 313.5, and 50 at 345, the right
    // end.
    await phone.drag([x + 10, y + 10], [30 + age * 6.3, y + 10])
    await phone.see(`${age}岁`)
    if (age === 45) await phone.looksLike('discovery_filter')
    await phone.tapBeside()
  }
  await chooseAge(45)
  await phone.see(/^男 \/ 4[5-9]/)
  await chooseAge(50)
  await phone.looksLike('discovery_empty')
  expect(phone.errors).toEqual([])
})
