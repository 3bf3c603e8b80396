import type { Timestamp } from '~/api/index.ts'
import { hasPendingUploads, type ChatAttachment } from '../chatAttachments.ts'
import { KeyedState, type StateStore } from '../../core/KeyedState.ts'

/** What a composer holds that hasn't been sent. */
export interface ChatComposerDraft {
  text: string
  attachments: ChatAttachment[]
  /** The path of the page that it was left on. */
  page?: string
  /** Set on what was on its way when the page before this one went: it may be stored. */
  sentAt?: Timestamp
}

export const EMPTY_DRAFT: ChatComposerDraft = { text: '', attachments: [] }

export const isEmptyDraft = ({ text, attachments }: ChatComposerDraft): boolean =>
  text.trim() === '' && attachments.length === 0

/** Whether it can be sent: files on their way can't. */
export const isReadyDraft = (draft: ChatComposerDraft): boolean =>
  !isEmptyDraft(draft) && !hasPendingUploads(draft.attachments)

export const isUploadingDraft = ({ attachments }: ChatComposerDraft): boolean =>
  hasPendingUploads(attachments) && !attachments.some((each) => each.type === 'upload' && each.status === 'failed')

/** In the keys of what is on its way. */
const SENT = '/sent/'

/**
 * The drafts of a window by the keys of their composers. All composers with one key show and change the same draft, so
 * an upload that ends after its composer has gone still reaches it.
 */
export class ChatDrafts extends KeyedState<ChatComposerDraft> {
  readonly #next = new Map<string, string>()

  constructor(store?: StateStore) {
    super(EMPTY_DRAFT, store)
  }

  override set(key: string, draft: ChatComposerDraft): void {
    super.set(key, draft.text === '' && draft.attachments.length === 0 ? undefined : draft)
  }

  readonly #all = () =>
    this.keys()
      .map((key) => ({ key, ...this.get(key) }))
      .filter(({ sentAt }) => sentAt === undefined)

  readonly texts = (): string[] =>
    this.#all()
      .map(({ text }) => text)
      .filter((text) => text.trim() !== '')

  readonly textsLeftOn = (page: string): string[] =>
    this.#all()
      .filter((draft) => draft.page === page && draft.text.trim() !== '')
      .map(({ text }) => text)

  discardLeft(page: string, text: string): void {
    for (const draft of this.#all()) {
      if (draft.page === page && draft.text === text) this.set(draft.key, EMPTY_DRAFT)
    }
  }

  /** What is written in one composer until it goes belongs to another. */
  continueIn(key: string, next: string): void {
    this.#next.set(key, next)
  }

  isContinued(key: string | undefined): boolean {
    return key !== undefined && this.#next.has(key)
  }

  /** A composer with this key comes. The function that it returns tells that it goes. */
  readonly open = (key: string): (() => void) => {
    this.#next.delete(key)
    return () => {
      const next = this.#next.get(key)
      const { text, attachments } = this.get(key)
      if (next === undefined || text === '') return
      // Files on their way report to this draft.
      this.set(key, { text: '', attachments })
      this.giveBack(next, { text, attachments: [] })
    }
  }

  /** Gives back what couldn't be sent, after what has been written meanwhile. */
  giveBack(key: string, { text, attachments }: ChatComposerDraft): void {
    const draft = this.get(key)
    this.set(key, {
      text: [draft.text, text].filter((part) => part.trim() !== '').join('\n\n'),
      attachments: [...draft.attachments, ...attachments],
    })
  }

  /** Keeps for the next page what a composer sends. The function that it returns tells that the answer is here. */
  keepSent(key: string, draft: ChatComposerDraft): () => void {
    const sent = key + SENT + crypto.randomUUID()
    this.store(sent, { ...draft, sentAt: new Date().toISOString() })
    return () => this.store(sent, undefined)
  }

  /** Gives back what the page before this one has sent and what hasn't arrived. */
  async giveBackSent(key: string, hasArrived: (draft: ChatComposerDraft) => boolean | Promise<boolean>): Promise<void> {
    for (const sent of this.keys().filter((other) => other.startsWith(key + SENT))) {
      const draft = this.get(sent)
      const isLost = !(await hasArrived(draft))
      // Its composer may have come twice.
      if (this.get(sent) !== draft) continue
      this.set(sent, EMPTY_DRAFT)
      if (isLost) this.giveBack(key, draft)
    }
  }

  /** Takes out again what was given back, and has arrived after all. */
  takeOut(key: string, { text, attachments }: ChatComposerDraft): void {
    const draft = this.get(key)
    const start = draft.text.lastIndexOf(text)
    this.set(key, {
      ...draft,
      text: start < 0 ? draft.text : (draft.text.slice(0, start) + draft.text.slice(start + text.length)).trim(),
      attachments: draft.attachments.filter((attachment) => !attachments.includes(attachment)),
    })
  }
}
