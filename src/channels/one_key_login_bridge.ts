import { bool, type Field, int, type JsonObject, newRecord, readRecord, record, text } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'
import { logInfo } from '../platform/log'

const channel = new MethodChannel('jverify')

const ResultReply = record({ result: bool.or(false) })
/** `message` holds the login token of a successful `loginAuth`. */
const CodeReply = record({ code: int.or(0), message: text.or('') })
/** `phone` is masked; `operator` is "CM", "CU" or "CT". */
const PreLoginReply = record({ code: int.or(0), phone: text.or(''), operator: text.or('') })

/** The carriers' one-key login kit, which lives in the host. */
export class OneKeyLoginBridge {
  /** Code 8000 means that the kit is ready. */
  static setup(appKey: string, appChannel: string) {
    return ask('setup', CodeReply, { appKey, channel: appChannel, useIDFA: null, timeout: 5000 })
  }

  static setDebugMode(): void {
    channel.send('setDebugMode', { debug: true })
  }

  static async isInitSuccess(): Promise<boolean> {
    return (await ask('isInitSuccess', ResultReply)).result
  }

  /** Whether the SIM card and the network allow a one-key login. */
  static async checkVerifyEnable(): Promise<boolean> {
    return (await ask('checkVerifyEnable', ResultReply)).result
  }

  /** Fetches the masked number ahead of the login; code 7000 is success. The kit takes 3 to 10 seconds as a limit. */
  static preLogin(timeOut = 5000) {
    return ask('preLogin', PreLoginReply, timeOut >= 3000 && timeOut <= 10000 ? { timeOut } : {})
  }

  /** Opens the carrier's own page, on which the user agrees. Code 6000 is success. */
  static loginAuth() {
    return ask('loginAuth', CodeReply, { autoDismiss: true, timeout: 10000 })
  }

  static clearPreLoginCache(): void {
    channel.send('clearPreLoginCache')
  }
}

/** An answer without a value, or an unreadable one, counts as a refusal. */
async function ask<T>(
  method: string,
  reader: Field<T>,
  args: JsonObject | null = null,
): Promise<NonNullable<T>> {
  logInfo(`lorvan == jverify ${method}`)
  const answer = await channel.invoke(method, args)
  return (answer ? readRecord(reader, answer) : null) ?? newRecord(reader)
}
