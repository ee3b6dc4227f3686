import { when } from 'mobx'
import { shared } from '../../platform/shared'
import { preloadPage } from '../router/pages'
import { UserManager } from '../session/user_manager'
import { YouthModeManager } from '../session/youth_mode_manager'

/** How long the login page waits for the carrier's number, so that it opens complete. */
const PRE_LOGIN_GRACE = 2000

export type InitialRoute = '/main' | '/login' | '/young'

/** Youth mode wins over a session. State that cannot be read counts as off, and as nobody logged in. */
export async function chooseInitialRoute(): Promise<InitialRoute> {
  // Most starts lead there: its code comes while the settings are read.
  void preloadPage('/main')
  if (await orFalse(shared(YouthModeManager).loadState())) return '/young'
  if (await orFalse(restoreSession())) return '/main'
  void preloadPage('/login')
  await carrierNumber().catch(() => {})
  return '/login'
}

async function carrierNumber(): Promise<void> {
  const { OneKeyLoginManager } = await import('../session/one_key_login_manager')
  await when(() => shared(OneKeyLoginManager).available, { timeout: PRE_LOGIN_GRACE })
}

/** True for a stored user who has a phone bound, or of whom that is unknown. */
async function restoreSession(): Promise<boolean> {
  const user = shared(UserManager)
  return (await user.restore()) && (await user.readBindState()) !== false
}

function orFalse(state: Promise<boolean>): Promise<boolean> {
  return state.catch(() => false)
}
