/*
 * Moves a page through its own history, and does nothing at either end of it.
 */
import type { WebContents } from 'electron'

export function goBack({ navigationHistory }: WebContents): void {
  if (navigationHistory.canGoBack()) navigationHistory.goBack()
}

export function goForward({ navigationHistory }: WebContents): void {
  if (navigationHistory.canGoForward()) navigationHistory.goForward()
}
