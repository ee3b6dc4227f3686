/*
 * Puts the shared RealNameForm on a page of its own. The form's state gets the user's id and a
 * callback that closes this route once the name is verified. The submit button is handed to the
 * form as its child and looks busy while the state's submit runs.
 */
import { observer } from 'mobx-react-lite'
import { UserManager } from '../../../app/session/user_manager'
import { usePageContext, usePageState } from '../../../platform/pages/page_views'
import { shared } from '../../../platform/shared'
import { Button } from '../../../ui/controls/button'
import { ScrollArea } from '../../../ui/lists/scroll_area'
import { Page } from '../../../ui/page_bar'
import { RealNameForm } from '../../../ui/people/real_name_form'
import { RealNameFormState } from '../../../ui/people/real_name_form_state'
import styles from './real_name_page.module.css'

/** Asks who the user is. It closes when that is verified. */
export const RealNameVerifyPage = observer(function RealNameVerifyPage() {
  const { route } = usePageContext()
  // With nobody logged in this is 0, so the form's state gets a number in either case.
  const uid = shared(UserManager).currentUser?.id ?? 0
  const state = usePageState(
    parent => new RealNameFormState(parent, { uid, onVerified: () => route.close() }),
  )
  return (
    <Page className={styles.page} title="实名认证">
      <p className={styles.law}>根据相关法规，实名认证后您才能开启直播</p>
      <ScrollArea className={styles.form}>
        <RealNameForm state={state}>
          <Button submits look="yellow" size="large" className={styles.submit} busy={state.submit.busy}>
            提交
          </Button>
        </RealNameForm>
      </ScrollArea>
    </Page>
  )
})
