import { createRoot } from 'react-dom/client'
import { guardUncaughtErrors } from './platform/guarded_zone'
import { findTransport, hostPort } from './platform/host_port'
import { Navigator } from './platform/navigator'
import { NavigatorView } from './platform/navigator_view'
import { pageRoute } from './platform/route'
import { windowMetrics } from './platform/window_metrics'

async function main(): Promise<void> {
  guardUncaughtErrors(error => console.error(error))
  await hostPort.connect(await findTransport())
  windowMetrics.read()
  const navigator = new Navigator()
  navigator.push(pageRoute({ name: '/', build: () => '星澜直播' }))
  createRoot(document.getElementById('root') as HTMLElement).render(<NavigatorView navigator={navigator} />)
}

void main()
