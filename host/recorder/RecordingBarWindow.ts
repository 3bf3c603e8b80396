/*
 * Keeps one small window in step with the recorder: each state change is compared with the
 * recording the window was opened for, and the window is opened, replaced or destroyed
 * accordingly. Sound levels are passed on to the bar and to the recording's live view, and the
 * live view's focus decides whether the bar takes mouse clicks.
 */
import type { BrowserWindow } from 'electron'
import type { Id, Recording } from '~/api/records.ts'
import { channels } from '~/bridge/index.ts'
import type { RecorderState } from '~/bridge/recorder.ts'
import { sendToWindow } from '../ipc/IpcRouter.ts'
import type { LiveViewWindows } from '../windows/LiveViewWindows.ts'
import { reviveCrashed } from '../windows/reviveCrashed.ts'
import { createCaptureWindow, workArea } from './captureWindow.ts'
import type { Recorder } from './Recorder.ts'

const SIZE = { width: 800, height: 80 }
const TOP_MARGIN = 8

interface Options {
  baseUrl: string
  preload: string
  recorder: Recorder
  liveViews: LiveViewWindows
}

/** The slim bar at the top of the screen, there exactly while something is recorded. */
export class RecordingBarWindow {
  readonly #options: Options
  #bar: { recordingId: Id; window: BrowserWindow } | null = null
  readonly #revive = reviveCrashed(() => this.#follow(this.#options.recorder.getState()))

  constructor(options: Options) {
    this.#options = options
    const { recorder, liveViews } = options
    recorder.on('change', (state) => this.#follow(state))
    recorder.on('level', (level) => {
      // Levels that arrive without a bar are dropped, as there is no recording id to address a
      // live view with.
      if (!this.#bar) return
      sendToWindow(this.#bar.window, channels.recorder.onLevel, level)
      liveViews.send(this.#bar.recordingId, channels.recorder.onLevel, level)
    })
    liveViews.on('focusChange', (recordingId, focused) => {
      if (this.#bar?.recordingId !== recordingId) return
      // The live view has the same controls.
      this.#bar.window.setIgnoreMouseEvents(focused)
      sendToWindow(this.#bar.window, channels.recorder.onLiveViewFocusChange, focused)
    })
  }

  /** Keeps the bar's top edge and its centre. */
  setSize(size: { width: number; height: number }): void {
    if (!this.#bar) return
    const { window } = this.#bar
    const { x, y, width: oldWidth } = window.getBounds()
    const width = Math.ceil(size.width)
    // Half of the width difference moves the left edge. From x 560 and width 800, a requested
    // width of 600.2 becomes 601, and x becomes 659.5, rounded to 660.
    window.setBounds({ x: Math.round(x + (oldWidth - width) / 2), y, width, height: Math.ceil(size.height) })
  }

  #follow({ capture }: RecorderState): void {
    const recording = capture.status === 'recording' ? capture.recording : null
    // Changes such as a pause keep the same recording and end here, so the page isn't loaded anew.
    // With neither a bar nor a recording both sides are undefined, which also counts as equal.
    if (this.#bar?.recordingId === recording?.id) return
    this.#bar?.window.destroy()
    this.#bar = recording && { recordingId: recording.id, window: this.#open(recording) }
  }

  #open({ id, workspace }: Recording): BrowserWindow {
    const { baseUrl, preload } = this.#options
    const area = workArea()
    const window = createCaptureWindow(preload, {
      ...SIZE,
      x: Math.round(area.x + (area.width - SIZE.width) / 2),
      y: area.y + TOP_MARGIN,
      show: false,
    })
    // It comes some time after the press that starts the recording, when the user writes already.
    window.showInactive()
    window.on('closed', () => {
      // The closed window may already have been replaced, and the new bar must not be forgotten.
      // If it was the current one, the next state change during the recording opens another.
      if (this.#bar?.window === window) this.#bar = null
    })
    this.#revive(window.webContents)
    window
      .loadURL(new URL(`${workspace.url_key}/recording-bar/${encodeURIComponent(id)}`, baseUrl).href)
      .catch(() => {})
    return window
  }
}
