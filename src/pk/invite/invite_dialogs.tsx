import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { nameOf } from '../../models/user_info_model'
import { LinkPkService } from '../../net/pk/link_pk_service'
import { isLost } from '../../net/service_reply'
import { pause } from '../../platform/deferred'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { LevelBadge } from '../../ui/people/level_badges'
import { Avatar } from '../../ui/pictures/avatar'
import type { Invitation } from './invitations'
import styles from './invite_dialogs.module.css'
import { tellFailure } from './tell_outcome'

interface InviteDialogProps {
  /** Its message may change while the dialog is open. */
  invitation: Invitation
  /** Of the invited broadcaster's own room. */
  liveId: string
}

type Answer = 'accept' | 'refuse'

/** How long the room may take to tell of a link when the platform's answer got lost. */
const LINK_BEGINS = 2000

export class InviteAnswerState extends PageState {
  @observable accessor answer: Answer | null = null

  constructor(
    parent: PageState | PageContext,
    private readonly props: InviteDialogProps,
  ) {
    super(parent)
  }

  /** The dialog goes when the platform has taken the answer: with true when the invitation was accepted. */
  readonly respond = this.once(async (wait, answer: Answer) => {
    const { context } = this
    const { liveId, invitation } = this.props
    const invite = invitation.message
    const kind = invite.tp === 'link_invite' ? 'link' : 'pk'
    this.answer = answer
    const act = `${answer}_${kind}` as const
    const reply = await wait(
      LinkPkService.respondInvite(context, liveId, invite.u?.id ?? 0, act, invite.link_id),
    )
    if (reply.accepted) return context.route.close(answer === 'accept')
    // What was accepted all the same begins, and takes the dialog away.
    if (isLost(reply)) await wait(pause(LINK_BEGINS))
    tellFailure(reply, context)
  })
}

/** A friend asks for a link or a PK. */
export const LinkPkInviteDialog = observer(function LinkPkInviteDialog(props: InviteDialogProps) {
  const { tp, u: user } = props.invitation.message
  const title = tp === 'link_invite' ? '好友连线邀请' : '好友PK邀请'
  return (
    <section className={styles.box} aria-label={title}>
      <h2>{title}</h2>
      <div className={styles.person}>
        <Avatar url={user?.portrait} size={55} ring="#fff" />
        <p className={styles.name}>
          <span className={styles.nick}>{nameOf(user)}</span>
          <LevelBadge user={user} width={32} height={16} always />
        </p>
      </div>
      <AnswerButtons {...props} />
    </section>
  )
})

/** The linked broadcaster wants to compete. */
export function PkInLinkInviteDialog(props: InviteDialogProps) {
  const title = '对方邀请你开启PK比赛'
  return (
    <section className={`${styles.box} ${styles.short}`} aria-label={title}>
      <h2>{title}</h2>
      <AnswerButtons {...props} />
    </section>
  )
}

const AnswerButtons = observer(function AnswerButtons(props: InviteDialogProps) {
  const state = usePageState(parent => new InviteAnswerState(parent, props))
  const isBusy = (answer: Answer) => state.respond.busy && state.answer === answer
  return (
    <div className={styles.buttons}>
      <Button
        className={`${styles.button} ${styles.refuse}`}
        busy={isBusy('refuse')}
        onTap={() => void state.respond('refuse')}
      >
        拒绝
      </Button>
      <Button
        className={`${styles.button} ${styles.accept}`}
        busy={isBusy('accept')}
        onTap={() => void state.respond('accept')}
      >
        接受
      </Button>
    </div>
  )
})
