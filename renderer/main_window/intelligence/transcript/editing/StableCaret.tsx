import { Component, createContext, type ReactNode } from 'react'
import {
  findLineElement,
  keyOfLine,
  lineAround,
  readSelection,
  reveal,
  selectInLine,
  type LineSelection,
} from '../lineElements.ts'

interface StableCaretProps {
  list: HTMLElement | null
  viewport: HTMLElement | null
  /** The lines of the transcript, which may move from one paragraph to another. */
  children: ReactNode
}

interface Caret extends LineSelection {
  key: string
  top: number
  isSeen: boolean
}

/** Leaves the transcript as it is drawn, until what this returns is called. */
export const HoldTranscriptContext = createContext<() => () => void>(() => () => {})

/**
 * Whatever is drawn anew around it, the caret stays in its line, and the line at its place on the screen. While an input
 * method composes a word, or a list is open above a paragraph, nothing is drawn at all: the word would be torn from it, and
 * the list would close or be about other lines.
 */
export class StableCaret extends Component<StableCaretProps> {
  #isComposing = false
  #isHeld = false

  override componentDidMount(): void {
    document.addEventListener('compositionstart', this.#compose)
    document.addEventListener('compositionend', this.#compose)
  }

  override componentWillUnmount(): void {
    document.removeEventListener('compositionstart', this.#compose)
    document.removeEventListener('compositionend', this.#compose)
  }

  override shouldComponentUpdate(): boolean {
    return !this.#isComposing && !this.#isHeld
  }

  /** Reads the caret at the last moment before the page changes, which only a class can. */
  override getSnapshotBeforeUpdate(): Caret | null {
    const line = lineAround(document.activeElement)
    const selection = line && this.props.list?.contains(line) ? readSelection(line) : null
    if (!line || !selection || !this.props.viewport) return null
    const frame = this.props.viewport.getBoundingClientRect()
    const { top } = line.getBoundingClientRect()
    return { ...selection, key: keyOfLine(line), top, isSeen: frame.top <= top && top < frame.bottom }
  }

  override componentDidUpdate(_props: StableCaretProps, _state: unknown, caret: Caret | null): void {
    const { list, viewport } = this.props
    const line = caret && list && findLineElement(list, caret.key)
    if (!line) return
    const selection = document.activeElement === line ? readSelection(line) : null
    if (selection?.start !== caret.start || selection.end !== caret.end) selectInLine(line, caret)
    const shift = line.getBoundingClientRect().top - caret.top
    if (!viewport || shift === 0) return
    viewport.scrollTop += shift
    // A notice above the list may stand there by now.
    if (caret.isSeen) reveal(line, viewport)
  }

  override render(): ReactNode {
    return <HoldTranscriptContext value={this.#hold}>{this.props.children}</HoldTranscriptContext>
  }

  #hold = () => {
    this.#isHeld = true
    return () => {
      this.#isHeld = false
      this.forceUpdate()
    }
  }

  #compose = ({ type, target }: Event): void => {
    if (!lineAround(target)) return
    this.#isComposing = type === 'compositionstart'
    if (!this.#isComposing) this.forceUpdate()
  }
}
