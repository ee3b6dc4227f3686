import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { AppRouter } from '../app/router/app_router'
import type { FirstPageName, PageValues } from '../app/router/pages'
import { UserManager } from '../app/session/user_manager'
import { YouthModeManager } from '../app/session/youth_mode_manager'
import { digitsIn } from '../base/utils/common_util'
import type { Wait } from '../platform/lifetime'
import { PageContext, PageState } from '../platform/pages/page_state'
import { usePageContext, usePageState } from '../platform/pages/page_views'
import { shared } from '../platform/shared'
import { Form } from '../ui/controls/form'
import { ArrowIcon } from '../ui/controls/settings_row_item'
import { showConfirmDialog } from '../ui/dialogs/confirm_dialog'
import { showToast } from '../ui/dialogs/toast'
import { ScrollArea } from '../ui/lists/scroll_area'
import { Page } from '../ui/page_bar'
import { GUARDIAN_CODE_LENGTH, GuardianCodeInput } from './guardian_code_input'
import styles from './youth_mode_password_page.module.css'

type YouthModePasswordPageProps = PageValues['youthPassword']

export class YouthModePasswordPageState extends PageState {
  @observable accessor code = ''

  constructor(
    parent: PageState | PageContext,
    readonly props: YouthModePasswordPageProps,
  ) {
    super(parent)
  }

  /** Takes the typed text. The password is looked at as soon as it is complete; a wrong one stays to be mended. */
  changeCode = (text: string): void => {
    const code = digitsIn(text).slice(0, GUARDIAN_CODE_LENGTH)
    if (code === this.code || this.onCodeChanged.busy) return
    this.code = code
    if (code.length === GUARDIAN_CODE_LENGTH) void this.onCodeChanged(code)
  }

  onCodeChanged = this.once(async (wait, code: string) => {
    const { turnOff, firstPassword } = this.props
    if (turnOff) await this.#disable(wait, code)
    else if (firstPassword === undefined) await this.#askAgain(wait, code)
    else if (code !== firstPassword) showToast('两次密码输入不一致，请重试', this.context)
    else if (await wait(shared(YouthModeManager).enable(code)))
      this.#leaveFor('/young', '已开启青少年模式', '重新打开应用后青少年模式将关闭')
  })

  async #disable(wait: Wait, code: string): Promise<void> {
    if (!(await wait(shared(YouthModeManager).disable(code))))
      return showToast('监护密码不正确，请重试', this.context)
    // Nobody is logged in where the stored user could not be read.
    const page = shared(UserManager).hasPositiveUid() ? '/main' : '/login'
    this.#leaveFor(page, '已关闭青少年模式', '重新打开应用后青少年模式将再次开启')
  }

  #leaveFor(name: FirstPageName, change: string, otherwise: string): void {
    const route = AppRouter.resetTo(this.context, name)
    const text = `${change}，但手机存储空间不足，未能保存：${otherwise}。`
    if (shared(YouthModeManager).isKept) showToast(change, this.context)
    else showConfirmDialog(new PageContext(this.context.navigator, route), text, { buttonTexts: ['知道了'] })
  }

  /** Who comes back from the second page starts anew. */
  async #askAgain(wait: Wait, firstPassword: string): Promise<void> {
    await wait(AppRouter.visitPage(this.context, 'youthPassword', { turnOff: false, firstPassword }))
    this.code = ''
  }
}

/** Asks for the guardian's password. */
export const YouthModePasswordPage = observer(function YouthModePasswordPage(
  props: YouthModePasswordPageProps,
) {
  const state = usePageState(parent => new YouthModePasswordPageState(parent, props))
  const title = `请${props.firstPassword === undefined ? '' : '再次'}输入监护密码`
  return (
    <Page title="青少年模式">
      <ScrollArea>
        <Form className={styles.body}>
          <h2 className={styles.title}>{title}</h2>
          <GuardianCodeInput label={title} code={state.code} onChanged={state.changeCode} />
          {props.turnOff && <ForgottenPassword />}
        </Form>
      </ScrollArea>
    </Page>
  )
})

function ForgottenPassword() {
  const context = usePageContext()
  return (
    <button
      type="button"
      className={styles.forgotten}
      onClick={() => showToast('请联系客服邮箱，或关注公众号留言', context)}
    >
      忘记密码
      <ArrowIcon size={20} />
    </button>
  )
}
