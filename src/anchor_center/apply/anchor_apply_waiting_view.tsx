import { AppRouter } from '../../app/router/app_router'
import { UserManager } from '../../app/session/user_manager'
import { usePageContext } from '../../platform/pages/page_views'
import { shared } from '../../platform/shared'
import { Button } from '../../ui/controls/button'
import styles from './anchor_apply_waiting_view.module.css'

/** Everything is with the platform now. */
export function AnchorApplyWaitingView() {
  const context = usePageContext()
  const uid = shared(UserManager).currentUser?.id ?? 0
  return (
    <div className={styles.view}>
      <p className={styles.done}>
        <img src="assets/images/lv_anchorin_finshed.png" alt="" />
        提交成功
      </p>
      <p className={styles.text}>
        宝宝你的开通申请小澜已经收到了，将于两个工作日内完成审核，审核结果会通过手机短信发送，请您耐心等待。
        {'\n\n'}小澜提示：完善资料会吸引更多人关注你！
      </p>
      <Button
        look="accent"
        className={styles.button}
        onTap={() => AppRouter.openPage(context, 'profileEdit', { uid, enter: '2' })}
      >
        完善资料
      </Button>
    </div>
  )
}
