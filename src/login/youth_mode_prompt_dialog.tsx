import { usePageContext } from '../platform/pages/page_views'
import { ArrowIcon } from '../ui/controls/settings_row_item'
import { Icon } from '../ui/pictures/icon'
import styles from './youth_mode_prompt_dialog.module.css'

interface YouthModePromptDialogProps {
  /** Called when the dialog has closed itself. */
  onEnter?: () => void
  onDismiss?: () => void
}

/** Offers youth mode, once a day. A tap beside the card is a "我知道了". */
export function YouthModePromptDialog({ onEnter, onDismiss }: YouthModePromptDialogProps) {
  const { route } = usePageContext()
  const enter = () => {
    if (!route.alive) return
    route.close()
    onEnter?.()
  }
  const dismiss = () => {
    if (!route.alive) return
    onDismiss?.()
    route.close()
  }
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the button does the same
    // biome-ignore lint/a11y/useKeyWithClickEvents: the button does the same
    <div className={styles.layer} onClick={event => event.target === event.currentTarget && dismiss()}>
      <div className={styles.card}>
        <Icon name="youngsters_mode_dialog_top" size={[270, 135]} fit="fill" />
        <p className={styles.text}>
          为了呵护未成年人的健康成长，星澜直播平台特别推出青少年模式，在该模式下部分功能无法正常使用，请监护人主动选择，并设置监护密码。
        </p>
        <button type="button" className={styles.enter} onClick={enter}>
          进入青少年模式
          <ArrowIcon size={21} />
        </button>
        <button type="button" className={styles.dismiss} onClick={dismiss}>
          我知道了
        </button>
      </div>
    </div>
  )
}
