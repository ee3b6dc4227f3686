import { windowMetrics } from '../platform/host/window_metrics'

/** The window in CSS pixels, as it was at start: it does not follow a rotation or a keyboard. */
export const ScreenMetrics = {
  get windowWidth() {
    return windowMetrics.width
  },
  get windowHeight() {
    return windowMetrics.height
  },
  /** What the status bar covers. */
  get topInset() {
    return windowMetrics.topInset
  },
  /** What the home indicator covers. */
  get bottomInset() {
    return windowMetrics.bottomInset
  },
}

/** A length of the designs, which are drawn for a screen 375 wide, on this screen. */
export function scaleToScreenWidth(length: number): number {
  return (windowMetrics.width / 375) * length
}
