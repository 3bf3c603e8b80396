import { createContext, use, type ReactNode } from 'react'

/** What the tooltip around a control says. */
export const TooltipContentContext = createContext<ReactNode>(undefined)

/** Why a disabled control is so: it can then be reached by keyboard all the same, and says it to screen readers as well. */
export function useDisabledReason(disabled: boolean | undefined) {
  const reason = use(TooltipContentContext)
  if (!disabled || !reason) return undefined
  return { 'aria-description': typeof reason === 'string' ? reason : undefined }
}
