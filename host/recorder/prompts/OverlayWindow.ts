import type { BrowserWindow } from 'electron'
import type { MeetingPrompt } from '~/bridge/meetingPrompts.ts'
import { reviveCrashed } from '../../windows/reviveCrashed.ts'
import { createCaptureWindow, workArea } from '../captureWindow.ts'
import type { MeetingPromptManager } from './MeetingPromptManager.ts'

const SIZE = { width: 408, height: 560 }

interface Options {
  baseUrl: string
  preload: string
  prompts: MeetingPromptManager
}

/** Shows the meeting prompts in a corner of the screen. Clicks beside them reach what lies below. */
export class OverlayWindow {
  readonly #options: Options
  #window: BrowserWindow | null = null
  readonly #revive = reviveCrashed(() => this.#follow(this.#options.prompts.getPrompts()))

  constructor(options: Options) {
    this.#options = options
    options.prompts.on('change', (prompts) => this.#follow(prompts))
  }

  setInteractive(interactive: boolean): void {
    if (interactive) this.#window?.setIgnoreMouseEvents(false)
    // The page still hears the mouse move, or it could never tell that it is over a prompt.
    else this.#window?.setIgnoreMouseEvents(true, { forward: true })
  }

  #follow(prompts: MeetingPrompt[]): void {
    if (prompts.length === 0) {
      this.setInteractive(false)
      this.#window?.hide()
      return
    }
    this.#window ??= this.#create()
    if (this.#window.isVisible()) return
    const { x, y, width } = workArea()
    this.#window.setBounds({ x: x + width - SIZE.width, y, ...SIZE })
    this.#window.showInactive()
  }

  #create(): BrowserWindow {
    const { baseUrl, preload, prompts } = this.#options
    const window = createCaptureWindow(preload, { ...SIZE, show: false, movable: false, focusable: false })
    window.setIgnoreMouseEvents(true, { forward: true })
    window.on('closed', () => {
      if (this.#window === window) this.#window = null
      prompts.setHoveredPrompt(null)
    })
    this.#revive(window.webContents)
    // A path without an extension is a route of the main page.
    window.loadURL(new URL('overlay.html', baseUrl).href).catch(() => {})
    return window
  }
}
