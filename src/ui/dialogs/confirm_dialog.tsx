import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { dialogRoute, type Route, type RouteOptions } from '../../platform/pages/route'
import { TextLabel } from '../text_label'
import styles from './confirm_dialog.module.css'

export interface ConfirmDialogOptions extends Pick<RouteOptions, 'comesByItself' | 'barrierDismissible'> {
  /** Says in a word what the text is about. */
  title?: string
  onCancel?: () => void
  onConfirm?: () => void
  /** By place, "取消" and "确认" without them. Exactly one text makes a single, confirming button. */
  buttonTexts?: string[]
  /** CSS colours of the button texts, by place. */
  buttonColors?: string[]
  /** Seconds after which the dialog closes by itself. Until then its only button just closes it. */
  countdown?: number
  /** Only its buttons close it, and nothing opens above it. */
  mustBeAnswered?: boolean
}

/**
 * Asks yes or no. A tap beside the buttons closes the dialog without an answer, unless it is not `barrierDismissible`;
 * the back key does nothing. Gives the dialog's route, none when the page has gone.
 */
export function showConfirmDialog(
  context: PageContext,
  content: string,
  options: ConfirmDialogOptions = {},
): Route | null {
  return context.openOver(
    dialogRoute({
      build: () => <ConfirmDialog content={content} options={options} />,
      onBack: () => false,
      mustBeAnswered: options.mustBeAnswered,
      comesByItself: options.comesByItself,
      barrierDismissible: options.barrierDismissible ?? true,
    }),
  )
}

interface DialogButton {
  text: string
  color: string
  onTap?: () => void
}

export class ConfirmDialogState extends PageState {
  @observable accessor secondsLeft: number

  constructor(
    parent: PageState | PageContext,
    readonly options: ConfirmDialogOptions,
  ) {
    super(parent)
    this.secondsLeft = options.countdown ?? 0
  }

  protected override start(): void {
    if (this.secondsLeft <= 0) return
    this.every(1000, () => {
      this.secondsLeft -= 1
      if (this.secondsLeft === 0) this.close()
    })
  }

  get buttons(): DialogButton[] {
    const { buttonTexts, onCancel, onConfirm } = this.options
    if (this.secondsLeft > 0) {
      const button = this.#button(0, 'confirm')
      return [{ ...button, text: `${button.text} (${this.secondsLeft})` }]
    }
    if (buttonTexts?.length === 1) return [this.#button(0, 'confirm', onConfirm)]
    return [this.#button(0, 'cancel', onCancel), this.#button(1, 'confirm', onConfirm)]
  }

  choose(button: DialogButton): void {
    if (!this.context.mounted) return
    button.onTap?.()
    this.close()
  }

  close(): void {
    this.context.route.close()
  }

  #button(place: number, kind: 'cancel' | 'confirm', onTap?: () => void): DialogButton {
    const { buttonTexts, buttonColors } = this.options
    return {
      text: buttonTexts?.[place] || (kind === 'cancel' ? '取消' : '确认'),
      color: buttonColors?.[place] ?? (kind === 'cancel' ? '#a9a9a9' : '#ff464f'),
      onTap,
    }
  }
}

const ConfirmDialog = observer(function ConfirmDialog(props: {
  content: string
  options: ConfirmDialogOptions
}) {
  const state = usePageState(parent => new ConfirmDialogState(parent, props.options))
  const { barrierDismissible } = state.context.route.options
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the buttons do the same
    // biome-ignore lint/a11y/useKeyWithClickEvents: the buttons do the same
    <div className={styles.card} onClick={() => barrierDismissible && state.close()}>
      <div className={styles.content}>
        <div>
          {props.options.title && <h2 className={styles.title}>{props.options.title}</h2>}
          <TextLabel text={props.content} textAlign="center" />
        </div>
      </div>
      <div className={styles.buttons}>
        {state.buttons.map((button, place) => (
          <button
            // biome-ignore lint/suspicious/noArrayIndexKey: a button is its place
            key={place}
            type="button"
            className={styles.button}
            data-acts={barrierDismissible ? undefined : true}
            style={{ color: button.color }}
            onClick={() => state.choose(button)}
          >
            <TextLabel text={button.text} maxLines={1} />
          </button>
        ))}
      </div>
    </div>
  )
})
