import type { PageContext } from '../../platform/pages/page_state'
import { bottomPopupRoute, type Route } from '../../platform/pages/route'
import styles from './action_sheet.module.css'

export interface ActionSheetAction {
  label: string
  /** Runs when the sheet has been told to close, so that it may open a page or another sheet. */
  onTap?: () => void
  /** CSS colour of the label. */
  color?: string
  /** The one that most people want: set in bold. */
  isDefault?: boolean
  /** What cannot be taken back: set in red. */
  isDestructive?: boolean
  /** What is done to somebody at once, as all that cannot be taken back: see `useTapGuard`. */
  acts?: boolean
}

interface ActionSheetOptions {
  title?: string
  message?: string
  /** Apart from the others, below them; "取消" without one. */
  cancel?: ActionSheetAction
  /** For sheets over a live room. */
  dark?: boolean
}

/** Offers a choice at the lower edge. A tap beside it and the back key close it without an answer. */
export function showActionSheet(
  context: PageContext,
  actions: ActionSheetAction[],
  options: ActionSheetOptions = {},
): void {
  context.openOver(
    bottomPopupRoute({
      barrierColor: 'rgba(0, 0, 0, 0.4)',
      build: route => <ActionSheet route={route} actions={actions} options={options} />,
    }),
  )
}

function ActionSheet(props: { route: Route; actions: ActionSheetAction[]; options: ActionSheetOptions }) {
  const { route, actions, options } = props
  const { title, message, cancel = { label: '取消', isDefault: true }, dark } = options
  const choose = (action: ActionSheetAction) => {
    if (!route.alive) return
    route.close()
    action.onTap?.()
  }
  return (
    <div className={styles.sheet} data-surface={dark ? 'dark' : undefined}>
      <div className={styles.group}>
        {(title || message) && (
          <div className={styles.head}>
            {title && <p className={styles.title}>{title}</p>}
            {message && <p>{message}</p>}
          </div>
        )}
        <div className={styles.rows}>
          {actions.map((action, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a sheet's rows never change
            <ActionRow key={place} action={action} onChoose={choose} />
          ))}
        </div>
      </div>
      <div className={`${styles.group} ${styles.cancel}`}>
        <ActionRow action={cancel} onChoose={choose} />
      </div>
    </div>
  )
}

function ActionRow(props: { action: ActionSheetAction; onChoose: (action: ActionSheetAction) => void }) {
  const { action, onChoose } = props
  return (
    <button
      type="button"
      className={styles.row}
      data-acts={action.acts || action.isDestructive || undefined}
      data-default={action.isDefault || undefined}
      data-destructive={action.isDestructive || undefined}
      style={{ color: action.color }}
      onClick={() => onChoose(action)}
    >
      {action.label}
    </button>
  )
}
