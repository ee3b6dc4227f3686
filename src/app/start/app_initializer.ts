import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { ServiceInfoInitedEvent } from '../../base/events'
import { getServiceUrl, initAopTrack, onServiceInfoInited } from '../../channels/base_channel'
import { LocationBridge } from '../../channels/location_bridge'
import { PermissionBridge } from '../../channels/permission_bridge'
import { initUploaders } from '../../channels/uploader'
import { BaseBridge } from '../../net/base_bridge'
import { pause } from '../../platform/deferred'
import { hostPort } from '../../platform/host/host_port'
import { logInfo, nativeLogError, nativeLogInfo } from '../../platform/log'
import { shared } from '../../platform/shared'
import { imageScale } from '../../ui/pictures/image_url'
import { pages } from '../pages'
import { PageTable } from '../router/pages'
import { listenPushOpens } from '../router/push_open'
import { listenMessages } from '../router/received_message'
import { AuditSwitch } from '../session/audit_switch'
import { OneKeyLoginManager } from '../session/one_key_login_manager'
import { YouthModeManager } from '../session/youth_mode_manager'
import { showLoginExpiredDialog } from './login_expired_dialog'

const { VITE_ONE_KEY_APP_KEY } = import.meta.env

/** The host learns the addresses of services a moment after its start. */
const ADDRESS_TRIES = 5
const RETRY_DELAY = 1000

/** The work that every start does beside its first page. Nothing waits for it, and no failure of it stops the app. */
export class AppInitializer {
  run(): void {
    this.registerSharedControllers()
    BaseBridge.onLoginExpired = showLoginExpiredDialog
    onServiceInfoInited(() => {
      askForReview()
      AppEventBus.fire(new ServiceInfoInitedEvent())
    })
    shared(OneKeyLoginManager)
      .init(VITE_ONE_KEY_APP_KEY, 'devloper-default')
      .catch(logFailure('one-key login'))
    this.initLogUploader().catch(() => nativeLogInfo('lorvan == ❌❌❌ initLog error!!! ❌❌❌'))
    this.initTrack().catch(() => nativeLogInfo('lorvan == ❌❌❌ initTrack error!!! ❌❌❌'))
    this.runInitialFunctions()
    listenPushOpens()
    listenMessages()
  }

  /** The instances that pages find by their class. Features register their own. */
  registerSharedControllers(): void {
    const table = shared(PageTable)
    table.pages = { ...table.pages, ...pages }
    shared(YouthModeManager)
    void shared(AuditSwitch).load()
  }

  async initLogUploader(): Promise<void> {
    const keys = ['UPLOAD_TOKEN', 'LOG_COLLECTION_STATUS_QUERY', 'LOG_COLLECTION_RESULT_UPDATE']
    const [tokenUrl = '', queryStatusUrl = '', updateResultUrl = ''] = await serviceUrls(keys)
    initUploaders({ tokenUrl, queryStatusUrl, updateResultUrl })
  }

  async initTrack(): Promise<void> {
    const [uploadUrl = ''] = await serviceUrls(['CLIENT_LOG_UPLOAD'])
    AnalyticsTracker.init(uploadUrl)
    if (hostPort.facts.platform === 'ios') initAopTrack()
  }

  /** Side by side; one that fails runs once more. */
  runInitialFunctions(): void {
    for (const run of [loadScaledImagePrefix, checkStartPermission, checkLocationPermission]) {
      run().catch(error => {
        nativeLogError(`lorvan == initialFuncs error f=${run.name} retry. ${error}`)
        setTimeout(() => run().catch(logFailure(run.name)), RETRY_DELAY)
      })
    }
  }
}

async function loadScaledImagePrefix(): Promise<void> {
  const [prefix = ''] = await serviceUrls(['IMAGE_SCALE'])
  imageScale.prefix = prefix
}

async function checkStartPermission(): Promise<void> {
  if (hostPort.facts.platform === 'android') await PermissionBridge.checkStartPermission()
}

async function checkLocationPermission(): Promise<void> {
  if (hostPort.facts.platform === 'android') await PermissionBridge.checkLocationPermission()
  else await LocationBridge.startOnceLocation()
}

/** All of the addresses. A host that lacks one after the last try may tell later that it has learnt them. */
async function serviceUrls(keys: string[]): Promise<string[]> {
  for (let run = 1; ; run++) {
    const learnt = run < ADDRESS_TRIES ? null : addressesLearnt()
    const urls: string[] = []
    for (const key of keys) urls.push((await getServiceUrl(key)) ?? '')
    if (urls.every(Boolean)) return urls
    await (learnt ?? pause(RETRY_DELAY))
  }
}

function addressesLearnt(): Promise<void> {
  return new Promise(resolve => {
    const stop = AppEventBus.on(ServiceInfoInitedEvent, () => {
      stop()
      resolve()
    })
  })
}

function askForReview(): void {
  const audit = shared(AuditSwitch)
  logInfo(`lorvan == serviceInfoInited. reviewState: ${audit.reviewing}`)
  void audit.load()
}

function logFailure(step: string): (error: unknown) => void {
  return error => nativeLogError(`lorvan == !!!!!! initialFuncs error f=${step} !!!!!! ${error}`)
}
