/*
 * Tests `DocSync` by letting two writers, a and b, edit one `StoredDoc` through their own views,
 * with saves, reloads and exchanges mixed in by seeded chance. Each step hands the edit a unique
 * word, and the run keeps account of which words were typed and which were deleted on purpose. At
 * the end the writers exchange until both hold the stored text, and the tests compare the words
 * there with that account. Fixed cases below replay short conflicts with an exact expected result.
 */
import type { Editor } from '@milkdown/core'
import { splitBlock } from '@milkdown/prose/commands'
import { undo } from '@milkdown/prose/history'
import { TextSelection } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { DocBlock } from '~/api/index.ts'
import { BlockController } from '~/ui/markdown/blocks/BlockController.ts'
import { blockMode } from '~/ui/markdown/blocks/blockMode.ts'
import { DEFAULT_BLOCK_LABELS } from '~/ui/markdown/blockLabels.ts'
import { attachmentImagePlugins } from '~/ui/markdown/editor/attachmentImages.ts'
import { buildEditor } from '~/ui/markdown/editor/buildEditor.ts'
import { createRandom, type Random } from '../../../core/testing/random.ts'
import { DocWriter, FATES, settle, StoredDoc } from './testing.ts'
import { editAtRandom, takeNotes } from './randomEdits.ts'

let editor: Editor
beforeAll(async () => {
  // Built once, as both writers of each run are given this same editor.
  editor = buildEditor({
    root: document.body.appendChild(document.createElement('div')),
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
})
afterAll(() => editor.destroy())

// Saves begin when a test says so.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }))
// Only the two timeout functions are replaced, which `DocSync` uses to delay a save after typing;
// promises still settle by themselves.
afterEach(() => void vi.useRealTimers())

/** What a document says, without what names its blocks. Spaces at the edges of a text may go. */
const textOf = (blocks: DocBlock[]): string =>
  JSON.stringify(
    blocks,
    (key, value) => {
      // Returning undefined makes `JSON.stringify` leave the key out, so two documents that differ
      // only in block ids and hashes compare as equal.
      if (key === 'id' || key === 'hash') return undefined
      return key === 't' ? value.replaceAll(/\s+/g, ' ').trim() : value
    },
    1,
  )

/** Each ends as it begins: what is left of two can't look like a third. */
const wordsIn = (text: string): string[] => text.match(/\b[ab](\d+)x\1\b/g) ?? []

const TEXT = `Alpha one

Beta two three

- item a
- item b
- [ ] todo c

> quoted

| five | six |
| - | - |
| seven | eight |

Omega`

/**
 * Gets a word that it may or may not write, and returns the name of what it did. The names `undo`
 * and `redo` matter to the caller; the others only go into the log.
 */
type EditStep = (view: EditorView, random: Random, word: string) => string

async function writeTogether(seed: number, steps: number, edit: EditStep) {
  // Decides who writes and when things are sent. The edits draw from their own generators: with 60
  // steps, seed 2 uses 2000 to 2059, which no other seed touches.
  const { below, pick } = createRandom(seed)
  const doc = new StoredDoc(TEXT)
  const writers = [new DocWriter('a', doc, editor), new DocWriter('b', doc, editor)]
  writers.forEach(({ view }, index) => {
    const { doc: shown, tr } = view.state
    // The first writer begins at the end of the document, the second at the end of the first
    // block. "Alpha one" has nine characters and a node size of 11, so its end is position 10.
    const place =
      index === 0 ? TextSelection.atEnd(shown) : TextSelection.near(shown.resolve(shown.child(0).nodeSize - 1))
    view.dispatch(tr.setSelection(place))
  })
  const typed = new Set<string>()
  const deleted = new Set<string>()
  const log: string[] = []
  for (let step = 0; step < steps; step++) {
    const writer = pick(writers)
    // The edit runs without awaiting, so the difference between `before` and `after` is its doing
    // alone and not that of a merge.
    const before = new Set(wordsIn(writer.text()))
    // Writer a at step 12 gets `a12x12`. Cut down to `a12x1` or `a1x12`, it no longer matches in
    // `wordsIn`.
    const word = `${writer.name}${step}x${step}`
    // Of its own, so that a step can be left out when looking for the shortest way to a fault.
    const action = edit(writer.view, createRandom(seed * 1000 + step), word)
    log.push(`${step} ${writer.name} ${action}`)
    const after = new Set(wordsIn(writer.text()))
    // Undo must never take away what the other has written.
    const mayDelete = (known: string) => !['undo', 'redo'].includes(action) || known.startsWith(writer.name)
    for (const known of before) if (!after.has(known) && mayDelete(known)) deleted.add(known)
    // The edit may have left its word out, so only a word that is really there counts as typed.
    if (after.has(word)) typed.add(word)
    if (below(4) === 0) void pick(writers).sync.flush()
    if (below(6) === 0) pick(writers).sync.reload()
    if (below(3) > 0) await settle()
    for (let count = below(5); count > 0; count--) await pick(writers).meet(pick(FATES))
  }
  let rounds = 0
  const isSame = () => writers.every((writer) => textOf(writer.blocks()) === textOf(doc.blocks))
  // At least one round is needed, as changes may still be unsent. The limit of 20 ends a run that
  // never settles, and `isSame` is then false.
  do for (const writer of writers) await writer.exchange()
  while (++rounds < 20 && !isSame())
  const offered = wordsIn(writers.map((writer) => writer.offered).join(' '))
  return { isSame: isSame(), present: wordsIn(textOf(doc.blocks)), offered, typed, deleted, log, rounds }
}

/** A thousand take a minute: `VITE_SEEDS=1000 VITE_FIRST=1 npx vitest run --project browser DocSync.random`. */
const seeds = Number(import.meta.env.VITE_SEEDS ?? 30)
/**
 * To replay one failing seed, say 17, set `VITE_FIRST=17` and `VITE_SEEDS=1`.
 */
const first = Number(import.meta.env.VITE_FIRST ?? 1)

test('two people who write at once end with the same text, and every word is there', async () => {
  for (let seed = first; seed < first + seeds; seed++) {
    const { isSame, present, offered, typed, deleted, log, rounds } = await writeTogether(seed, 60, editAtRandom)
    const name = `seed ${seed}\n${log.join('\n')}`
    expect(isSame, name).toBe(true)
    expect(rounds, name).toBeLessThan(5)
    // A word may be gone from the text if somebody deleted it or if a writer is still offered it;
    // anything else is a loss.
    const missing = [...typed].filter(
      (word) => !deleted.has(word) && !present.includes(word) && !offered.includes(word),
    )
    expect(missing, name).toEqual([])
    // A word that a merge has put in twice makes the list longer than its set.
    expect(present.toSorted(), `twice in ${name}`).toEqual([...new Set(present)].toSorted())
  }
}, 600_000)

test('whoever writes in a paragraph of their own never loses a word from the text', async () => {
  for (let seed = first; seed < first + seeds; seed++) {
    const { isSame, present, offered, typed, log } = await writeTogether(seed, 60, takeNotes)
    const name = `seed ${seed}\n${log.join('\n')}`
    expect(offered, name).toEqual([])
    expect(isSame, name).toBe(true)
    // Stricter than the test above: no deletion is excused, and since `typed` is a set, a doubled
    // word fails too. Sorting leaves the order of the words open.
    expect(present.toSorted(), name).toEqual([...typed].toSorted())
  }
}, 600_000)

/** The shortest ways to what random writing has found. */
test.each<[string, string, (a: DocWriter, b: DocWriter) => Promise<unknown>, string]>([
  [
    'undo doesn’t bring back what a merge has brought back already',
    'One\n\n- Two\n- Three\n\nFour',
    async (a, b) => {
      await a.goTo('Three').write('Number ').exchange()
      const { doc, tr } = b.view.state
      // Moves the list to the top in one transaction, so that one undo would reverse it. Inserting
      // at 0 is unaffected by the deletion further down.
      doc.forEach((node, offset) => {
        if (node.type.name === 'bullet_list') tr.delete(offset, offset + node.nodeSize).insert(0, node)
      })
      b.view.dispatch(tr)
      await b.exchange()
      // By now the list is back in its old place, so this must not insert it a second time.
      // `DocSync` forgets the undo steps when a merge loses changes.
      undo(b.view.state, b.view.dispatch)
    },
    'One\nTwo\nNumber Three\nFour',
  ],
  [
    'a word goes along into the next paragraph, whose end is written anew',
    'One two three four',
    async (a, b) => {
      b.goTo(' three')
      splitBlock(b.view.state, b.view.dispatch)
      // Written between "f" and "our", this turns "four" into "five or four", while the other
      // writer puts " mine" before " four" in the paragraph that is still whole.
      await b.goTo('our').write('ive or f').exchange()
      a.goTo(' four').write(' mine')
    },
    'One two\nthree mine five or four',
  ],
])('%s', async (_, text, write, merged) => {
  const doc = new StoredDoc(text)
  const [a, b] = [new DocWriter('a', doc, editor), new DocWriter('b', doc, editor)]
  await write(a, b)
  // The second turn of a brings it what b has sent after a's first.
  for (const writer of [a, b, a]) await writer.exchange()
  expect([a.text(), b.text()].map((shown) => shown.trim())).toEqual([merged, merged])
})
