import { EventEmitter } from 'node:events'
import type { Protocol } from 'devtools-protocol'
import type { DevToolsSession } from './devtools.ts'

/** One page of the application, in a window of its own. Emits `closed`. */
export class BrowserPage extends EventEmitter<{ closed: [] }> {
  readonly session: DevToolsSession
  readonly targetId: string
  readonly #browser: DevToolsSession
  readonly #windowId: Promise<number>

  constructor(session: DevToolsSession, browser: DevToolsSession, targetId: string) {
    super()
    this.session = session
    this.targetId = targetId
    this.#browser = browser
    this.#windowId = browser.send('Browser.getWindowForTarget', { targetId }).then(({ windowId }) => windowId)
    // It may have closed already, which `closed` tells.
    this.#windowId.catch(() => {})
  }

  async getBounds(): Promise<Required<Protocol.Browser.Bounds>> {
    const { bounds } = await this.#browser.send('Browser.getWindowBounds', { windowId: await this.#windowId })
    return bounds as Required<Protocol.Browser.Bounds>
  }

  async setBounds(bounds: Protocol.Browser.Bounds): Promise<void> {
    await this.#browser.send('Browser.setWindowBounds', { windowId: await this.#windowId, bounds })
  }

  /** Closes the window without asking its page. */
  close = () => this.#browser.send('Target.closeTarget', { targetId: this.targetId })
}
