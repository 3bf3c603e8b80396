/*
 * Drives a live editor in a browser test with randomly chosen user input. Each call of `step`
 * picks a kind of action, then one action of that kind, runs the method with the same name, waits,
 * and returns a record of what was done. The random source passed to a step is kept for the
 * helpers that run during it. Uploads stay pending in a queue, and later writes, drops and pastes
 * may release the oldest one, so a file can arrive in the middle of other editing.
 */
import { NodeSelection } from '@milkdown/prose/state'
import { isInTable } from '@milkdown/prose/tables'
import type { EditorView } from '@milkdown/prose/view'
import { cdp, page, userEvent } from 'vitest/browser'
import { compose, endComposition } from '~/ui/kit/compose.ts'
import type { UploadAttachment } from '~/ui/markdown/editorProps.ts'
import type { Random } from '../../../core/testing/random.ts'

/**
 * Each name must also be a method of the class, since `step` calls `this[action]`. A name listed
 * twice gets two chances: with an even pick, `type` is 2 of 3 writes.
 */
const ACTIONS = {
  write: ['type', 'type', 'compose'],
  move: ['click', 'doubleClick', 'go', 'select'],
  change: ['enter', 'remove', 'remove', 'undo', 'redo', 'copy', 'insert', 'drag', 'drop', 'paste'],
} as const
type Kind = keyof typeof ACTIONS
type Action = (typeof ACTIONS)[Kind][number]

export interface Step {
  kind: Kind
  action: Action
  /** The word that was written, or what else there is to know. */
  what: string
}

const KINDS: Kind[] = ['write', 'move', 'change']
const { keyboard } = userEvent
const settle = () => new Promise((done) => setTimeout(done, 30))

/** Does to a document whatever people do by mouse and keyboard, while files that they have put in are still on their way. */
export class RandomDocWriter {
  /**
   * Must be assigned from outside before the first step, as nothing in the class sets it.
   */
  view!: EditorView
  private random!: Random
  private readonly name: string
  /**
   * Holds one resolver for each upload still pending, in the order they began.
   */
  private readonly uploads: (() => void)[] = []
  private words = 0
  private files = 0

  constructor(name: string) {
    this.name = name
  }

  /**
   * An arrow property, so it can be handed over as a bare function and still reach the queue. The
   * promise stays open until `receive` calls its resolver.
   */
  readonly upload: UploadAttachment = ({ name }) => {
    const { promise, resolve } = Promise.withResolvers<{ url: string; name: string }>()
    this.uploads.push(() => resolve({ url: `attachment:${name}`, name }))
    return promise
  }

  async step(random: Random): Promise<Step> {
    this.random = random
    // Key presses go to whatever has the focus, so the editor takes it before any action.
    this.view.focus()
    const kind = random.pick(KINDS)
    const action = random.pick<Action>(ACTIONS[kind])
    const what = await this[action]()
    await settle()
    return { kind, action, what }
  }

  /** Half of the time a file comes just now. */
  private async receive() {
    // With an empty queue the number is still drawn and nothing else happens.
    if (this.random.below(2) === 0) this.uploads.shift()?.()
    await settle()
  }

  private async write(begin: (letters: string) => Promise<unknown>, end: (word: string) => Promise<unknown>) {
    // The counter makes each word of a writer different: one named "a" writes "wax0ệ", then
    // "wax1ệ".
    const word = `w${this.name}x${this.words++}ệ`
    await begin(word.slice(0, 3))
    // An upload may finish here, while the word is only half written.
    await this.receive()
    await end(word)
    return word
  }

  readonly type = () => this.write(keyboard, (word) => keyboard(word.slice(3)))
  /**
   * Typing adds only the letters after the third, but a composition is given its whole text again,
   * so `compose` passes the full word.
   */
  readonly compose = () => this.write(compose, (word) => compose(word).then(() => endComposition(word)))

  private async press(...keys: string[]) {
    const key = this.random.pick(keys)
    await keyboard(key)
    return key
  }

  readonly go = () => this.press('{ArrowUp}', '{ArrowDown}', '{ArrowLeft}', '{ArrowRight}', '{Home}', '{End}')
  readonly select = () => this.press('{Shift>}{ArrowDown}{/Shift}', '{Shift>}{ArrowRight}{/Shift}')
  readonly enter = () => this.press('{Enter}')
  readonly remove = () => this.press('{Backspace}', '{Delete}')
  readonly undo = () => this.press('{Control>}z{/Control}')
  readonly redo = () => this.press('{Control>}{Shift>}z{/Shift}{/Control}')
  readonly copy = () => this.press('{Control>}c{/Control}')
  readonly insert = async () => (isInTable(this.view.state) ? 'nothing' : this.press('{Control>}v{/Control}'))

  /** Somewhere on the text, or between its blocks. */
  private place() {
    const { left, top, height } = this.view.dom.getBoundingClientRect()
    // `below` is called without its object, so it must not depend on `this`.
    const { below } = this.random
    // Keeps the height inside the window even when the text is scrolled or longer than it: with
    // top -500, a draw of 1500 and a window 800 high, y is min(0 + 1500, 780) = 780.
    return { x: left + below(400), y: Math.min(Math.max(top, 0) + below(height), innerHeight - 20) }
  }

  readonly click = async (count = 1) => {
    const { x, y } = this.place()
    // The runner shows the page in a frame, and smaller.
    const scale = window.frameElement!.getBoundingClientRect().width / innerWidth
    // The browser sees a double click when the second press and release carry a count of 2, so the
    // count rises with each round.
    for (let clickCount = 1; clickCount <= count; clickCount++) {
      for (const type of ['mousePressed', 'mouseReleased'] as const) {
        const where = { x: x * scale, y: y * scale, button: 'left', clickCount } as const
        await cdp().send('Input.dispatchMouseEvent', { type, ...where })
      }
    }
    await settle()
    return `${x},${y}`
  }
  readonly doubleClick = () => this.click(2)

  readonly drag = async () => {
    const source = this.random.pick([...this.view.dom.querySelectorAll('.md-image > img, .md-file')])
    const targetPosition = this.place()
    if (!source) return 'nothing'
    const target = page.elementLocator(document.documentElement)
    const options = { sourcePosition: { x: 8, y: 8 }, targetPosition, force: true, timeout: 2000 }
    // It may lie out of view.
    await userEvent.dragAndDrop(page.elementLocator(source), target, options).catch(() => {})
    return `${source.textContent} ${targetPosition.x},${targetPosition.y}`
  }

  private newFiles() {
    const data = new DataTransfer()
    // Runs once for a draw of 0 and twice for 1, so there is at least one file.
    for (let count = this.random.below(2); count >= 0; count--) {
      const type = this.random.pick(['image/png', 'text/plain'])
      data.items.add(new File(['x'], `f${this.name}x${this.files++}`, { type }))
    }
    return data
  }

  readonly drop = async () => {
    const { x: clientX, y: clientY } = this.place()
    const event = { dataTransfer: this.newFiles(), clientX, clientY, bubbles: true, cancelable: true }
    // Outside the window there is no element, and then no drop is sent.
    document.elementFromPoint(clientX, clientY)?.dispatchEvent(new DragEvent('drop', event))
    await this.receive()
    return `${clientX},${clientY}`
  }
  readonly paste = async () => {
    // In the place of a selected one it would be meant to be.
    if (this.view.state.selection instanceof NodeSelection) return 'nothing'
    const event = { clipboardData: this.newFiles(), bubbles: true, cancelable: true }
    this.view.dom.dispatchEvent(new ClipboardEvent('paste', event))
    await this.receive()
    return ''
  }
}
