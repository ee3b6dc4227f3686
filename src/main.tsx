import { configure } from 'mobx'
import './ui/theme.css'
import { PageTable } from './app/router/pages'
import { reportError } from './app/start/error_reporter'
import { firstPages } from './app/start/first_pages'
import { chooseInitialRoute } from './app/start/initial_route'
import { startApp } from './app/start/start_app'
import { guardUncaughtErrors, reportUncaught } from './platform/guarded_zone'
import { loadWithNetwork, onNetworkBack, reloadMissingImages } from './platform/host/connectivity'
import { findTransport, hostPort } from './platform/host/host_port'
import { windowMetrics } from './platform/host/window_metrics'
import { shared } from './platform/shared'

// State classes change their own fields; there are no actions to enforce.
configure({ enforceActions: 'never' })

async function main(): Promise<void> {
  guardUncaughtErrors(error => reportError({ error }))
  await hostPort.connect(await findTransport())
  const measured = windowMetrics.read()
  onNetworkBack(reloadMissingImages)
  shared(PageTable).pages = firstPages
  const initialized = initializeApp()
  await startApp(await chooseInitialRoute(), Promise.all([initialized, measured]))
}

/** Its code comes beside the first page's, and where it does not, with the network. Ends with the first try. */
function initializeApp(): Promise<void> {
  return new Promise(tried => {
    loadWithNetwork(async () => {
      const code = await import('./app/start/app_initializer').catch(reportUncaught)
      if (code) new code.AppInitializer().run()
      tried()
      return !!code
    })
  })
}

void main()
