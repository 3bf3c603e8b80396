/*
 * Opens live-view windows through the `WindowManager` and keeps them by recording id until they
 * close. Opening a recording again brings its window forward, and `send` finds the page through
 * the same map. Focus, blur and closing all go out as `focusChange`.
 */
import { EventEmitter } from 'node:events'
import type { BrowserWindow } from 'electron'
import type { Id, Recording } from '~/api/records.ts'
import type { LiveViewPanel } from '~/bridge/app.ts'
import type { ListenerChannel } from '~/bridge/channel.ts'
import { sendToWindow, type PayloadArgument } from '../ipc/IpcRouter.ts'
import type { WindowManager } from './WindowManager.ts'

const LIVE_VIEW_WINDOW = { width: 1120, height: 820, minWidth: 900, minHeight: 560 }

function panelQuery({ type, threadId }: LiveViewPanel): string {
  const query = new URLSearchParams({ panel: type })
  if (type === 'ask' && threadId) query.set('thread', threadId)
  return `?${query}`
}

/** At most one live-view window for each recording. */
export class LiveViewWindows extends EventEmitter<{ focusChange: [recordingId: Id, focused: boolean] }> {
  readonly #windows: WindowManager
  readonly #open = new Map<Id, BrowserWindow>()

  constructor(windows: WindowManager) {
    super()
    this.#windows = windows
  }

  open({ id, workspace }: Pick<Recording, 'id' | 'workspace'>, panel?: LiveViewPanel): void {
    const path = `/${workspace.url_key}/live/${id}${panel ? panelQuery(panel) : ''}`
    const current = this.#open.get(id)
    if (current) {
      current.show()
      current.focus()
      // Without a panel the page stays where it is. A new window needs no such step, as it opens
      // at the path.
      if (panel) this.#windows.navigate(current, path)
      return
    }

    const window = this.#windows.open(path, LIVE_VIEW_WINDOW)
    this.#open.set(id, window)
    window.on('focus', () => this.emit('focusChange', id, true))
    window.on('blur', () => this.emit('focusChange', id, false))
    // The entry goes first, so a listener that opens the recording again gets a new window.
    // Listeners may hear `false` twice, after a blur and here.
    window.on('closed', () => {
      this.#open.delete(id)
      this.emit('focusChange', id, false)
    })
  }

  send<Payload>(recordingId: Id, channel: ListenerChannel<Payload>, ...payload: PayloadArgument<NoInfer<Payload>>) {
    sendToWindow(this.#open.get(recordingId), channel, ...payload)
  }
}
