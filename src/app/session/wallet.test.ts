import { expect, it, vi } from 'vitest'
import { usersOwn } from '../../platform/shared'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { Wallet } from './wallet'

it('knows the balance although the first answer got lost, and asks once where it knows one', async () => {
  vi.useFakeTimers()
  resetApp()
  const answers = [null, { dm_error: 0, gold_num: 60 }, null]
  const host = fakeHost(fakeServices({ PAYMENT_BALANCE: () => answers.shift() }))
  logInAs()
  const wallet = usersOwn(Wallet)
  for (const [gold, asked] of [
    [60, 2],
    [60, 3],
  ]) {
    void wallet.load()
    await vi.advanceTimersByTimeAsync(5000)
    expect([wallet.gold, host.paramsOf('PAYMENT_BALANCE').length]).toEqual([gold, asked])
  }
  vi.useRealTimers()
})
