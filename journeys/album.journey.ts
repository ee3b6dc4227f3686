/*
 * Takes one user through an album in a single sitting: looking at it, deleting two photos, then
 * uploading and publishing one. The steps share one phone and build on each other, so their order
 * matters. At the end the last profile update sent to the host is compared with what was done on
 * the screen.
 */
import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

it('An album is looked at, thinned out and given a new photo', async () => {
  const phone = await Phone.open('?user=1001')
  await phone.seeTab('直播')
  await phone.host('open', 'kadu://pname=personalhome&user=1001')
  await phone.looksLike('own_profile')
  await phone.tap('视频1')
  await phone.see('1/7')
  await expect.poll(() => phone.moves()).toBe(true)
  await phone.swipe([180, 180], [180, 780])
  await phone.tap('照片6')
  await phone.looksLike('album_photo')
  await phone.swipe([320, 400], [60, 400])
  // Waiting for the lower total after each pass keeps the second deletion from starting on the
  // photo just deleted.
  for (const left of ['6/6', '5/5']) {
    await phone.tap('编辑')
    await phone.tap('删除照片')
    await phone.see(left)
  }
  await phone.swipe([180, 180], [180, 780])
  await phone.tap('添加照片')
  await phone.looksLike('publish_card')
  await phone.tap('添加照片')
  // In the sheet, which asks what to add.
  await phone.see('取消')
  await phone.tap('添加照片')
  await phone.tapHost('照片 2')
  await phone.tap('完成')
  await phone.app.getByRole('dialog').getByRole('button', { name: '照片6' }).waitFor()
  await phone.tap('发布')
  await phone.see('发布成功')
  await phone.unseen('发布卡片')
  await phone.inFront(phone.app.getByRole('button', { name: '照片6' })).waitFor()
  // Only the newest update counts. Without any, fields is undefined and the length check fails,
  // rather than the reading of albums throwing.
  const [fields] = ((await phone.host('requests', 'USER_UPDATE_PROFILE')) as { albums: string[] }[]).slice(-1)
  expect(fields?.albums).toHaveLength(5)
  expect(fields?.albums.at(-1)).toContain('/host/upload/')
  expect(phone.errors).toEqual([])
})
