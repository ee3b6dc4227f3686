import { createRoot } from 'react-dom/client'
import { Navigator } from '../../platform/navigator'
import { NavigatorView } from '../../platform/navigator_view'
import { newPage, preloadPage } from '../router/pages'

import { reportError } from './error_reporter'
import type { InitialRoute } from './initial_route'

/** Draws the app with its first page. The launch picture stays until that page's code is there. */
export async function startApp(route: InitialRoute): Promise<void> {
  // A page whose code does not come says so itself, and can be tried again.
  await preloadPage(route).catch(() => {})
  const navigator = new Navigator()
  navigator.push(newPage(route))
  const onViewError = (error: unknown, { componentStack }: { componentStack?: string }) =>
    reportError({ details: { error, context: componentStack?.trim().split('\n')[0] ?? '' } })
  const root = document.getElementById('root') as HTMLElement
  createRoot(root, { onCaughtError: onViewError, onUncaughtError: onViewError }).render(
    <NavigatorView navigator={navigator} />,
  )
  // Where the user goes from there: after a login, at its end, and to whoever they tap.
  for (const next of ['/main', '/login', 'userProfile'] as const) preloadPage(next).catch(() => {})
}
