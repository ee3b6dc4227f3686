import { observer } from 'mobx-react-lite'
import { type ActivityAnchorInfo, type ActivityTask, RewardStatus } from '../../net/hall/invite_activity'
import { usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import { localImageUrl } from '../../ui/pictures/image_url'
import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './bind_anchor_page.module.css'
import { BindAnchorPageState } from './bind_anchor_page_state'
import { GuardianBindPrompt } from './guardian_bind_prompt'
import { TaskCountdownView } from './task_countdown_view'

const art = (name: string) => `activity_invite_guard_page_${name}`

/** A viewer guards one broadcaster, does something for them, and gets a gift for it. */
export const BindAnchorPage = observer(function BindAnchorPage({ anchorId }: { anchorId: number }) {
  const state = usePageState(parent => new BindAnchorPageState(parent, anchorId))
  const { info, failure } = state
  const status = info?.status ?? null
  return (
    <section
      className={styles.sheet}
      aria-label="守护主播"
      style={{ backgroundImage: `url(assets/images/lvlive_${art('bg')}.jpg)` }}
    >
      <ScrollArea className={styles.scroll}>
        <div className={styles.page}>
          <Icon className={styles.title} name={art('head')} label="守护星主播" />
          <button
            type="button"
            className={styles.details}
            data-reach
            style={{ backgroundImage: `url(${localImageUrl(art('rules_bg'))})` }}
            onClick={state.openDetails}
          >
            活动详情
          </button>
          {!info && !failure && <ProgressRing size={28} />}
          {failure?.text && (
            <div className={styles.failure}>
              <p>{failure.text}</p>
              <Button look="white" onTap={() => void state.reload()}>
                刷新
              </Button>
            </div>
          )}
          {info && status === 0 && <TaskCountdownView task={info} onEnd={() => void state.reload()} />}
          {status === 3 && <GuardianBindPrompt anchorId={anchorId} onBound={() => void state.reload()} />}
          {(status === 0 || status === 1) && <GuardianAnchorCard anchor={info?.user_info ?? null} />}
          {info && status !== 2 && (
            <div className={styles.cards}>
              <GuardianTaskList tasks={info.task_list} />
              <GuardianRewardCard state={state} />
            </div>
          )}
          {status === 2 && (
            <div className={styles.ended}>
              <Icon name={art('expired')} />
              <p>你已参与过活动，未得奖励，{'\n'}去看看其他活动吧</p>
            </div>
          )}
        </div>
      </ScrollArea>
    </section>
  )
})

function GuardianAnchorCard({ anchor }: { anchor: ActivityAnchorInfo | null }) {
  return (
    <div className={styles.card}>
      <Icon className={styles.ribbon} name={art('anchor')} />
      <div className={styles.anchor}>
        <Avatar url={anchor?.thumb} size={48} />
        <span className={styles.name}>
          {anchor?.name}
          <small>{anchor?.id ?? 0}</small>
        </span>
      </div>
    </div>
  )
}

function GuardianTaskList({ tasks }: { tasks: readonly ActivityTask[] }) {
  return (
    <div className={styles.card} data-wide>
      <Icon className={styles.ribbon} name={art('tasks')} />
      <ol className={styles.tasks}>
        {tasks.map(({ task_name, target_count, current_count, unit, task_status, tips }, place) => (
          <li key={task_name}>
            {place + 1}.{task_name}
            <strong>{target_count}</strong>
            {unit}
            <span>{task_status ? '(已完成)' : ` ${current_count ?? ''}/${target_count ?? ''}`}</span>
            {tips && <small>{tips}</small>}
          </li>
        ))}
      </ol>
    </div>
  )
}

const GuardianRewardCard = observer(function GuardianRewardCard({ state }: { state: BindAnchorPageState }) {
  const { button_status, gift_url, gift_type, num } = state.info?.reward ?? {}
  return (
    <div className={styles.card}>
      <Icon className={styles.ribbon} name={art('reward')} />
      <div className={styles.reward}>
        <NetworkImage url={gift_url} width={56} height={56} fit="contain" fallback={null} />
        {gift_type}X{num ?? 0}
        <Button
          look="yellow"
          size="small"
          ready={button_status === RewardStatus.ready}
          busy={state.receive.busy}
          onTap={() => void state.receive()}
        >
          {button_status === RewardStatus.received ? '已领取' : '领取'}
        </Button>
      </div>
    </div>
  )
})
