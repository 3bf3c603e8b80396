import { editorViewCtx, type Editor } from '@milkdown/core'
import { TextSelection } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { afterEach, expect, test } from 'vitest'
import { api, type DocBlock, type Id } from '~/api/index.ts'
import { BlockController } from '~/ui/markdown/blocks/BlockController.ts'
import { blockMode } from '~/ui/markdown/blocks/blockMode.ts'
import { DEFAULT_BLOCK_LABELS } from '~/ui/markdown/blockLabels.ts'
import { attachmentImagePlugins } from '~/ui/markdown/editor/attachmentImages.ts'
import { buildEditor } from '~/ui/markdown/editor/buildEditor.ts'
import { createBlocks } from '~/service/docs/blocks.ts'
import { createDemoService, type DemoService } from '../../../testService.ts'
import { DocEditorContent } from '../editor/DocEditorContent.ts'
import { DOC_DRAFT_STORAGE } from '../../drafts/DocDraftJournal.ts'
import { DocSync } from './DocSync.ts'
import { createRandom, type Random } from '../../../core/testing/random.ts'
import { editAtRandom, takeNotes } from './randomEdits.ts'

const opened: Editor[] = []
afterEach(() => Promise.all(opened.splice(0).map((editor) => editor.destroy())))

async function openEditor(): Promise<Editor> {
  const root = document.body.appendChild(document.createElement('div'))
  const editor = buildEditor({
    root,
    markdown: '',
    isEditable: true,
    onAskForLink() {},
    plugins: [
      ...blockMode(new BlockController(DEFAULT_BLOCK_LABELS)),
      ...attachmentImagePlugins(
        (url) => url,
        () => '',
      ),
    ],
  })
  await editor.create()
  opened.push(editor)
  return editor
}

/** What a document says, without what names its blocks. Spaces at the edges of a text may go. */
const textOf = (blocks: DocBlock[]): string =>
  JSON.stringify(
    blocks,
    (key, value) => {
      if (key === 'id' || key === 'hash') return undefined
      return key === 't' ? value.replaceAll(/\s+/g, ' ').trim() : value
    },
    1,
  )

const wordsIn = (text: string): string[] => text.match(/\b[a-z]\d+x\b/g) ?? []

async function openWriter(service: DemoService, user: Id, file_id: Id, name: string) {
  const client = service.clientOf(user)
  const path = { workspace_id: 'senna', file_id }
  const loadBlocks = async (): Promise<DocBlock[]> =>
    (await api.getDoc({ client, path, throwOnError: true })).data.blocks
  const editor = await openEditor()
  const view = editor.action((ctx) => ctx.get(editorViewCtx))
  const recovered = new Set<string>()
  let requests = 0
  const content: DocEditorContent = new DocEditorContent(editor, () => sync.localChanged())
  const sync: DocSync = new DocSync(content, await loadBlocks(), true, {
    clientId: crypto.randomUUID(),
    draftScope: { userId: user, workspaceId: 'senna', fileId: file_id },
    draftStorage: DOC_DRAFT_STORAGE,
    loadBlocks,
    editDoc: async (body) => {
      requests++
      return (await api.submitDocEdits({ client, path, body, throwOnError: true })).data
    },
    onFailureChange() {},
    onClosedSaveError() {},
    onRecovery: (text) => wordsIn(text).forEach((word) => recovered.add(word)),
  })
  return {
    name,
    shown: () => view.state.doc.textBetween(0, view.state.doc.content.size, ' ', ' '),
    view,
    sync,
    recovered,
    requests: () => requests,
    text: () =>
      textOf(
        createBlocks(
          content
            .units()
            .map((unit) => content.unitText(unit).markdown)
            .join('\n\n'),
        ),
      ),
    saved: async () => textOf(await loadBlocks()),
  }
}

const TEXT = `Alpha one

Beta two three

- item a
- item b
- [ ] todo c

> quoted

Omega`

type EditStep = (view: EditorView, random: Random, word: string) => string

async function writeTogether(seed: number, steps: number, edit: EditStep) {
  const service = createDemoService()
  const random = createRandom(seed)
  const { below, pick } = random
  const { data: file } = await api.createDoc({
    client: service.client,
    path: { workspace_id: 'senna' },
    body: { location: { type: 'workspace' } },
    throwOnError: true,
  })
  await api.submitDocEdits({
    client: service.client,
    path: { workspace_id: 'senna', file_id: file.id },
    body: {
      operations: [{ type: 'insert', anchor: { type: 'end' }, side: 'after', markdown: TEXT }],
      save: { client_id: 'x', sequence: 1 },
    },
    throwOnError: true,
  })
  const writers = [await openWriter(service, 'linh', file.id, 'a'), await openWriter(service, 'marcus', file.id, 'b')]
  writers.forEach(({ view }, index) => {
    const { doc, tr } = view.state
    const place = index === 0 ? TextSelection.atEnd(doc) : TextSelection.near(doc.resolve(doc.child(0).nodeSize - 1))
    view.dispatch(tr.setSelection(place))
  })
  const typed = new Set<string>()
  const deleted = new Set<string>()
  const log: string[] = []
  for (let step = 0; step < steps; step++) {
    const writer = pick(writers)
    const before = new Set(wordsIn(writer.shown()))
    const word = `${writer.name}${step}x`
    const action = edit(writer.view, random, word)
    log.push(`${step} ${writer.name} ${action}`)
    const after = new Set(wordsIn(writer.shown()))
    // Undo must never take away what the other has written.
    const mayDelete = (known: string) => !['undo', 'redo'].includes(action) || known.startsWith(writer.name)
    for (const known of before) if (!after.has(known) && mayDelete(known)) deleted.add(known)
    if (after.has(word)) typed.add(word)
    if (below(12) === 0) {
      const target = pick(['submitDocEdits', 'submitDocEdits', 'getDoc'] as const)
      service.faults.add(
        target,
        pick([{ loseAnswer: true }, { close: true }, { delay: 5 }, { error: { status: 503 } }]),
      )
    }
    if (below(4) === 0) void writer.sync.flush()
    if (below(5) === 0) pick(writers).sync.reload()
    if (below(3) === 0) await new Promise((done) => setTimeout(done, below(4)))
  }
  service.faults.clear()
  let rounds = 0
  for (; rounds < 20; rounds++) {
    const texts: string[] = []
    for (const writer of writers) {
      await writer.sync.flush()
      writer.sync.reload()
      await writer.sync.flush()
      texts.push(writer.text())
    }
    if (texts[0] === texts[1] && texts[0] === (await writers[0]!.saved())) break
  }
  return { writers, typed, deleted, log, rounds }
}

const seeds = Number(import.meta.env.VITE_SEEDS ?? 6)
const first = Number(import.meta.env.VITE_FIRST ?? 1)

test('two people who write at once end with the same text, and every word is there', async () => {
  for (let seed = first; seed < first + seeds; seed++) {
    const { writers, typed, deleted, log, rounds } = await writeTogether(seed, 60, editAtRandom)
    const name = `seed ${seed}`
    const [a, b] = writers
    const saved = await a!.saved()
    expect(a!.text(), name).toEqual(saved)
    expect(b!.text(), name).toEqual(saved)
    expect(rounds, name).toBeLessThan(5)
    const present: string[] = wordsIn(saved)
    const offered = new Set([...a!.recovered, ...b!.recovered])
    const missing = [...typed].filter((word) => !deleted.has(word) && !present.includes(word) && !offered.has(word))
    expect(missing, `${name}\n${log.join('\n')}`).toEqual([])
    expect(present.length, `${name} twice`).toBe(new Set(present).size)
    await Promise.all(opened.splice(0).map((editor) => editor.destroy()))
  }
}, 600_000)

test('whoever writes in a paragraph of their own never loses a word from the text', async () => {
  for (let seed = first; seed < first + seeds; seed++) {
    const { writers, typed, log } = await writeTogether(seed, 60, takeNotes)
    const [a, b] = writers
    const saved = await a!.saved()
    const name = `seed ${seed}\n${log.join('\n')}`
    expect([...a!.recovered, ...b!.recovered], name).toEqual([])
    expect(a!.text(), name).toBe(saved)
    expect(b!.text(), name).toBe(saved)
    expect(wordsIn(saved).toSorted(), name).toEqual([...typed].toSorted())
    await Promise.all(opened.splice(0).map((editor) => editor.destroy()))
  }
}, 600_000)
