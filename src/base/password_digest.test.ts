import { afterEach, expect, it, vi } from 'vitest'
import { digestPassword, isPasswordDigest, matchesDigest } from './password_digest'

afterEach(() => vi.unstubAllGlobals())

it('knows its password again, also where the browser has no digests of its own', async () => {
  const stored = await digestPassword('1234')
  expect(stored).not.toBe(await digestPassword('1234'))
  const withoutWebCrypto = { getRandomValues: crypto.getRandomValues.bind(crypto) }
  for (const browser of [crypto, withoutWebCrypto]) {
    vi.stubGlobal('crypto', browser)
    expect(await matchesDigest('1234', stored)).toBe(true)
    expect(await matchesDigest('1235', stored)).toBe(false)
  }
})

it('tells a digest from a password', async () => {
  expect(isPasswordDigest(await digestPassword('0000'))).toBe(true)
  expect(isPasswordDigest('0000')).toBe(false)
  expect(await matchesDigest('0000', '0000')).toBe(false)
})
