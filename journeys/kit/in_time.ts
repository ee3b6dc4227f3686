const PATIENCE = 30_000

/** Gives an end to what would wait for ever: a page that hangs answers neither a script nor a touch. */
export function inTime<T>(work: Promise<T>, awaited: string): Promise<T> {
  const failure = new Error(`Waited in vain for ${awaited}`)
  return new Promise((resolve, reject) => {
    const end = setTimeout(reject, PATIENCE, failure)
    work.then(resolve, reject).finally(() => clearTimeout(end))
  })
}
