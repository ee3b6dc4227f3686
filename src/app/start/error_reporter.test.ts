import { expect, it } from 'vitest'
import { fakeHost } from '../../testing/fake_host'
import { reportError } from './error_reporter'

it('tells the host what failed in a view, and what nothing caught', async () => {
  const fails = () => {
    throw new Error('no crash kit')
  }
  const host = fakeHost({ 'kadu.base.bridge': { onCrash: fails } })
  const error = new TypeError('odd value')
  reportError({ details: { error, context: 'at HomePage' } })
  reportError({ error })
  reportError({ error: undefined })
  const { stack } = error
  expect(host.argsOf('onCrash')).toEqual([
    { exception: 'TypeError: odd value', context: 'at HomePage', silent: false, stack },
    { exception: '', context: 'TypeError: odd value', silent: true, stack },
  ])
})
