/*
 * Lets two editors write into one `Note` whose saves fail at random, then checks that both editors
 * and the note hold the same words. `edit` makes one random step, and `writeTogether` compares the
 * text before and after it to work out which words must be there in the end. Each written word
 * carries its writer and step, as in 'a12x', so a lost or doubled one can be told from the rest. A
 * failing run reports its seed and the log of its steps.
 */
import { useState } from 'react'
import { setupI18n } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import { editorViewCtx } from '@milkdown/core'
import { redo, undo } from '@milkdown/prose/history'
import { TextSelection } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { LoadingContext } from '~/ui/errorText.ts'
import { SavedMarkdown } from '~/ui/field/SavedMarkdown.tsx'
// Loaded here, before any test's time runs.
import '~/ui/markdown/editor/MarkdownEditorCore.tsx'
import { createRandom, type Random } from '../testing/random.ts'

const START = 'Alpha one\n\nBeta two three\n\n* item a\n* item b\n\nOmega'
/**
 * Nothing in `START` matches. Two words that run together, as in 'a1xb2x', don't match either and
 * so count as lost.
 */
const wordsIn = (text: string): string[] => text.match(/\b[ab]\d+x\b/g) ?? []
const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))

/** A note on a bad line. It has no versions: whoever has read it writes before the next one reads. */
class Note {
  text = START
  isLineBad = true
  /**
   * Ends when the latest reader in the queue is done; the next one waits for it.
   */
  private turn: Promise<void> = Promise.resolve()
  private endTurn = () => {}
  private isWriting = false
  private readonly random: Random

  constructor(random: Random) {
    this.random = random
  }

  readonly read = async (quietly?: boolean): Promise<string> => {
    // A quiet read takes no turn, as it would hold up the queue without a write to end it.
    if (quietly) return this.text
    const before = this.turn
    const { promise, resolve } = Promise.withResolvers<void>()
    // Set before the wait, so that a reader who comes meanwhile queues behind this one and not
    // beside it.
    this.turn = promise
    await before
    this.endTurn = resolve
    // A reader that hasn't begun to write by the next timer task gives its turn up; otherwise the
    // queue would stand still. One that writes ends it in `write`.
    setTimeout(() => !this.isWriting && resolve())
    return this.text
  }

  readonly write = async (text: string): Promise<void> => {
    this.isWriting = true
    const { below, pick } = this.random
    const fault = this.isLineBad && below(3) === 0 ? pick(['lost', 'cut', 'refused']) : undefined
    // 'lost' stores the text although the writer gets an error; 'cut' and 'refused' store nothing.
    if (fault === undefined || fault === 'lost') this.text = text
    await pause(below(60))
    this.isWriting = false
    // Comes before the throw, so that a failed write lets the next reader in as well.
    this.endTurn()
    if (fault) throw new Error(fault)
  }
}

interface Writer {
  name: string
  view: EditorView
  /** Reads the page's copy again. */
  refresh: () => void
}

function Editor({ name, note, onReady }: { name: string; note: Note; onReady: (writer: Writer) => void }) {
  const [value, setValue] = useState(START)
  return (
    <SavedMarkdown
      aria-label={name}
      value={value}
      readStored={note.read}
      onSave={async (text) => {
        // When this throws, `value` stays as it was, even if a 'lost' write has stored the text.
        await note.write(text)
        setValue(text)
      }}
      autosaveDelay={250}
      onReady={(editor) =>
        onReady({
          name,
          view: editor.action((ctx) => ctx.get(editorViewCtx)),
          refresh: () => setValue(note.text),
        })
      }
    />
  )
}

/** Mostly writes where the caret is, and now and then takes something back. */
function edit({ view }: Writer, { below }: Random, word: string): string {
  const { doc, tr } = view.state
  if (below(4) === 0) {
    // The caret goes to the end of the text block near a random place, so that the jump itself
    // never lands inside a word.
    const place = TextSelection.near(doc.resolve(below(doc.content.size + 1)))
    const end = place.$head.end()
    view.dispatch(tr.setSelection(TextSelection.create(doc, end)))
  }
  const action = below(6)
  if (action === 0) undo(view.state, view.dispatch)
  else if (action === 1) redo(view.state, view.dispatch)
  else view.dispatch(view.state.tr.insertText(` ${word}`))
  // Tells what was tried: an undo with nothing to undo is logged as 'undo' too.
  return ['undo', 'redo'][action] ?? 'write'
}

/**
 * The line break between blocks keeps the last word of one from running into the first of the
 * next.
 */
const shown = ({ view }: Writer) => view.state.doc.textBetween(0, view.state.doc.content.size, '\n')

async function writeTogether(seed: number, steps: number) {
  const random = createRandom(seed)
  const note = new Note(random)
  const writers: Writer[] = []
  const screen = await render(
    <LoadingContext value={{ mayPass: (error) => (error as Error).message !== 'refused' }}>
      <I18nProvider i18n={setupI18n({ locale: 'en', messages: { en: {} } })}>
        {['a', 'b'].map((name) => (
          <Editor key={name} name={name} note={note} onReady={(writer) => writers.push(writer)} />
        ))}
      </I18nProvider>
    </LoadingContext>,
  )
  await expect.poll(() => writers.length).toBe(2)
  const log: string[] = []
  /** Of each writer the words that stand in the text, if nobody takes away what isn't theirs. */
  const expected = new Set<string>()
  for (let step = 0; step < steps; step++) {
    const writer = random.pick(writers)
    const before = wordsIn(shown(writer))
    log.push(`${step} ${writer.name} ${edit(writer, random, `${writer.name}${step}x`)}`)
    const after = wordsIn(shown(writer))
    // Nothing is awaited between the two looks, so the difference is this step's doing. If an undo
    // by a takes out 'a3x', that word is no longer expected; if 'b4x' went with it, it stays
    // expected and the test fails.
    for (const word of before) if (!after.includes(word) && word.startsWith(writer.name)) expected.delete(word)
    // Covers a word just written and one that a redo or undo brings back.
    for (const word of after) if (!before.includes(word)) expected.add(word)
    if (random.below(5) === 0) random.pick(writers).refresh()
    if (random.below(3) === 0) await pause(random.below(500))
  }
  note.isLineBad = false
  // What was refused is sent again with what is written next.
  for (const { view } of writers) {
    view.dispatch(view.state.tr.insertText('.', TextSelection.atEnd(view.state.doc).to))
    // Longer than the autosave delay of 250 ms and a write of less than 60 ms together.
    await pause(600)
  }
  const texts = () => {
    for (const writer of writers) writer.refresh()
    // Sorted, because only the presence of words counts and not their place. Duplicates stay in,
    // so a word that stands twice fails.
    return [...writers.map(shown), note.text].map((text) => wordsIn(text).toSorted())
  }
  return { screen, texts, expected: [...expected].toSorted(), message: `seed ${seed}\n${log.join('\n')}` }
}

/**
 * By default seeds 1, 2 and 3 run. `VITE_FIRST=7` with `VITE_SEEDS=1` runs seed 7 alone.
 */
const seeds = Number(import.meta.env.VITE_SEEDS ?? 3)
const first = Number(import.meta.env.VITE_FIRST ?? 1)

test('two people who write one note at once find every word in it once, and none that was taken back', async () => {
  for (let seed = first; seed < first + seeds; seed++) {
    const { screen, texts, expected, message } = await writeTogether(seed, 40)
    await expect.poll(texts, { message, timeout: 10_000 }).toEqual([expected, expected, expected])
    await screen.unmount()
  }
}, 600_000)
