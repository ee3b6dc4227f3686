import { configure } from 'mobx'
import './ui/theme.css'
import { pages } from './app/pages'
import { PageTable } from './app/router/pages'
import { AppInitializer } from './app/start/app_initializer'
import { reportError } from './app/start/error_reporter'
import { chooseInitialRoute } from './app/start/initial_route'
import { startApp } from './app/start/start_app'
import { onNetworkBack, reloadMissingImages } from './platform/connectivity'
import { guardUncaughtErrors } from './platform/guarded_zone'
import { findTransport, hostPort } from './platform/host_port'
import { shared } from './platform/shared'
import { windowMetrics } from './platform/window_metrics'

// State classes change their own fields; there are no actions to enforce.
configure({ enforceActions: 'never' })

async function main(): Promise<void> {
  guardUncaughtErrors(error => reportError({ error }))
  await hostPort.connect(await findTransport())
  windowMetrics.read()
  onNetworkBack(reloadMissingImages)
  shared(PageTable).pages = pages
  new AppInitializer().run()
  await startApp(await chooseInitialRoute())
}

void main()
