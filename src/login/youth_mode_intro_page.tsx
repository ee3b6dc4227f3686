import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { AppRouter } from '../app/router/app_router'
import { UserManager } from '../app/session/user_manager'
import { type PageContext, PageState } from '../platform/pages/page_state'
import { usePageState } from '../platform/pages/page_views'
import { shared } from '../platform/shared'
import { Button } from '../ui/controls/button'
import { copyTextWithToast } from '../ui/controls/copy_text'
import { ScrollArea } from '../ui/lists/scroll_area'
import { Page } from '../ui/page_bar'
import { Icon } from '../ui/pictures/icon'
import styles from './youth_mode_intro_page.module.css'

const { VITE_SERVICE_EMAIL: SERVICE_EMAIL, VITE_OFFICIAL_ACCOUNT: OFFICIAL_ACCOUNT } = import.meta.env

const INTRODUCTION =
  '在青少年模式中，将对以下行为限制：\n\n1.将对青少年的充值行为进行限制，充值功能不可用。\n2.将对青少年的送礼行为进行限制，送礼功能不可用。\n3.将对青少年的直播间聊天行为进行限制，直播间功能不可用。\n\n要开启青少年模式，需要设置独立的监护密码，设置密码后需要牢记密码，输入密码方可解除该模式'

class YouthModeIntroPageState extends PageState {
  @observable accessor uid: number | null = null

  constructor(
    parent: PageState | PageContext,
    readonly youthModeOn: boolean,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.#loadUid()
  }

  /** A start in youth mode has not looked for the user yet. */
  #loadUid = this.once(async wait => {
    if (await wait(shared(UserManager).restore())) this.uid = shared(UserManager).currentUser?.id ?? null
  })

  openPasswordPage = (): void => {
    AppRouter.openPage(this.context, 'youthPassword', { turnOff: this.youthModeOn })
  }
}

/** Explains youth mode and leads to switching it on or off. While it is on, this is the only page of the app. */
export const YouthModeIntroPage = observer(function YouthModeIntroPage(props: { youthModeOn: boolean }) {
  const state = usePageState(parent => new YouthModeIntroPageState(parent, props.youthModeOn))
  const { youthModeOn, uid, context } = state
  return (
    <Page title="青少年模式" showBack={!youthModeOn}>
      <ScrollArea className={styles.scroll}>
        <div className={styles.band}>
          <Icon name="youngsters_mode_page_header" size={70} />
          <p className={styles.name}>
            青少年模式
            <span className={styles.status}>{youthModeOn ? '已开启' : '未开启'}</span>
          </p>
        </div>
        <div className={styles.text}>
          <p>{INTRODUCTION}</p>
          <button type="button" onClick={() => copyTextWithToast(context, SERVICE_EMAIL, '邮箱已复制')}>
            客服邮箱：{SERVICE_EMAIL}
          </button>
          <button type="button" onClick={() => copyTextWithToast(context, OFFICIAL_ACCOUNT, '公众号已复制')}>
            公众号：{OFFICIAL_ACCOUNT}
          </button>
        </div>
        <p className={styles.uid}>{youthModeOn && uid !== null && `星澜ID：${uid}`}</p>
        <Button className={styles.switch} onTap={state.openPasswordPage}>
          {youthModeOn ? '关闭' : '开启'}青少年模式
        </Button>
      </ScrollArea>
    </Page>
  )
})
