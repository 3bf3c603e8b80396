import {
  isApiError,
  isUnanswered,
  type DocBlock,
  type DocEditRequest,
  type DocEditResult,
  type Id,
} from '~/api/index.ts'
import type { DocEditorContent } from '../editor/DocEditorContent.ts'
import type { DocUnit } from '../editor/docNodes.ts'
import { isEmptyParagraph } from '../editor/docUnits.ts'
import { applyAnswer, editOperations } from './docEdits.ts'
import { DocDraftJournal, isStored, type DraftScope, type DraftStorage } from '../../../core/drafts/DocDraftJournal.ts'
import {
  changesMarkdown,
  findLocalChanges,
  hasSameIds,
  hasSameUnits,
  joinTexts,
  type LocalChange,
  type SavedBlock,
  type UnitSnapshot,
} from './localChanges.ts'
import { keepsOrder, locateChange, mergeChange } from './mergeChanges.ts'

const DOC_SAVE_DEBOUNCE_MS = 600

export interface DocSyncOptions {
  /** Names this editor in its saves and drafts. */
  clientId: Id
  draftScope: DraftScope
  draftStorage: DraftStorage
  /** Reads the present blocks from the service. */
  loadBlocks: () => Promise<DocBlock[]>
  editDoc: (edits: DocEditRequest) => Promise<DocEditResult>
  /** Hears why saving fails, and `null` once it works. */
  onFailureChange: (error: unknown) => void
  /** A save failed after the editor had gone. */
  onClosedSaveError: (error: unknown) => void
  /** Hears the text that the user wrote and that isn't in the document; empty when there is none. */
  onRecovery: (markdown: string) => void
}

interface PendingSave {
  input: DocEditRequest
  changes: LocalChange[]
  units: UnitSnapshot[]
  /** Blocks come, go or move. */
  structural: boolean
  /** For each operation, where its change begins among the saved blocks. */
  operationStarts: number[]
}

interface SyncRefusal {
  structural: boolean
  /** Where the refused change began among the saved blocks. */
  start?: number
}

/** After these the service may or may not have saved: the same request again settles it. */
const REPEATABLE = new Set(['internal', 'pool', 'unauthenticated'])
const isRepeatable = (error: unknown) => isUnanswered(error) || (isApiError(error) && REPEATABLE.has(error.code))

/**
 * Keeps an open document in step with the service. It compares what the editor shows with the blocks as they were last
 * saved, sends the difference, one request at a time, and lays the user's unsaved changes over what others have written.
 * Text that finds no place there is never dropped: the user is offered it.
 */
export class DocSync {
  private readonly content: DocEditorContent
  private readonly options: DocSyncOptions
  private readonly journal: DocDraftJournal
  private canEdit: boolean
  private saved: SavedBlock[]
  private saveTimer: ReturnType<typeof setTimeout> | undefined
  private running: Promise<boolean> | undefined
  private rerun = false
  /** The blocks must be read and merged before anything else is sent. */
  private stale = false
  private sequence = 0
  private pending: PendingSave | null = null
  private refusal: SyncRefusal | null = null
  /** The units of a request whose answer didn't fit it. */
  private resplit: UnitSnapshot[] | null = null
  /** What the editor showed last. From then on it is never touched again. */
  private closedUnits: UnitSnapshot[] | null = null
  private lastRead: { units: readonly DocUnit[]; snapshots: UnitSnapshot[] } = { units: [], snapshots: [] }
  private readonly closing = Promise.withResolvers<void>()
  private offersRecovery = false

  constructor(content: DocEditorContent, blocks: DocBlock[], canEdit: boolean, options: DocSyncOptions) {
    this.content = content
    this.options = options
    this.canEdit = canEdit
    const { draftStorage, draftScope, clientId } = options
    this.journal = new DocDraftJournal(draftStorage, draftScope, clientId, () => this.reportRecovery())
    this.saved = []
    const shown = this.readBlocks(blocks)
    this.saved = shown.map(({ saved }) => saved)
    content.show(shown.map(({ unit }) => unit))
    content.setBlockIds(this.saved.map(({ id }) => id))
    this.reportRecovery()
  }

  /** Whoever loses the right to write sees what is stored, and is offered the rest. */
  setEditable(canEdit: boolean): void {
    const hasLostRight = this.canEdit && !canEdit
    this.canEdit = canEdit
    if (!hasLostRight || this.localChanges().length === 0) return
    this.refusal = { structural: true }
    this.reload()
  }

  /** The user has changed the text. */
  localChanged(): void {
    if (!this.canEdit || !this.checkpoint()) return
    clearTimeout(this.saveTimer)
    this.saveTimer = setTimeout(() => void this.run(), DOC_SAVE_DEBOUNCE_MS)
  }

  /** Others have changed the document, or the user wants another try. */
  reload(): void {
    this.stale = true
    void this.run()
  }

  /** Saves now what is unsaved. */
  flush(): Promise<boolean> {
    clearTimeout(this.saveTimer)
    if (this.canEdit) this.checkpoint()
    return this.run()
  }

  /** Saves what is unsaved without the editor, which is about to go. */
  stop(): void {
    clearTimeout(this.saveTimer)
    this.closedUnits = this.readUnits()
    this.closing.resolve()
    if (this.canEdit) this.checkpoint()
    void this.run().then(() => {
      this.journal.close()
      // Whoever comes back would first see the text as it was before.
      if (this.canEdit && this.sequence > 0) this.options.loadBlocks().catch(() => undefined)
    })
  }

  discardRecovery(): void {
    this.journal.discardRecovery()
    this.reportRecovery()
  }

  /** Nothing more is saved, and what is unsaved isn't offered later. */
  discardUnsavedChanges(): void {
    this.canEdit = false
    this.journal.checkpoint('')
  }

  /** Whether the unsaved text outlives the page. */
  preserveOnExit(): boolean {
    this.checkpoint()
    return this.journal.durable
  }

  /** The stored block that each unit is. */
  blockIds(): (Id | undefined)[] {
    const ids: (Id | undefined)[] = this.saved.map(({ id }) => id)
    for (const { start, removed, inserted } of this.localChanges().toReversed()) {
      ids.splice(start, removed.length, ...inserted.map((_, index) => removed[index]?.id))
    }
    return ids
  }

  /** One pass at a time; asked during one, another follows. True when the last one went well. */
  run(): Promise<boolean> {
    this.rerun = true
    this.running ??= this.drain()
    return this.running
  }

  private async drain(): Promise<boolean> {
    let isDone = true
    while (this.rerun) {
      this.rerun = false
      isDone = await this.runStep()
    }
    this.running = undefined
    return isDone
  }

  private async runStep(): Promise<boolean> {
    try {
      await this.step()
    } catch (error) {
      if (this.closedUnits) this.options.onClosedSaveError(error)
      else {
        this.stale = true
        this.options.onFailureChange(error)
      }
      return false
    }
    if (!this.closedUnits) this.options.onFailureChange(null)
    return true
  }

  private async step(): Promise<void> {
    if (this.pending && this.canEdit) await this.save(this.pending)
    if (this.stale && !this.closedUnits) {
      this.stale = false
      // The last save doesn't wait for either.
      const blocks = await Promise.race([this.options.loadBlocks(), this.closing.promise])
      await Promise.race([this.content.settled(), this.closing.promise])
      if (blocks && !this.closedUnits) this.merge(blocks)
    }
    if (!this.canEdit || this.refusal || this.resplit) return
    const units = this.readUnits()
    const changes = findLocalChanges(this.saved, units)
    if (changes.length === 0) return
    await this.save(this.prepare(changes, units))
  }

  private prepare(changes: LocalChange[], units: UnitSnapshot[]): PendingSave {
    const edits = changes.map((change) => ({ change, operations: editOperations(change, this.saved) }))
    this.sequence += 1
    const structural = !hasSameIds(units, this.saved)
    const save = { client_id: this.options.clientId, sequence: this.sequence }
    return {
      input: { operations: edits.flatMap(({ operations }) => operations), save },
      changes,
      units: structural ? this.nameNewUnits(units) : units,
      structural,
      operationStarts: edits.flatMap(({ change, operations }) => operations.map(() => change.start)),
    }
  }

  /** Names of our own show which unit is which when the answer brings their ids, whatever is written meanwhile. */
  private nameNewUnits(units: UnitSnapshot[]): UnitSnapshot[] {
    const named = units.map((unit) => ({ ...unit, id: unit.id ?? crypto.randomUUID() }))
    this.attachIds(named.map(({ id }) => id))
    return named
  }

  private attachIds(ids: (Id | undefined)[]): void {
    if (this.closedUnits) this.closedUnits = this.closedUnits.map((unit, index) => ({ ...unit, id: ids[index] }))
    else this.content.setBlockIds(ids)
  }

  private async save(save: PendingSave): Promise<void> {
    this.pending = save
    let answer: DocEditResult
    try {
      answer = await this.options.editDoc(save.input)
    } catch (error) {
      const isRefused = isApiError(error) && error.code === 'doc_edit_refused'
      if (isRefused || !isRepeatable(error)) this.pending = null
      if (!isRefused) throw error
      this.refusal = { structural: save.structural, start: save.operationStarts[error.operation_index ?? -1] }
      this.askForMerge()
      return
    }
    this.pending = null
    const saved = applyAnswer(this.saved, save.changes, answer)
    if (!saved) return this.reloadAfterSave(save)
    this.saved = saved
    if (save.structural) {
      const ids = new Map(save.units.map(({ id }, index) => [id, saved[index]!.id]))
      this.attachIds(this.readUnits().map(({ id }) => ids.get(id) ?? id))
    }
    if (this.canEdit && this.checkpoint()) this.rerun = true
  }

  /** The service made other blocks of the text than the editor shows. */
  private reloadAfterSave({ units }: PendingSave): void {
    this.resplit = units
    this.askForMerge()
    // It has everything that the closed editor had.
    if (this.closedUnits && hasSameUnits(this.closedUnits, units)) this.journal.checkpoint('')
  }

  private askForMerge(): void {
    this.stale = true
    if (!this.closedUnits) this.rerun = true
  }

  private merge(blocks: DocBlock[]): void {
    const isNew = !hasSameIds(blocks, this.saved) || blocks.some(({ hash }, index) => hash !== this.saved[index]!.hash)
    if (!isNew && !this.refusal && !this.resplit) return
    if (isNew && this.pending) {
      // Sent again later, its answer would belong to blocks that aren't there any more.
      this.pending = null
      this.refusal = { structural: true }
    }
    const units = this.readUnits()
    const next = this.readBlocks(blocks)
    const saved = next.map((block) => block.saved)
    const { kept, lost } = this.placeChanges(findLocalChanges(this.saved, units), units, saved)

    const shown: DocUnit[] = next.map(({ unit }) => unit)
    const ids: (Id | undefined)[] = saved.map(({ id }) => id)
    for (const { place, removed, shown: own } of kept.toReversed()) {
      shown.splice(place, removed.length, ...own)
      ids.splice(place, removed.length, ...own.map((_, index) => removed[index]?.id))
    }
    const recovery = this.recoveryOf(lost, units)
    this.journal.checkpoint(changesMarkdown(kept.map(({ change }) => change)), recovery)
    this.content.show(shown)
    if (lost.length > 0) this.content.forgetUndo()
    this.saved = saved
    this.content.setBlockIds(ids)
    this.refusal = null
    this.resplit = null
    this.checkpoint()
    if (recovery || this.offersRecovery) this.reportRecovery()
  }

  /** Which changes go on in the new blocks, and which the user has to place. */
  private placeChanges(changes: LocalChange[], units: UnitSnapshot[], saved: SavedBlock[]) {
    const { refusal, resplit } = this
    const isRefused = ({ start, removed }: LocalChange) =>
      refusal !== null &&
      (refusal.start === undefined || (start <= refusal.start && refusal.start < start + removed.length))
    const isStructural = !hasSameIds(units, this.saved)
    // Two who split the same paragraph would have its end twice.
    const canMerge =
      !resplit && (refusal === null || refusal.start !== undefined) && !(isStructural && !hasSameIds(saved, this.saved))
    const placed = changes.map((change) => {
      const merged = canMerge ? mergeChange(change, this.saved, saved) : null
      const place = resplit || isRefused(change) ? null : locateChange(change, this.saved, saved)
      return {
        change,
        ...(merged ?? { place, removed: change.removed, shown: change.inserted.map(({ unit }) => unit) }),
      }
    })
    // With the words of others, what was refused because of them can be sent.
    const isRefusedStill = refusal !== null && !placed.some(({ change, place }) => isRefused(change) && place !== null)
    // What was moved or split belongs together.
    const losesAll =
      (isRefusedStill && refusal.structural) ||
      (isStructural && (isRefusedStill || placed.some(({ place }) => place === null) || !keepsOrder(this.saved, saved)))
    return {
      kept: placed.flatMap(({ place, ...others }) => (losesAll || place === null ? [] : { place, ...others })),
      lost: placed.flatMap(({ change, place }) => (losesAll || place === null ? change : [])),
    }
  }

  private recoveryOf(lost: LocalChange[], units: UnitSnapshot[]): string {
    const { resplit } = this
    if (resplit && hasSameUnits(units, resplit)) return ''
    const text = changesMarkdown(lost)
    if (!resplit || text) return text
    const changed = units.filter((unit, index) => !resplit[index]?.text.equals(unit.text))
    return joinTexts(changed.map((unit) => unit.text))
  }

  /** The blocks as saved ones, and what shows each: as far as possible what the editor has already. */
  private readBlocks(blocks: DocBlock[]): { saved: SavedBlock; unit: DocUnit }[] {
    const known = new Map(this.saved.map((block) => [block.id, block]))
    const present = this.content.units()
    const shown = new Map(this.readUnits().map(({ id, text }, index) => [id, { text, unit: present[index]! }]))
    return blocks.flatMap((block) => {
      const last = known.get(block.id)
      const current = shown.get(block.id)
      if (last?.hash === block.hash && current?.text === last.text) return { saved: last, unit: current.unit }
      const built = this.content.blockUnits([block])[0]!
      if (isEmptyParagraph(built.node)) return []
      const text = last?.hash === block.hash ? last.text : this.content.unitText(built)
      const saved = { id: block.id, hash: block.hash, text }
      return { saved, unit: current?.text.equals(text) ? current.unit : built }
    })
  }

  /** At a key press all but one are the same as at the last. */
  private readUnits(): UnitSnapshot[] {
    if (this.closedUnits) return this.closedUnits
    const { lastRead } = this
    const ids = this.content.blockIds()
    const units = this.content.units()
    const snapshots = units.map((unit, index) => {
      const last = lastRead.snapshots[index]
      if (last && lastRead.units[index] === unit && last.id === ids[index]) return last
      return { id: ids[index], text: this.content.unitText(unit) }
    })
    this.lastRead = { units, snapshots }
    return snapshots
  }

  private localChanges(): LocalChange[] {
    return findLocalChanges(this.saved, this.readUnits())
  }

  /** Writes down what would be lost now; true when the user has changed something. */
  private checkpoint(): boolean {
    const changes = this.localChanges()
    // Undone while it was being sent: the service is about to hold something else than the editor.
    const undone = changes.length > 0 ? [] : (this.pending?.changes ?? []).flatMap(({ removed }) => removed)
    this.journal.checkpoint(changesMarkdown(changes) || joinTexts(undone.map(({ text }) => text)))
    return changes.length > 0
  }

  private reportRecovery(): void {
    if (this.closedUnits) return
    let markdown = this.journal.recoveryMarkdown()
    if (
      markdown &&
      isStored(
        markdown,
        this.saved.map(({ text }) => text.markdown),
      )
    ) {
      this.journal.discardRecovery()
      markdown = ''
    }
    this.offersRecovery = markdown !== ''
    this.options.onRecovery(markdown)
  }
}
