import { ScreenMetrics } from '../../ui/screen_metrics'

/** Of one cell of the panel's grid. Four lie beside one another, two below. */
export function giftGridItemHeight(): number {
  return ScreenMetrics.windowWidth / 4 / 0.88
}

/** With what the home indicator covers. Others use it to keep above the open panel. */
export function giftPanelHeight(): number {
  return 2 * giftGridItemHeight() + 35 + 30 + 16 + 40 + 8 + ScreenMetrics.bottomInset
}
