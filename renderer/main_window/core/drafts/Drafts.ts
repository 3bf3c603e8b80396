import { KeyedState, type StateStore } from '../KeyedState.ts'

interface Written<File> {
  text: string
  attachments: File[]
}

/** What a composer holds that the service doesn't have. */
export interface Draft<File = unknown> extends Written<File> {
  /** The path of the page that it was left on. */
  page?: string
  /** What is on its way and no longer in the text. */
  sent?: Written<File>[]
}

export const EMPTY_DRAFT: Draft<never> = { text: '', attachments: [] }

export const isEmptyDraft = ({ text, attachments }: Draft): boolean => text.trim() === '' && attachments.length === 0

const joinTexts = (...texts: string[]) => texts.filter((text) => text.trim() !== '').join('\n\n')

/** What has been written behind a text. One that was changed since stays whole. */
export const withoutText = (whole: string, text: string): string =>
  whole.startsWith(text) ? whole.slice(text.length).trim() : whole

/**
 * The drafts of a workspace by the keys of their composers. A text stays in its draft until the service has answered, also
 * when its composer or the page goes.
 */
export class Drafts<File = unknown> extends KeyedState<Draft<File>> {
  /** The composers that show them, and who takes a text out of an editor. */
  readonly #open = new Map<string, (text: string) => void>()
  readonly #next = new Map<string, string>()

  constructor(store?: StateStore) {
    super(EMPTY_DRAFT, store)
    for (const key of this.keys()) {
      const left = this.get(key)
      this.set(key, EMPTY_DRAFT)
      this.takeOver(key, left)
    }
  }

  override set(key: string, draft: Draft<File>): void {
    const isEmpty = draft.text === '' && draft.attachments.length === 0 && !draft.sent?.length
    super.set(key, isEmpty ? undefined : draft)
  }

  /** Adds what an earlier page has left. What it was sending may be stored, or not. */
  takeOver(key: string, { sent = [], ...left }: Draft<File>): void {
    for (const each of [...sent, left]) this.giveBack(key, each)
  }

  texts(): string[] {
    return this.keys()
      .map((key) => this.get(key).text)
      .filter((text) => text.trim() !== '')
  }

  /** What no composer shows. */
  leftOn(page: string): { key: string; text: string }[] {
    return this.keys()
      .filter((key) => !this.#open.has(key) && !this.isSending(key) && this.get(key).page === page)
      .map((key) => ({ key, text: this.get(key).text }))
      .filter(({ text }) => text.trim() !== '')
  }

  /** What is written in one composer until it goes belongs to another. */
  continueIn(key: string, next: string): void {
    this.#next.set(key, next)
  }

  /**
   * A composer with this key comes. An editor that holds its text itself is told what to take out. The function that it
   * returns tells that it goes.
   */
  open(key: string, onTakeOut: (text: string) => void = () => {}): () => void {
    this.#next.delete(key)
    this.#open.set(key, onTakeOut)
    this.set(key, this.get(key))
    return () => {
      if (this.#open.get(key) === onTakeOut) this.#open.delete(key)
      const next = this.#next.get(key)
      const { text, ...draft } = this.get(key)
      // Files on their way report to this draft.
      this.set(key, { ...draft, text: next === undefined ? text : '' })
      if (next !== undefined && text !== '') this.giveBack(next, { text, attachments: [] })
    }
  }

  /** Gives back what couldn't be sent, after what has been written meanwhile. */
  giveBack(key: string, { text, attachments, page }: Draft<File>): void {
    const draft = this.get(key)
    this.set(key, {
      ...draft,
      page: draft.page ?? page,
      text: joinTexts(draft.text, text),
      attachments: [...draft.attachments, ...attachments],
    })
  }

  /**
   * Keeps for the next page what a composer sends, unless it leaves that in its text. The function that it returns tells
   * that the answer is here.
   */
  keepSent(key: string, sending: Written<File> = { text: '', attachments: [] }): () => void {
    const { sent: earlier = [], ...draft } = this.get(key)
    this.set(key, { ...draft, sent: [...earlier, sending] })
    return () => {
      const { sent = [], ...latest } = this.get(key)
      this.set(key, { ...latest, sent: sent.filter((each) => each !== sending) })
    }
  }

  isSending(key: string): boolean {
    return Boolean(this.get(key).sent?.length)
  }

  /** Takes out what has been stored. */
  takeOut(key: string, text: string): void {
    const draft = this.get(key)
    this.set(key, { ...draft, text: withoutText(draft.text, text) })
    this.#open.get(key)?.(text)
  }
}
