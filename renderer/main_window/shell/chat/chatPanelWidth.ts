const KEY = 'chat-panel-width'

export const CHAT_PANEL_DEFAULT_WIDTH = 400
export const CHAT_PANEL_MIN_WIDTH = 320
export const CHAT_PANEL_MAX_WIDTH = 640

/** The width in pixels that the user has given the panel. */
export function readChatPanelWidth(): number {
  const stored = localStorage.getItem(KEY)
  const width = stored ? Number(stored) : Number.NaN
  return width >= CHAT_PANEL_MIN_WIDTH && width <= CHAT_PANEL_MAX_WIDTH ? width : CHAT_PANEL_DEFAULT_WIDTH
}

export const storeChatPanelWidth = (width: number): void => localStorage.setItem(KEY, String(Math.round(width)))
