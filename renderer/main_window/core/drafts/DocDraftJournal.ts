import type { Id } from '~/api/index.ts'

/** The window's local storage, of which each operation may throw. */
export interface DraftStorage {
  keys: () => string[]
  get: (key: string) => string | null
  set: (key: string, value: string) => void
  remove: (key: string) => void
}

export const DOC_DRAFT_STORAGE: DraftStorage = {
  keys: () => Object.keys(localStorage),
  get: (key) => localStorage.getItem(key),
  set: (key, value) => localStorage.setItem(key, value),
  remove: (key) => localStorage.removeItem(key),
}

export interface DraftScope {
  userId: Id
  workspaceId: Id
  fileId: Id
}

interface DocDraft {
  /** Markdown that would be lost if the editor closed now. */
  pending: string
  /** Markdown that found no place in what others have written. */
  recovery: string
}

/** Drafts whose editors are open in this page, so that what they hold is being saved; and whom to tell of others left. */
const OPEN_DRAFT_KEYS = new Map<string, () => void>()
/** Drafts that the storage didn't take. */
const UNSTORED_DRAFTS = new Map<string, DocDraft>()

/** What the keys of such drafts begin with. */
const keysOf = (...scope: Id[]) => `doc-draft:${JSON.stringify(scope).slice(0, -1)}`

/** Once the account is gone nobody can claim them. */
export function removeDocDraftsOf(userId: Id, storage = DOC_DRAFT_STORAGE): void {
  for (const key of storage.keys()) if (key.startsWith(`${keysOf(userId)},`)) storage.remove(key)
}

const EMPTY: DocDraft = { pending: '', recovery: '' }

export const joinMarkdown = (parts: readonly string[]): string => parts.filter((part) => part !== '').join('\n\n')

/** Whether all of it is stored already: a window that closes doesn't hear that its last text arrived. */
export function isStored(markdown: string, texts: readonly string[]): boolean {
  const paragraphs = new Set(texts.flatMap((text) => text.trim().split('\n\n')))
  return markdown.split('\n\n').every((paragraph) => paragraph === '' || paragraphs.has(paragraph))
}

function parseDraft(text: string | null): DocDraft {
  if (text === null) return EMPTY
  const { pending, recovery } = (JSON.parse(text) ?? {}) as Partial<Record<keyof DocDraft, unknown>>
  return typeof pending === 'string' && typeof recovery === 'string' ? { pending, recovery } : EMPTY
}

/** Keeps what the user has typed and the service doesn't hold yet, until it does or the user has seen it again. */
export class DocDraftJournal {
  /** Whether the storage took the last draft. */
  durable = true
  private readonly storage: DraftStorage
  private readonly prefix: string
  private readonly key: string
  private shownDrafts = new Map<string, DocDraft>()

  /** `onLeft` hears when an earlier editor of the document ends without having saved everything. */
  constructor(
    storage: DraftStorage,
    { userId, workspaceId, fileId }: DraftScope,
    clientId: Id,
    onLeft: () => void = () => {},
  ) {
    this.storage = storage
    this.prefix = `${keysOf(userId, workspaceId, fileId)}]:`
    this.key = this.prefix + clientId
    OPEN_DRAFT_KEYS.set(this.key, onLeft)
  }

  checkpoint(pending: string, recoveryAddition = ''): void {
    const recovery = joinMarkdown([this.read(this.key).recovery, recoveryAddition])
    this.durable = this.write(this.key, { pending, recovery })
  }

  /** From now on other editors of the document offer what is left. */
  close(): void {
    OPEN_DRAFT_KEYS.delete(this.key)
    if (this.read(this.key).pending === '') return
    for (const [key, onLeft] of OPEN_DRAFT_KEYS) if (key.startsWith(this.prefix)) onLeft()
  }

  /** Everything that this user has written into the document and that isn't in it. */
  recoveryMarkdown(): string {
    const keys = new Set([...this.listKeys(), ...UNSTORED_DRAFTS.keys()])
    this.shownDrafts = new Map(
      [...keys]
        .filter((key) => key.startsWith(this.prefix))
        .map((key) => {
          const draft = this.read(key)
          return [key, OPEN_DRAFT_KEYS.has(key) ? { ...draft, pending: '' } : draft]
        }),
    )
    return joinMarkdown([...this.shownDrafts.values()].flatMap(({ recovery, pending }) => [recovery, pending]))
  }

  /** Forgets what was offered last, but nothing that has changed since. */
  discardRecovery(): void {
    for (const [key, shown] of this.shownDrafts) {
      const { pending, recovery } = this.read(key)
      this.write(key, {
        pending: pending === shown.pending ? '' : pending,
        recovery: recovery === shown.recovery ? '' : recovery,
      })
    }
  }

  private listKeys(): string[] {
    try {
      return this.storage.keys()
    } catch {
      return []
    }
  }

  private read(key: string): DocDraft {
    const unstored = UNSTORED_DRAFTS.get(key)
    if (unstored) return unstored
    try {
      return parseDraft(this.storage.get(key))
    } catch {
      return EMPTY
    }
  }

  private write(key: string, draft: DocDraft): boolean {
    try {
      if (draft.pending === '' && draft.recovery === '') this.storage.remove(key)
      else this.storage.set(key, JSON.stringify(draft))
      UNSTORED_DRAFTS.delete(key)
      return true
    } catch {
      UNSTORED_DRAFTS.set(key, draft)
      return false
    }
  }
}
