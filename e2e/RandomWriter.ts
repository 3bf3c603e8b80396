import type { CDPSession, Locator, Page } from 'playwright-core'
import type { Random } from '../renderer/main_window/core/testing/random.ts'

export const wordsIn = (text: string): string[] => text.match(/[ab]\d+x/g) ?? []

const WRITING = ['write', 'writeLine', 'writeItem', 'compose'] as const
const CHANGING = ['move', 'join', 'split', 'undo', 'click'] as const

/** Writes numbered words into a document, and does to its blocks whatever people do by mouse and keyboard. */
export class RandomWriter {
  readonly written = new Set<string>()
  /** Words that went with something that the writer took back. */
  readonly removed = new Set<string>()
  readonly log: string[] = []
  private readonly name: string
  private readonly text: Locator
  private readonly page: Page
  private readonly random: Random
  private system: CDPSession | undefined

  constructor(name: string, text: Locator, random: Random) {
    this.name = name
    this.text = text
    this.page = text.page()
    this.random = random
  }

  /** One line for each paragraph, without the carets of others. */
  shown(): Promise<string> {
    return this.text.evaluate((root) => {
      const copy = root.cloneNode(true) as HTMLElement
      for (const widget of copy.querySelectorAll('.ProseMirror-widget')) widget.remove()
      const lines = [...copy.querySelectorAll('p')].map(({ textContent }) => textContent.replaceAll(/\s+/g, ' ').trim())
      return lines.filter(Boolean).join('\n')
    })
  }

  /** What the window keeps of texts that found no place. */
  drafts(): Promise<string> {
    return this.page.evaluate(() => JSON.stringify(localStorage))
  }

  async step(): Promise<void> {
    const { below, pick } = this.random
    const word = `${this.name}${this.log.length}x`
    const writes = below(10) < 7
    const action = writes ? pick(WRITING) : pick(CHANGING)
    this.log.push(`${new Date().toISOString().slice(14, 23)} ${action} ${word}`)
    if (writes) {
      await this[action](word)
      this.written.add(word)
      return
    }
    const before = wordsIn(await this.shown())
    await this[action](word)
    const after = wordsIn(await this.shown())
    // Undo must never take away what somebody else has written.
    const mayRemove = (known: string) => action !== 'undo' || known.startsWith(this.name)
    for (const known of before) if (!after.includes(known) && mayRemove(known)) this.removed.add(known)
  }

  async write(word: string): Promise<void> {
    await this.page.keyboard.type(` ${word}`, { delay: 15 + this.random.below(40) })
  }

  private async press(...keys: string[]): Promise<void> {
    for (const key of keys) await this.page.keyboard.press(key)
  }

  async writeLine(word: string): Promise<void> {
    await this.press('End', 'Enter')
    await this.write(word)
  }

  async writeItem(word: string): Promise<void> {
    await this.press('End', 'Enter', '-')
    await this.write(word)
  }

  /** As an input method does for Vietnamese: the letters stand in the text before they are decided. */
  async compose(word: string): Promise<void> {
    this.system ??= await this.page.context().newCDPSession(this.page)
    await this.press('Space')
    for (let end = 1; end <= word.length; end++) {
      const text = word.slice(0, end)
      await this.system.send('Input.imeSetComposition', { text, selectionStart: end, selectionEnd: end })
      await this.page.waitForTimeout(this.random.below(150))
    }
    await this.system.send('Input.insertText', { text: word })
  }

  readonly undo = () => this.press('Control+z')
  readonly join = () => this.press('Home', 'Backspace')
  readonly split = async () => {
    await this.click()
    await this.press('Home', 'Enter')
  }

  /** Puts the caret at the end of some line. */
  async click(): Promise<void> {
    const paragraphs = this.text.locator('p')
    // Somebody may take it away meanwhile.
    await paragraphs
      .nth(this.random.below(await paragraphs.count()))
      .click({ timeout: 1000 })
      .catch(() => {})
    await this.press('End')
  }

  /** Drags a block by its handle to another one. */
  async move(): Promise<void> {
    const { mouse } = this.page
    const boxes = await this.text.locator('p').evaluateAll((paragraphs) =>
      paragraphs
        .map((paragraph) => paragraph.getBoundingClientRect())
        .filter(({ top, bottom }) => top > 150 && bottom < innerHeight - 50)
        .map(({ left, top, height }) => ({ x: left, y: top + height / 2 })),
    )
    const [from, to] = [this.random.pick(boxes), this.random.pick(boxes)]
    if (!from || !to) return
    await mouse.move(from.x + 5, from.y)
    await mouse.move(from.x - 25, from.y, { steps: 4 })
    await mouse.down()
    await mouse.move(to.x, to.y + 4, { steps: 5 })
    await mouse.up()
    await this.click()
  }
}
