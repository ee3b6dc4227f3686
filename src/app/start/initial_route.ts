import { when } from 'mobx'
import { instances } from '../../platform/instance_registry'
import { preloadNamedPage } from '../router/route_table'
import { OneKeyLoginManager } from '../session/one_key_login_manager'
import { UserManager } from '../session/user_manager'
import { YouthModeManager } from '../session/youth_mode_manager'

/** How long the login page waits for the carrier's number, so that it opens complete. */
const PRE_LOGIN_GRACE = 2000

export type InitialRoute = '/main' | '/login' | '/young'

/** Youth mode wins over a session. State that cannot be read counts as off, and as nobody logged in. */
export async function chooseInitialRoute(): Promise<InitialRoute> {
  if (await orFalse(instances.get(YouthModeManager).loadState())) return '/young'
  if (await orFalse(restoreSession())) return '/main'
  preloadNamedPage('/login').catch(() => {})
  await when(() => OneKeyLoginManager.instance.available, { timeout: PRE_LOGIN_GRACE }).catch(() => {})
  return '/login'
}

/** True for a stored user who has a phone bound, or of whom that is unknown. */
async function restoreSession(): Promise<boolean> {
  const user = UserManager.instance
  return (await user.restore()) && (await user.readBindState()) !== false
}

function orFalse(state: Promise<boolean>): Promise<boolean> {
  return state.catch(() => false)
}
