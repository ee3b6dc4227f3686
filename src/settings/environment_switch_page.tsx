/*
 * Shows which environment the shared EnvironmentSwitcher is on and switches it when the row is
 * tapped. The page's own state only runs the switch and reports a failure; the value shown is read
 * from the switcher.
 */
import { observer } from 'mobx-react-lite'
import { EnvironmentSwitcher } from '../app/session/environment_switcher'
import { REQUEST_FAILED } from '../net/service_reply'
import { PageState } from '../platform/pages/page_state'
import { usePageState } from '../platform/pages/page_views'
import { shared } from '../platform/shared'
import { SettingsRowItem } from '../ui/controls/settings_row_item'
import { showToast } from '../ui/dialogs/toast'
import { PageBar } from '../ui/page_bar'
import styles from './environment_switch_page.module.css'

class EnvironmentSwitchPageState extends PageState {
  /**
   * Whatever the switch throws ends here as one and the same toast, so the row that calls this
   * need not handle an error.
   */
  switchEnvironment = this.once(async wait => {
    try {
      await wait(shared(EnvironmentSwitcher).switchEnvironment())
    } catch {
      showToast(REQUEST_FAILED, this.context)
    }
  })
}

/** For testers; the login page offers it in builds for load tests. */
export const EnvironmentSwitchPage = observer(function EnvironmentSwitchPage() {
  const state = usePageState(parent => new EnvironmentSwitchPageState(parent))
  // Only a stressTest of exactly false hides the row. While isTest is null, the row shows '--'
  // instead of either environment.
  const { isTest, stressTest } = shared(EnvironmentSwitcher)
  return (
    <>
      <PageBar title="测试功能" />
      <div className={styles.list}>
        {stressTest !== false && (
          <SettingsRowItem
            title="环境切换"
            valueText={isTest === null ? '--' : isTest ? '测试' : '正式'}
            showArrow={false}
            onTap={state.switchEnvironment}
          />
        )}
      </div>
    </>
  )
})
