import { expect, it, vi } from 'vitest'
import { Stock } from './stock'

const askAgain = vi.fn()

it('counts what is on its way as spent, and takes it back when the service refuses', () => {
  const stock = new Stock(askAgain, 100)
  const [first, second] = [stock.spend(30), stock.spend(30)]
  expect(stock.left).toBe(40)
  first(70)
  expect(stock.left).toBe(40)
  expect(askAgain).not.toHaveBeenCalled()
  second(null)
  expect([stock.left, askAgain.mock.calls.length]).toEqual([70, 1])
  stock.spend(30)('taken')
  expect([stock.left, askAgain.mock.calls.length]).toEqual([40, 2])
  stock.spend(500)
  expect(stock.left).toBe(0)
})

it('believes no answer that a newer one has overtaken', () => {
  askAgain.mockClear()
  const stock = new Stock(askAgain, 100)
  const [first, second] = [stock.spend(30), stock.spend(30)]
  second(40)
  expect(stock.left).toBe(40)
  const asked = stock.expect()
  first(70)
  expect([stock.left, askAgain.mock.calls.length]).toEqual([40, 1])
  asked(100)
  expect(stock.left).toBe(40)
  const [older, newer] = [stock.expect(), stock.expect()]
  older(35)
  newer(30)
  expect(stock.left).toBe(30)
})
