import { Component, type ReactNode } from 'react'

/** What made a part fail has often gone by then, such as one line of a chat. */
const AGAIN = 3000

/** A part of a page that fails to draw is left out for a while; all else goes on. */
export class PartErrors extends Component<{ children: ReactNode }, { failed: boolean }> {
  override state = { failed: false }
  #timer = 0

  static getDerivedStateFromError() {
    return { failed: true }
  }

  override componentDidCatch() {
    clearTimeout(this.#timer)
    this.#timer = window.setTimeout(() => this.setState({ failed: false }), AGAIN)
  }

  override componentWillUnmount() {
    clearTimeout(this.#timer)
  }

  override render() {
    return this.state.failed ? null : this.props.children
  }
}
