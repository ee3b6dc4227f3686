import { observer } from 'mobx-react-lite'
import { Button } from '../../ui/controls/button'
import { RealNameForm } from '../../ui/people/real_name_form'
import type { RealNameFormState } from '../../ui/people/real_name_form_state'
import styles from './anchor_apply_identity_step.module.css'

/** Asks who the applicant is. What has been verified before only needs a tap. */
export const AnchorApplyIdentityStep = observer(function AnchorApplyIdentityStep({
  state,
}: {
  state: RealNameFormState
}) {
  return (
    <>
      <p className={styles.notice}>
        根据相关法律，直播需要实名认证，实名认证不涉及金钱账户 认证信息星澜会严格保密！
      </p>
      <RealNameForm state={state}>
        <Button
          submits
          look="accent"
          className={styles.next}
          ready={state.isComplete}
          busy={state.submit.busy}
        >
          下一步
        </Button>
      </RealNameForm>
    </>
  )
})
