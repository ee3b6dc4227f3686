import { createRoot } from 'react-dom/client'
import { Navigator } from '../../platform/pages/navigator'
import { NavigatorView } from '../../platform/pages/navigator_view'
import { newPage, preloadPage } from '../router/pages'
import { reportError } from './error_reporter'
import type { InitialRoute } from './initial_route'

/** The first page and its pictures come before the code of the next ones. */
const FIRST_PAGE_ALONE = 10_000

/** Draws the app with its first page. The launch picture stays until that page's code is there and the app initialized. */
export async function startApp(route: InitialRoute, initialized: Promise<unknown>): Promise<void> {
  // A page whose code does not come says so itself, and can be tried again.
  await Promise.all([preloadPage(route), initialized])
  const navigator = new Navigator()
  navigator.push(newPage(route))
  const onViewError = (error: unknown, { componentStack }: { componentStack?: string }) =>
    reportError({ details: { error, context: componentStack?.trim().split('\n')[0] ?? '' } })
  const root = document.getElementById('root') as HTMLElement
  createRoot(root, { onCaughtError: onViewError, onUncaughtError: onViewError }).render(
    <NavigatorView navigator={navigator} />,
  )
  setTimeout(() => {
    // The login page at a session's end, and whoever the user taps.
    for (const next of ['/login', 'userProfile'] as const) void preloadPage(next)
  }, FIRST_PAGE_ALONE)
}
