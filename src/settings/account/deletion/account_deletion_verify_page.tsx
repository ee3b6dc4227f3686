/*
 * Shows the masked number of the bound phone as plain text, next to a field for the code and a
 * button that requests one. The field and its button work on the page state, which holds the code
 * and the countdown. Submitting the form runs state.submit, which applies for the deletion; the
 * submit button takes its readiness and its busy look from the same state.
 */
import { observer } from 'mobx-react-lite'
import type { PageValues } from '../../../app/router/pages'
import { usePageState } from '../../../platform/pages/page_views'
import { Button } from '../../../ui/controls/button'
import { Form } from '../../../ui/controls/form'
import { SmsCodeButton, SmsCodeInput } from '../../../ui/controls/sms_form'
import { ScrollArea } from '../../../ui/lists/scroll_area'
import { Page } from '../../../ui/page_bar'
import { maskedPhone } from '../phone/masked_phone'
import styles from './account_deletion_verify_page.module.css'
import { AccountDeletionVerifyPageState } from './account_deletion_verify_page_state'

/** Asks for a code from the bound phone before the account is deleted. */
export const AccountDeletionVerifyPage = observer(function AccountDeletionVerifyPage({
  phone,
}: PageValues['verifyDeletion']) {
  // The number is taken from the page values and not loaded again: the notice page passes on the
  // one it has just read from the binding.
  const state = usePageState(parent => new AccountDeletionVerifyPageState(parent, phone))
  return (
    <Page title="安全验证">
      <ScrollArea>
        <Form className={styles.form} onSubmit={() => void state.submit()}>
          <div className={styles.row}>
            <span className={styles.label}>绑定手机号</span>
            <span className={styles.phone}>{maskedPhone(phone)}</span>
          </div>
          <div className={styles.row}>
            验证码
            <SmsCodeInput state={state} className={styles.code} placeholder="请输入验证码" />
            <SmsCodeButton state={state} className={styles.send} />
          </div>
          <p className={styles.note}>账号注销，将视为主动放弃与该账号相关的一切</p>
          <Button submits className={styles.submit} ready={state.isComplete} busy={state.submit.busy}>
            确认注销
          </Button>
        </Form>
      </ScrollArea>
    </Page>
  )
})
