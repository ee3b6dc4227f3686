import { reportUncaught } from '../guarded_zone'

/** "connected": the web view does not tell how. */
type Connectivity = 'wifi' | 'mobile' | 'connected' | 'none'

/** Missing in the web views of iOS. */
type Connection = { type?: string } | undefined

/** How the phone is connected. */
export async function checkConnectivity(): Promise<Connectivity> {
  if (typeof navigator === 'undefined') return 'connected'
  const { onLine } = navigator
  const connection = navigator.connection as Connection
  if (onLine === false || connection?.type === 'none') return 'none'
  if (connection?.type === 'cellular') return 'mobile'
  return connection?.type === 'wifi' ? 'wifi' : 'connected'
}

export async function isNetworkConnected(): Promise<boolean> {
  return (await checkConnectivity()) !== 'none'
}

/** Calls the listener whenever the phone has a network again, until the function that it gives is called. */
export function onNetworkBack(listener: () => void): () => void {
  if (typeof window === 'undefined') return () => {}
  window.addEventListener('online', listener)
  return () => window.removeEventListener('online', listener)
}

/** A pause that ends as soon as the phone has a network again. */
export function pauseForNetwork(milliseconds: number): Promise<void> {
  return new Promise(done => {
    const end = () => {
      clearTimeout(timer)
      stop()
      done()
    }
    const timer = setTimeout(end, milliseconds)
    const stop = onNetworkBack(end)
  })
}

/**
 * Loads something for a view: `load` tells whether it has come, and is called again when the network is back until it
 * has. The function given back ends that.
 */
export function loadWithNetwork(load: () => Promise<boolean>): () => void {
  let stop = () => {}
  const attempt = async () => {
    stop()
    // Also heard while it loads: a request may fail after the network has come back.
    const back = new Promise<void>(resolve => {
      stop = onNetworkBack(resolve)
    })
    const loaded = await load()
    if (loaded) stop()
    else void back.then(attempt)
  }
  void attempt()
  return () => stop()
}

/** Runs something whose code comes when it is needed, or with the network. The function given back ends the wait. */
export function withCode<Code>(load: () => Promise<Code>, run: (code: Code) => void): () => void {
  return loadWithNetwork(async () => {
    const code = await load().catch(reportUncaught)
    if (code) run(code)
    return !!code
  })
}

/** Asks again for the pictures of the page that did not come. */
export function reloadMissingImages(): void {
  for (const image of document.images) {
    if (image.complete && image.naturalWidth === 0 && image.src) image.setAttribute('src', image.src)
  }
}
