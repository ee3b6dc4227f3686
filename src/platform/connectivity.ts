export type Connectivity = 'wifi' | 'mobile' | 'none'

interface ConnectedNavigator extends Navigator {
  /** Missing in the web views of iOS. */
  connection?: { type?: string }
}

/** How the phone is connected. Where the web view does not tell the kind, a connection counts as Wi-Fi. */
export async function checkConnectivity(): Promise<Connectivity> {
  const { onLine, connection } = navigator as ConnectedNavigator
  if (onLine === false || connection?.type === 'none') return 'none'
  return connection?.type === 'cellular' ? 'mobile' : 'wifi'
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
