import { editorViewCtx, type Editor } from '@milkdown/core'
import { EditorState, TextSelection, type PluginView } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { markUnanswered } from '~/api/client.ts'
import type { DocBlock, DocEditResult } from '~/api/index.ts'
import { createBlocks } from '~/service/docs/blocks.ts'
import { applyDocEdits } from '~/service/docs/docEdits.ts'
import { Refusal } from '~/service/rest/refusal.ts'
import { DocEditorContent } from '../editor/DocEditorContent.ts'
import { DocSync } from './DocSync.ts'

/** What becomes of a request: it arrives and its answer later, or one of both never does. */
export const FATES = ['answer', 'answer', 'answer', 'arrive', 'loseAnswer', 'cut', 'fail'] as const
export type Fate = (typeof FATES)[number]

/** A stored document, and who has sent what to it. */
export class StoredDoc {
  blocks: DocBlock[]
  private readonly saves = new Map<string, { sequence: number; answer: DocEditResult }>()

  constructor(markdown: string) {
    this.blocks = createBlocks(markdown)
  }

  readonly edit: DocSync['options']['editDoc'] = async ({ operations, save }) => {
    const known = this.saves.get(save.client_id)
    // A repeated save gets its first answer again and isn't applied twice. Just the latest
    // sequence of each client is kept. When `applyDocEdits` throws, neither the blocks nor this
    // record change.
    if (known?.sequence === save.sequence) return known.answer
    const { blocks, written } = applyDocEdits(this.blocks, operations)
    this.blocks = blocks
    const answer = { blocks: written }
    this.saves.set(save.client_id, { sequence: save.sequence, answer })
    return answer
  }
}

/** An editor's text without a page, which would take most of the time. */
function createView(like: EditorState): EditorView {
  // The plugins that are there from the start count as known without a view, so theirs is never
  // made. Those that join the state later get one in `updateState`.
  const plugins = new Map<unknown, PluginView | undefined>(like.plugins.map((plugin) => [plugin, undefined]))
  const view = {
    state: EditorState.create({ schema: like.schema, plugins: like.plugins }),
    composing: false,
    hasFocus: () => true,
    nodeDOM: () => null,
    // Ignores the direction and tells only whether the caret is at the start, which is what
    // `joinBackward` asks.
    endOfTextblock: (_: string, { selection }: EditorState) => selection.$from.parentOffset === 0,
    dispatch: (tr: EditorState['tr']) => view.updateState(view.state.apply(tr)),
    updateState(state: EditorState) {
      const before = view.state
      // Set before the plugins are told, because they read the new state from the view and get the
      // old one as an argument.
      view.state = state
      for (const plugin of state.plugins) {
        if (!plugins.has(plugin)) plugins.set(plugin, plugin.spec.view?.(view as unknown as EditorView))
        plugins.get(plugin)?.update?.(view as unknown as EditorView, before)
      }
    },
  }
  return view as unknown as EditorView
}

/** Until all has happened that waits for nothing outside. */
export async function settle(): Promise<void> {
  // Each turn lets queued promise callbacks run, but no timers. A chain that needs more than 60
  // turns would still be under way afterwards.
  for (let turn = 0; turn < 60; turn++) await Promise.resolve()
}

type Request = { answer?: Promise<unknown>; serve: () => Promise<unknown>; end: (answer: Promise<unknown>) => void }

/** Somebody who writes in the document on a line whose every request waits for its `fate`. */
export class DocWriter {
  readonly name: string
  readonly view: EditorView
  readonly sync: DocSync
  /** What they were offered because it found no place. */
  offered = ''
  private readonly content: DocEditorContent
  private readonly requests: Request[] = []

  constructor(name: string, doc: StoredDoc, editor: Editor) {
    this.name = name
    this.view = createView(editor.action((ctx) => ctx.get(editorViewCtx)).state)
    // Answers with this writer's own view and passes every other slice on, so several writers can
    // share one editor.
    const own = { get: (slice: never) => (slice === editorViewCtx ? this.view : editor.ctx.get(slice)) }
    const ownEditor = { action: (run: (ctx: unknown) => unknown) => run(own) } as unknown as Editor
    // `sync` is assigned further down, so this callback must not run before then.
    this.content = new DocEditorContent(ownEditor, () => this.sync.localChanged())
    const drafts = new Map<string, string>()
    this.sync = new DocSync(this.content, doc.blocks, true, {
      clientId: name,
      draftScope: { userId: name, workspaceId: 'senna', fileId: 'doc' },
      draftStorage: {
        keys: () => [...drafts.keys()],
        get: (key) => drafts.get(key) ?? null,
        set: (key, value) => void drafts.set(key, value),
        remove: (key) => void drafts.delete(key),
      },
      // The blocks are read when the request is served, not when it is made, so edits that arrive
      // in between are included.
      loadBlocks: () => this.ask(async () => doc.blocks),
      editDoc: (edits) => this.ask(() => doc.edit(edits)),
      onFailureChange() {},
      onClosedSaveError() {},
      onRecovery: (markdown) => void (this.offered += markdown),
    })
  }

  private ask<Answer>(serve: () => Promise<Answer>): Promise<Answer> {
    return new Promise((resolve) => this.requests.push({ serve, end: resolve as Request['end'] }))
  }

  /** False when there was no request. */
  async meet(fate: Fate): Promise<boolean> {
    // Strictly first in, first out: an 'arrive' leaves the request at the head, and the next fate
    // meets the same one.
    const [request] = this.requests
    if (!request) return false
    if (fate !== 'cut' && fate !== 'fail') {
      // Served at most once. After 'arrive', a later 'answer' hands over the result already there;
      // a later 'loseAnswer' makes the caller see a failure although the edit is stored.
      request.answer ??= request
        .serve()
        .catch((error) => Promise.reject(error instanceof Refusal ? error.record : error))
      // Keeps a refusal that nobody has picked up yet from counting as an unhandled rejection.
      // `request.answer` itself still rejects.
      request.answer.catch(() => {})
    }
    if (fate !== 'arrive') {
      this.requests.shift()
      const cut = new TypeError('Failed to fetch')
      markUnanswered(cut)
      const failure = fate === 'fail' ? { code: 'internal', message: 'Not now' } : cut
      // `end` is the `resolve` of the promise in `ask`; given a rejected promise, it makes the
      // caller's promise reject as well.
      request.end(fate === 'answer' ? request.answer! : Promise.reject(failure))
    }
    await settle()
    return true
  }

  /** Sends what is unsaved, and shows what others have written. */
  async exchange(): Promise<void> {
    for (const start of [() => this.sync.flush(), () => this.sync.reload(), () => this.sync.flush()]) {
      // Not awaited, since it may wait for a request that only the loop below answers. Settling
      // first gives it time to queue that request.
      void start()
      do await settle()
      while (await this.meet('answer'))
    }
  }

  text(): string {
    const { doc } = this.view.state
    return doc.textBetween(0, doc.content.size, '\n', ({ attrs }) => ` ${attrs.name ?? attrs.alt ?? ''} `)
  }

  /** As the service would store it. */
  blocks(): DocBlock[] {
    return createBlocks(
      this.content
        .units()
        .map((unit) => this.content.unitText(unit).markdown)
        .join('\n\n'),
    )
  }

  /** Puts the caret before the text. */
  goTo(text: string): this {
    const { doc, tr } = this.view.state
    doc.descendants((node, position) => {
      // Searches each text node by itself, so text that a mark divides isn't found. With several
      // matches the last node wins; with none the caret stays.
      const index = node.text?.indexOf(text) ?? -1
      if (index >= 0) tr.setSelection(TextSelection.create(doc, position + index))
    })
    this.view.dispatch(tr)
    return this
  }

  write(text: string): this {
    this.view.dispatch(this.view.state.tr.insertText(text))
    return this
  }
}
