import type { Timestamp } from '~/api/index.ts'
import { KeyedState, type StateStore } from '../KeyedState.ts'

interface Written<File> {
  text: string
  attachments: File[]
}

/** What a composer holds that the service doesn't have. */
export interface Draft<File = unknown> extends Written<File> {
  /** The path of the page that it was left on. */
  page?: string
  /** What is on its way. It may have left the text already. */
  sent?: (Written<File> & { at: Timestamp })[]
}

export const EMPTY_DRAFT: Draft<never> = { text: '', attachments: [] }

export const isEmptyDraft = ({ text, attachments }: Draft): boolean => text.trim() === '' && attachments.length === 0

/** The service's clock may go a little after this one, in ms. */
const CLOCK_TOLERANCE_MS = 60_000

const joinTexts = (...texts: string[]) => texts.filter((text) => text.trim() !== '').join('\n\n')

/** What has been written around a text. One that was changed since stays whole. */
export function withoutText(whole: string, text: string): string {
  const start = whole.lastIndexOf(text)
  return start < 0 ? whole : (whole.slice(0, start) + whole.slice(start + text.length)).trim()
}

/**
 * The drafts of a workspace by the keys of their composers. A text stays in its draft until the service has answered, also
 * when its composer or the page goes.
 */
export class Drafts<File = unknown> extends KeyedState<Draft<File>> {
  /** The composers that show them, and who takes a text out of an editor. */
  readonly #open = new Map<string, (text: string) => void>()
  readonly #next = new Map<string, string>()
  /** What an earlier page was sending when it went: it may be stored. */
  #unsure: (Written<File> & { key: string; at: Timestamp })[] = []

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

  /** Adds what an earlier page has left. */
  takeOver(key: string, { sent = [], ...left }: Draft<File>): void {
    const hasLeftText = sent.filter(({ text }) => !left.text.includes(text))
    for (const each of [...hasLeftText, left]) this.giveBack(key, each)
    this.#unsure.push(...sent.map((each) => ({ ...each, key })))
  }

  texts(): string[] {
    return this.keys()
      .map((key) => this.get(key).text)
      .filter((text) => text.trim() !== '')
  }

  /** What no composer shows, and what isn't stored for sure. */
  leftOn(page: string): { key: string; text: string }[] {
    return this.keys()
      .filter((key) => !this.#open.has(key) && !this.#unsure.some((sent) => sent.key === key))
      .map((key) => ({ key, ...this.get(key) }))
      .filter((draft) => draft.page === page && draft.text.trim() !== '' && !this.isSending(draft.key))
      .map(({ key, text }) => ({ key, text }))
  }

  /** What is written in one composer until it goes belongs to another. */
  continueIn(key: string, next: string): void {
    this.#next.set(key, next)
  }

  isContinued(key: string | undefined): boolean {
    return key !== undefined && this.#next.has(key)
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

  /** Keeps for the next page what a composer sends. The function that it returns tells that the answer is here. */
  keepSent(key: string, { text, attachments }: Written<File>): () => void {
    this.#unsure = this.#unsure.filter((sent) => sent.key !== key)
    const sending = { text, attachments, at: new Date().toISOString() }
    const change = (update: (sent: NonNullable<Draft<File>['sent']>) => Draft<File>['sent']) => {
      const { sent = [], ...draft } = this.get(key)
      this.set(key, { ...draft, sent: update(sent) })
    }
    change((sent) => [...sent, sending])
    return () => change((sent) => sent.filter((each) => each !== sending))
  }

  isSending(key: string): boolean {
    return Boolean(this.get(key).sent?.length)
  }

  /** Takes out what has been stored. */
  takeOut(key: string, { text, attachments }: Written<File>): void {
    const draft = this.get(key)
    this.set(key, {
      ...draft,
      text: withoutText(draft.text, text),
      attachments: draft.attachments.filter((attachment) => !attachments.includes(attachment)),
    })
    this.#open.get(key)?.(text)
  }

  /** This text of the user's is stored. An earlier page may have gone before it heard so. */
  settle(text: string, storedAt: Timestamp): void {
    const earliest = Date.parse(storedAt) + CLOCK_TOLERANCE_MS
    const arrived = this.#unsure.filter((sent) => sent.text.trim() === text.trim() && Date.parse(sent.at) < earliest)
    this.#unsure = this.#unsure.filter((sent) => !arrived.includes(sent))
    for (const sent of arrived) this.takeOut(sent.key, sent)
  }
}
