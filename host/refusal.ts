/** A service's "no", with the code and the message that the client gets. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = 1,
  ) {
    super(message)
  }
}

export const sessionExpired = () => new Refusal('登录已过期，请重新登录', 604)
