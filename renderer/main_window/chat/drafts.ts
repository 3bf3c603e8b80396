import { hasPendingUploads, type ChatAttachment } from './chatAttachments.ts'
import { KeyedState } from './KeyedState.ts'

/** What a composer holds that hasn't been sent. */
export interface ChatComposerDraft {
  text: string
  attachments: ChatAttachment[]
}

export const EMPTY_DRAFT: ChatComposerDraft = { text: '', attachments: [] }

export const isEmptyDraft = ({ text, attachments }: ChatComposerDraft): boolean =>
  text.trim() === '' && attachments.length === 0

/** Whether it can be sent: files on their way can't. */
export const isReadyDraft = (draft: ChatComposerDraft): boolean =>
  !isEmptyDraft(draft) && !hasPendingUploads(draft.attachments)

/**
 * The drafts of a window by the keys of their composers. All composers with one key show and change the same draft, so
 * an upload that ends after its composer has gone still reaches it.
 */
export class ChatDrafts {
  readonly #drafts = new KeyedState(EMPTY_DRAFT)
  readonly get = this.#drafts.get
  readonly subscribe = this.#drafts.subscribe

  readonly set = (key: string, draft: ChatComposerDraft): void =>
    this.#drafts.set(key, draft.text === '' && draft.attachments.length === 0 ? undefined : draft)

  /** Gives back what couldn't be sent, after what has been written meanwhile. */
  giveBack(key: string, { text, attachments }: ChatComposerDraft): void {
    const draft = this.get(key)
    this.set(key, {
      text: [draft.text, text].filter((part) => part.trim() !== '').join('\n\n'),
      attachments: [...draft.attachments, ...attachments],
    })
  }
}
