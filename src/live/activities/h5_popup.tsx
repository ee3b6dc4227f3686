import { observer } from 'mobx-react-lite'
import { usePageState } from '../../platform/pages/page_views'
import { ScreenMetrics } from '../../ui/screen_metrics'
import { H5WebPage } from '../../ui/web/h5_web_page'
import styles from './h5_popup.module.css'
import { type H5PopupProps, H5PopupState } from './h5_popup_state'

/** Of the screen's height, and at least so many pixels. */
const [PART, LEAST] = [0.72, 550]

export function h5PopupHeight(): number {
  return Math.max(PART * ScreenMetrics.windowHeight, LEAST)
}

/** The page of an activity over the live, which goes on above it. */
export const H5Popup = observer(function H5Popup(props: H5PopupProps) {
  const { messenger, isAside } = usePageState(parent => new H5PopupState(parent, props))
  return (
    <section
      className={styles.popup}
      style={{ height: h5PopupHeight() }}
      data-aside={isAside || undefined}
      inert={isAside}
      aria-label="活动"
    >
      <H5WebPage messenger={messenger} />
    </section>
  )
})
