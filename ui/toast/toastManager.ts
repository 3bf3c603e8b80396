import { createContext, use, type ReactNode } from 'react'

export type Toast = {
  title: string
  /** Failures carry the error's text here. */
  description?: string
  /** Without a type the toast has no icon. */
  type?: 'success' | 'danger'
  /** Milliseconds until it leaves by itself. */
  timeout?: number
  /** Puts a button on the toast. */
  actionProps?: { children: ReactNode; onClick: () => void }
}

export type ToastManager = {
  /** Shows the toast and returns its id. */
  add(toast: Toast): string
  close(id: string): void
}

export const ToastManagerContext = createContext<ToastManager | null>(null)

/** The window's toasts. The value stays the same, so using it never renders a component again. */
export function useToastManager(): ToastManager {
  const manager = use(ToastManagerContext)
  if (!manager) throw new Error('useToastManager needs a ToastProvider above it')
  return manager
}
