import { observable, observableRef } from 'mobx'
import { observer } from 'mobx-react-lite'
import { digitsIn } from '../../base/utils/common_util'
import type { UserInfoModel } from '../../models/user_info_model'
import { sendChange } from '../../net/changes'
import { InviteActivityNetManager } from '../../net/hall/invite_activity'
import { UserNetManager } from '../../net/people/user_net_manager'
import { reasonOf, textWithCode } from '../../net/service_reply'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageContext, usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { Form } from '../../ui/controls/form'
import { TextField } from '../../ui/controls/text_field'
import { Sheet, showSheet } from '../../ui/dialogs/sheet'
import { showToast } from '../../ui/dialogs/toast'
import { Avatar } from '../../ui/pictures/avatar'
import styles from './guardian_bind_prompt.module.css'

interface GuardianBindPromptProps {
  anchorId: number
  onBound: () => void
}

/** Asks whom the user wants to guard. */
export function GuardianBindPrompt({ anchorId, onBound }: GuardianBindPromptProps) {
  const context = usePageContext()
  const confirm = (uid: number) =>
    showSheet(context, () => <GuardianBindPanel uid={uid} onBound={onBound} />, {
      barrierDismissible: false,
      onBack: () => false,
    })
  return (
    <div className={styles.prompt}>
      <p>绑定主播的uid后完成以下全部任务领取奖励</p>
      <div className={styles.buttons}>
        <Button look="yellow" onTap={() => confirm(anchorId)}>
          一键绑定当前主播
        </Button>
        <Button look="white" onTap={() => showSheet(context, () => <GuardianUidInput onConfirm={confirm} />)}>
          绑定守护主播
        </Button>
      </div>
    </div>
  )
}

class GuardianUidInputState extends PageState {
  @observable accessor uid = ''
}

const GuardianUidInput = observer(function GuardianUidInput(props: { onConfirm: (uid: number) => void }) {
  const state = usePageState(parent => new GuardianUidInputState(parent))
  const submit = () => {
    const uid = Number(state.uid)
    // Nobody has a number beyond these.
    if (!Number.isSafeInteger(uid) || uid === 0) {
      showToast(state.uid ? '请输入正确的uid' : 'uid不能为空', state.context)
      return
    }
    state.context.route.close()
    props.onConfirm(uid)
  }
  return (
    <Sheet title="请填写守护主播的uid">
      <Form className={styles.panel} onSubmit={submit}>
        <TextField
          className={styles.input}
          inputMode="numeric"
          aria-label="主播uid"
          value={state.uid}
          clean={digitsIn}
          onTyped={text => {
            state.uid = text
          }}
        />
        <Button submits look="accent" size="large" className={styles.wide}>
          确认绑定
        </Button>
      </Form>
    </Sheet>
  )
})

export class GuardianBindPanelState extends PageState {
  @observableRef accessor user: UserInfoModel | null = null

  constructor(
    parent: PageState | PageContext,
    readonly uid: number,
    readonly onBound: () => void,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.load()
  }

  readonly load = this.latest(async wait => {
    const reply = await wait(UserNetManager.loadUserInfo(this.uid, this.context))
    if (reply.accepted) {
      this.user = reply.record
      return
    }
    showToast(textWithCode(reply), this.context)
    this.context.route.close()
  })

  readonly bind = this.once(async wait => {
    const { uid, context } = this
    const reply = await wait(
      sendChange({
        about: 'guardian',
        send: () => InviteActivityNetManager.bindAnchor(uid, context),
        ask: () => InviteActivityNetManager.loadActivityStatus(uid, context),
        isDone: ({ data }) => data?.user_info?.id === uid,
        onDone: this.onBound,
      }),
    )
    if (!reply.accepted) {
      showToast(reasonOf(reply, '服务器似乎开小差了，请检查网络连接~'), context)
      // Somebody may be guarded already.
      if (reply.answered) this.onBound()
    }
    context.route.close()
  })
}

/** It cannot be changed later, so the user sees first who it is. */
const GuardianBindPanel = observer(function GuardianBindPanel(props: { uid: number; onBound: () => void }) {
  const state = usePageState(parent => new GuardianBindPanelState(parent, props.uid, props.onBound))
  const { user, bind, context } = state
  return (
    <Sheet>
      <div className={styles.panel}>
        <Avatar url={user?.portrait} size={72} />
        <p className={styles.nick}>{user?.nick}</p>
        <p className={styles.uid}>{user?.id}</p>
        <div className={styles.buttons}>
          <Button look="outline" size="large" onTap={() => context.route.close()}>
            重新绑定
          </Button>
          <Button
            look="accent"
            size="large"
            ready={user !== null}
            busy={bind.busy}
            onTap={() => user && void bind()}
          >
            确认绑定
          </Button>
        </div>
        <p className={styles.uid}>确认后不可修改</p>
      </div>
    </Sheet>
  )
})
