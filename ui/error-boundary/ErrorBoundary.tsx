import { Component, type ReactNode } from 'react'

type ErrorBoundaryProps = {
  children: ReactNode
  /** Shown in place of what can't be drawn. */
  fallback: ReactNode
  /** With another one drawing is tried again. */
  resetKey?: unknown
}

type State = { resetKey: unknown; hasFailed: boolean }

/** Keeps an error in one piece of a page from taking the rest with it. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, State> {
  override state: State = { resetKey: this.props.resetKey, hasFailed: false }

  static getDerivedStateFromError = () => ({ hasFailed: true })

  static getDerivedStateFromProps = ({ resetKey }: ErrorBoundaryProps, state: State): State | null =>
    Object.is(resetKey, state.resetKey) ? null : { resetKey, hasFailed: false }

  override render() {
    return this.state.hasFailed ? this.props.fallback : this.props.children
  }
}
