import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { Navigator } from './navigator'
import { PageContext } from './page_state'
import { dialogRoute, pageRoute, type Route } from './route'

const page = (name: string): Route => pageRoute({ name, build: () => null })
const names = (navigator: Navigator) => navigator.stack.map(route => route.name)

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

it('never closes the last route', () => {
  const navigator = new Navigator()
  navigator.push(page('/login'))
  navigator.popUntil(route => route.name === '/main')
  expect(navigator.back()).toBe(false)
  expect(names(navigator)).toEqual(['/login'])
})

it('closes a route by its handle, once, wherever it lies', async () => {
  const navigator = new Navigator()
  navigator.push(page('/main'))
  const dialog = navigator.push(dialogRoute<string>({ name: 'dialog', build: () => null }))
  navigator.push(page('/roomPage'))
  dialog.close('yes')
  dialog.close('again')
  expect(await dialog.closed).toBe('yes')
  expect(names(navigator)).toEqual(['/main', '/roomPage'])
  vi.runAllTimers()
  expect(navigator.routes).toHaveLength(2)
})

it('closes the dialogs of a page with it, but none that must be answered', () => {
  const navigator = new Navigator()
  navigator.push(page('/main'))
  const room = new PageContext(navigator, navigator.push(page('/roomPage')))
  const dialog = (name: string, mustBeAnswered = false) =>
    dialogRoute({ name, build: () => null, mustBeAnswered })
  const sheet = new PageContext(navigator, room.openOver(dialog('sheet')) as Route)
  sheet.openOver(dialog('its own'))
  room.openOver(dialog('question', true))
  navigator.push(page('/login'))
  room.route.close()
  expect(names(navigator)).toEqual(['/main', '/login', 'question'])
  expect(room.openOver(dialog('late'))).toBeNull()
})

it('keeps replaced routes drawn until the new one has arrived', () => {
  const navigator = new Navigator()
  navigator.push(page('/main'))
  navigator.push(page('/roomPage'))
  navigator.resetTo(page('/login'))
  expect(names(navigator)).toEqual(['/login'])
  expect(navigator.routes).toHaveLength(3)
  vi.runAllTimers()
  expect(navigator.routes.map(route => route.name)).toEqual(['/login'])
})

it('uses up a back key that the top route refuses', () => {
  const navigator = new Navigator()
  navigator.push(page('/main'))
  navigator.push(dialogRoute({ name: 'dialog', build: () => null, onBack: () => false }))
  expect(navigator.back()).toBe(true)
  expect(names(navigator)).toEqual(['/main', 'dialog'])
})

it('asks the last route, too, when it answers the back key itself', () => {
  const navigator = new Navigator()
  const login = navigator.push(page('/login'))
  expect(navigator.takesBack).toBe(false)
  const onBack = vi.fn(() => true)
  login.onBack = onBack
  expect(navigator.takesBack).toBe(true)
  expect(navigator.back()).toBe(true)
  expect(onBack).toHaveBeenCalledOnce()
  expect(names(navigator)).toEqual(['/login'])
})
