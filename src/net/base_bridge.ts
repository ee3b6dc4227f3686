import { askHost, decodeAnswer } from '../channels/base_channel'
import type { JsonObject } from '../models/record'
import { deferred } from '../platform/deferred'
import type { PageContext } from '../platform/pages/page_state'

/** The services' code for a session that has expired. */
export const SESSION_EXPIRED = 604

/** Longer than a host waits for a service. A request that it forgets must not hold a page for ever. */
const PATIENCE = 30_000

export interface RequestOptions {
  params?: JsonObject
  /** The page that asks. Only a request with a context can show that the session has expired. */
  context?: PageContext
}

/** The one road of every request to the platform's services. */
export class BaseBridge {
  /** False from the moment the login-expired dialog is shown until the next login. */
  static loginExpiredDialogArmed = true

  /** Shows the login-expired dialog. Start-up fills it: this layer knows no views. */
  static onLoginExpired: ((context: PageContext) => void) | null = null

  /** Fails when the host call fails or its answer is no JSON object. */
  static async post(key: string, { params, context }: RequestOptions = {}): Promise<JsonObject> {
    const answer = await request('ntHttpPost', key, params)
    return BaseBridge.#checkSession(decodeAnswer(answer), context)
  }

  /** As `post`, but a failing host call and an empty text give an empty map. */
  static async get(key: string, { params, context }: RequestOptions = {}): Promise<JsonObject> {
    let answer: unknown
    try {
      answer = await request('ntHttpGet', key, params)
    } catch (error) {
      console.error('####### ntHttpGet error ######\n', error)
      return {}
    }
    return BaseBridge.#checkSession(answer === '' ? {} : decodeAnswer(answer), context)
  }

  static #checkSession(answer: JsonObject, context?: PageContext): JsonObject {
    if (String(answer.dm_error) === String(SESSION_EXPIRED)) BaseBridge.showLoginExpiredDialog(context)
    return answer
  }

  /** Once for each login, however many requests find the session expired. */
  static showLoginExpiredDialog(context?: PageContext): void {
    // A page that has gone shows nothing; the next request's page then tells the user.
    if (!context?.mounted || !BaseBridge.loginExpiredDialogArmed || !BaseBridge.onLoginExpired) return
    BaseBridge.loginExpiredDialogArmed = false
    BaseBridge.onLoginExpired(context)
  }
}

async function request(...[method, key, params]: Parameters<typeof askHost>): Promise<unknown> {
  const forgotten = deferred<never>()
  const timer = setTimeout(() => forgotten.reject(new Error(`No answer to ${key}`)), PATIENCE)
  const answer = askHost(method, key, params)
  return Promise.race([answer, forgotten.promise]).finally(() => clearTimeout(timer))
}
