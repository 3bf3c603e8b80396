import type { Recording } from '~/api/records.ts'
import { listener, request, singleListener } from './channel.ts'

/** The panel that a live-view window opens on. */
export interface LiveViewPanel {
  type: 'insights' | 'summary' | 'transcript' | 'ask'
  /** With `ask` only. */
  threadId?: string
}

export interface TitleBarOverlay {
  color: string
  symbolColor: string
  height?: number
}

export const app = {
  /** Whether the caller's window is in full screen. */
  getState: request<[], boolean>('app:get-window'),
  goBack: request('app:go-back'),
  goForward: request('app:go-forward'),
  onChange: listener<boolean>('app:window-changed'),
  openMenu: request('app:open-menu'),
  setTitleBarOverlay: request<[TitleBarOverlay]>('app:set-title-bar-overlay'),
  onOpenSettings: listener('app:open-settings'),
  openLiveView: request<[recording: Pick<Recording, 'id' | 'workspace'>, panel?: LiveViewPanel]>('app:open-live-view'),
  /** Brings another window forward, and to the path when one is given. */
  reveal: request<[path?: string]>('app:reveal'),
  /** The tokens or the page itself are about to go: what is being written has to be saved. */
  onSaveTexts: listener('app:save-texts'),
  reportSaved: request('app:report-saved'),
  /** False when the user cancelled. */
  saveLogs: request<[], boolean>('app:save-logs'),
  /** Tells the page the address of a file that it wanted. */
  onDownloadFailed: listener<string>('app:download-failed'),
  onNavigate: singleListener<string>('app:navigate'),
}
