import { Component, type ReactNode } from 'react'
import { onNetworkBack } from '../host/connectivity'
import styles from './route_errors.module.css'

interface RouteErrorsProps {
  /** Leaves the page; none for the last one, or for a part of one. */
  onBack?: (() => void) | undefined
  children: ReactNode
}

/** A page that fails to load or to draw leaves the rest of the app alone. It is tried again at a tap or with the network. */
export class RouteErrors extends Component<RouteErrorsProps, { failed: boolean }> {
  override state = { failed: false }
  #stop = () => {}

  static getDerivedStateFromError() {
    return { failed: true }
  }

  override componentDidUpdate() {
    this.#stop()
    if (this.state.failed) this.#stop = onNetworkBack(this.#retry)
  }

  override componentWillUnmount() {
    this.#stop()
  }

  #retry = () => this.setState({ failed: false })

  override render() {
    const { onBack, children } = this.props
    if (!this.state.failed) return children
    return (
      <div className={styles.failed}>
        <button type="button" className={styles.retry} onClick={this.#retry}>
          网络请求失败，点击重试
        </button>
        {onBack && (
          <button type="button" className={styles.back} onClick={onBack}>
            返回
          </button>
        )}
      </div>
    )
  }
}
