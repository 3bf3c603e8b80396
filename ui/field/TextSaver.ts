import { mergeTexts, textDistance } from './mergeTexts.ts'

/** Rejects when the text wasn't accepted. The request has to leave in the moment of the call: the page may be going. */
export type SaveText = (text: string) => Promise<unknown> | unknown

/** Reads what is stored by now. `quietly`, when nothing depends on it: a failure isn't worth telling. */
export type ReadStored = (quietly?: boolean) => Promise<string>

/** Whoever has written a text. Nobody else may send it. */
export interface TextAuthor {
  /** False once somebody else is signed in. */
  isHere: () => boolean
  /** Waits so long, and for as long as nobody is signed in. */
  pause: (delay: number) => Promise<unknown>
  /** Takes a text that can't be stored, to be copied: its field has gone, and often what it belonged to. */
  keep: (text: string) => void
  /** Tells them what their text has taken the place of. */
  tellReplaced?: (text: string) => void
}

/** Where a field's text is kept. */
export interface TextStore {
  write: SaveText
  /** With it, what others have written meanwhile is kept. */
  read?: ReadStored
  /** One line has no room for what two people have written in place of the same words: the later one counts. */
  isLine?: boolean
  /** Whether a failure may pass, and what was sent may have arrived. */
  mayPass: (error: unknown) => boolean
  author: TextAuthor
}

/** What the field said, and what the service held at the same time: that and what others had written. */
interface Agreement {
  own: string
  stored: string
}

interface Sent extends Agreement {
  /** What was stored when it was sent. */
  before: string
}

/** How long to wait before each further try, in ms. */
const TRY_AGAIN_AFTER = [2000, 10_000, 60_000]
/** A colleague's save that had begun before an own one has ended after so long, in ms. */
const OVERLAP_MS = 2000
/** What was read so long ago is asked for again when typing begins, in ms. */
const FRESH_FOR = 5000

/**
 * Sends the texts of one field in order, each only when it differs from what is stored by then. Use it through
 * `useSavedText` or `SavedMarkdown`.
 */
export class TextSaver {
  /** Those whose field has gone, until their last save is looked for. */
  static readonly #gone = new Set<TextSaver>()
  readonly #format: (text: string) => string
  /** What the field was made of. */
  #base: Agreement
  /** Sent without an answer, since the last that had one: the service may hold any of them. */
  #unanswered: Sent[] = []
  /** Saved a moment ago. Texts have no versions: whoever had read the one before may still write over it. */
  #fresh: Sent | null = null
  /** What the service holds as far as is known, for when there is no time to ask. */
  #known: string
  #knownSince = 0
  #running: Promise<boolean> | null = null
  #next: string | null = null
  /** The user has been told of it. */
  #failed: string | null = null
  #mayPass = true
  /** Somebody waits for the service to answer again. */
  #isAway = false

  /** `format` writes a stored text as the field does, so that only what was changed differs. */
  constructor(stored: string, format = (text: string) => text) {
    this.#format = format
    this.#known = format(stored).trim()
    this.#base = { own: this.#known, stored: this.#known }
  }

  /** What the service was last known to hold. */
  get stored(): string {
    return this.#known
  }

  /** A text that may still be written over, should its field go now. */
  get justSaved(): string | undefined {
    return this.#fresh?.own
  }

  /** Whether this stored text is what the service was last known to hold. */
  isLatest(stored: string): boolean {
    const text = stored.trim()
    return text === this.#known || this.#format(text).trim() === this.#known
  }

  /** The field now shows this stored text. */
  rebase(stored: string): void {
    if (this.#running) return
    this.#know(stored)
    this.#base = { own: this.#known, stored: this.#known }
    this.#unanswered = []
    // What it has just saved itself may still be written over.
    if (this.#known !== this.#fresh?.stored) this.#fresh = null
  }

  /** Others have changed what is stored. While texts of its own are on their way, nobody knows whose it is. */
  learn(stored: string): void {
    if (!this.#running && this.#unanswered.length === 0) this.#know(stored)
  }

  /** To be called when typing begins: should the page go soon, what others have written until now is kept. */
  async lookUp({ read }: TextStore): Promise<void> {
    if (Date.now() - this.#knownSince < FRESH_FOR) return
    const stored = await read?.(true).catch(() => undefined)
    if (stored !== undefined) this.learn(stored)
  }

  #know(stored: string): string {
    const text = stored.trim()
    // Mostly it is what the field has sent.
    if (text !== this.#known) this.#known = this.#format(text).trim()
    this.#knownSince = Date.now()
    return this.#known
  }

  /** Whether a text would still have to be sent. */
  isUnsaved(text: string): boolean {
    return this.#running !== null || !this.#isStored(text.trim())
  }

  #isStored(own: string): boolean {
    return own === this.#base.own && this.#unanswered.length === 0 && !this.#isWrittenOver()
  }

  #isWrittenOver(): boolean {
    // Whoever hadn't read it has none of it, but perhaps some of its words. Who has read it may correct it.
    return this.#fresh !== null && shareIn(this.#fresh, this.#known) < 0.5
  }

  /** True once the text, or a newer one, is accepted; false when it wasn't. */
  async save(text: string, store: TextStore): Promise<boolean> {
    if (!this.isUnsaved(text)) return true
    // Whoever goes on writing has been told already, and what waits for the service saves the latest text.
    if (this.#isAway) return false
    this.#next = text.trim()
    this.#running ??= this.#sendAll(store)
    return this.#running
  }

  async #sendAll(store: TextStore): Promise<boolean> {
    let isSaved = true
    while (this.#next !== null) {
      const text = this.#next
      this.#next = null
      // Changed back while the change was being sent: what counts is what is stored afterwards.
      isSaved = this.#isStored(text) || (await this.#send(text, store))
      this.#failed = isSaved ? null : text
      // Asked for again meanwhile, it would only fail again.
      if (this.#next === this.#failed) this.#next = null
    }
    this.#running = null
    return isSaved
  }

  /**
   * For a field that has gone: there a text that another try may save doesn't wait for the user to send it again. Only one
   * that is merged may come late, or it would undo what has been written in the field that came back.
   */
  async saveLast(text: string, store: TextStore): Promise<boolean> {
    TextSaver.#gone.add(this)
    const isSaved = await this.#keepTrying(text, store)
    if (!isSaved) store.author.keep(text)
    else if (await this.hasBeenLost(store)) return this.saveLast(text, store)
    TextSaver.#gone.delete(this)
    return isSaved
  }

  /**
   * For a field that stays after a save has failed: true as soon as the service answers again, false when another try is
   * in vain or is no longer `wanted`.
   */
  async isBack(store: TextStore, wanted: () => boolean): Promise<boolean> {
    const { read, author } = store
    if (!read || !this.#mayPass || this.#isAway) return false
    this.#isAway = true
    const [first, , longest] = TRY_AGAIN_AFTER as [number, number, number]
    for (let delay = first; this.#isAway && this.#mayPass; delay = Math.min(2 * delay, longest)) {
      await author.pause(delay)
      if (!author.isHere() || !wanted()) break
      this.#isAway = !(await this.#canRead(store))
    }
    const isBack = !this.#isAway
    this.#isAway = false
    return isBack && wanted()
  }

  /** After a save: true when the text is to be saved again, because a colleague has written over it unknowingly. */
  async hasBeenLost({ read, author }: TextStore): Promise<boolean> {
    const saved = this.#fresh
    if (!saved || !read) return false
    const isLast = () => this.#fresh === saved && !this.#running
    await author.pause(OVERLAP_MS)
    const stored = isLast() ? await read(true).catch(() => undefined) : undefined
    if (!isLast()) return false
    if (stored !== undefined) this.learn(stored)
    if (this.#isWrittenOver()) return author.isHere()
    // Also when it can't be told: what a colleague deletes later has to stay deleted.
    this.#fresh = null
    return false
  }

  async #keepTrying(text: string, store: TextStore): Promise<boolean> {
    const { read, author } = store
    const pauses = read ? TRY_AGAIN_AFTER : TRY_AGAIN_AFTER.slice(0, 1)
    let isVain = this.#failed === text.trim()
    this.#isAway = false
    for (const delay of pauses) {
      if (!author.isHere()) return false
      if (!isVain && (await this.save(text, store))) return true
      if (!this.#mayPass) return false
      await author.pause(delay)
      isVain = author.isHere() && !(await this.#canRead(store))
    }
    return author.isHere() && this.save(text, store)
  }

  /** Asked before another try, since each failure of a save is told. */
  async #canRead({ read, mayPass }: TextStore): Promise<boolean> {
    try {
      await read?.(true)
      return true
    } catch (error) {
      this.#mayPass = mayPass(error)
      return false
    }
  }

  /** Sends within the same moment, beside a running save: the page is going, and there is no later. */
  saveNow(text: string, store: TextStore): void {
    if (this.isUnsaved(text)) void this.#send(text.trim(), store, true)
  }

  async #send(own: string, store: TextStore, going = false): Promise<boolean> {
    const { read, write, mayPass, isLine = false, author } = store
    let sent: Sent | undefined
    try {
      const known = read && !going ? this.#know(await read()) : this.#known
      // Whoever has come back to a text may take out what they had just written there.
      for (const gone of TextSaver.#gone) if (gone.#fresh?.stored === known) gone.#fresh = null
      if (!this.#isWrittenOver()) this.#fresh = null
      const whole = this.#fresh ? mergeTexts(this.#fresh.before, this.#fresh.stored, known) : known
      if (read) this.#base = { own: this.#baseOf(whole).own, stored: whole }
      const merged = read ? mergeTexts(this.#base.own, own, whole) : own
      const isReplacing = isLine && merged.includes('\n')
      sent = { own, stored: isReplacing ? own : merged, before: known }
      if (going || !read || sent.stored !== known) await write(sent.stored)
      if (isReplacing) author.tellReplaced?.(known)
      this.#accept(sent, store)
      // As it was sent: written anew, it would differ from what the page has by now.
      this.#known = sent.stored
      this.#knownSince = Date.now()
      return true
    } catch (error) {
      this.#mayPass = mayPass(error)
      if (!sent || !this.#mayPass) return false
      this.#unanswered.push(sent)
      return !going && this.#hasArrived(sent, store)
    }
  }

  /** Whether a text is stored although its answer was lost. */
  async #hasArrived(sent: Sent, store: TextStore): Promise<boolean> {
    const stored = await store.read?.(true).catch(() => undefined)
    if (stored === undefined || this.#baseOf(this.#know(stored)) !== sent) return false
    this.#accept(sent, store)
    return true
  }

  #accept(sent: Sent, { read, isLine }: TextStore): void {
    this.#base = sent
    this.#unanswered = []
    this.#fresh = read && !isLine && sent.stored !== sent.before ? sent : null
  }

  /** What this stored text was made of: the last one that surely was stored, or a later one that has arrived. */
  #baseOf(stored: string): Agreement {
    return this.#unanswered.findLast((sent) => isIn(sent, stored)) ?? this.#base
  }
}

/** Whether all of a change is in a stored text, whatever others have added to it. In doubt, better twice than not at all. */
const isIn = (sent: Sent, stored: string) => shareIn(sent, stored) === 1

/** How much of a change is in a stored text, from 0 to 1. */
function shareIn({ stored: sent, before }: Sent, stored: string): number {
  if (stored === sent) return 1
  const change = textDistance(before, sent)
  return change > 0 ? (textDistance(before, stored) + change - textDistance(sent, stored)) / (2 * change) : 0
}
