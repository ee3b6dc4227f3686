import { configure } from 'mobx'
import { BaseBridge } from '../net/base_bridge'
import { forgetShared } from '../platform/shared'

configure({ enforceActions: 'never' })

/** Puts everything process-wide back to where a start finds it on a new phone. For `beforeEach`. */
export function resetApp(): void {
  if (typeof localStorage === 'undefined') Object.assign(globalThis, { localStorage: memoryStorage() })
  localStorage.clear()
  forgetShared()
  BaseBridge.loginExpiredDialogArmed = true
  BaseBridge.onLoginExpired = null
}

/** Tests without a page have no storage. */
function memoryStorage(): Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'clear'> {
  const values = new Map<string, string>()
  return {
    getItem: key => values.get(key) ?? null,
    setItem: (key, value) => void values.set(key, value),
    removeItem: key => void values.delete(key),
    clear: () => values.clear(),
  }
}
