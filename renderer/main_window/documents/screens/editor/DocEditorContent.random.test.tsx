/*
 * Drives the editor with random but repeatable steps and checks it after each one. A seed decides
 * the starting blocks and every step, so a failure can be replayed from its number. After each
 * step the stored blocks and the rendered DOM are reduced to the same kind of text lines and
 * compared; then moves must leave the words alone, and writing must add its word whole.
 */
import { NodeSelection } from '@milkdown/prose/state'
import { expect, test } from 'vitest'
import type { DocBlock, TextRun } from '~/api/index.ts'
import { createRandom } from '../../../core/testing/random.ts'
import { RandomDocWriter } from './RandomDocWriter.ts'
import { openDoc } from './testing.ts'

const BLOCKS = [
  'one',
  'two',
  '## three',
  '* four\n* five',
  '> six',
  '| seven | eight |\n| - | - |\n| nine | ten |',
  '![p1](attachment:p1)',
  '![p2](attachment:p2)',
  '[p3](attachment:p3)',
  '[p4](attachment:p4)',
]

/**
 * Whitespace is evened out, since the DOM and the stored text may differ in it without a word
 * being harmed.
 */
const plain = (text: string) => text.replaceAll(/\s+/g, ' ').trim()
const textOf = (runs: TextRun[]) => plain(runs.map(({ t }) => t).join(''))

/** Each line of text, and each picture or file. */
const storedLines = (blocks: readonly DocBlock[]): string[] =>
  blocks
    .flatMap((block) => {
      // Has the same form as a picture in shownLines, name in brackets and then the caption, so
      // that the two lists can be compared as strings.
      if (block.type === 'attachment') return [`[${block.name}]${block.caption ?? ''}`]
      if (block.type === 'table') return block.rows.flat().map(({ text }) => textOf(text))
      const own = 'text' in block ? [textOf(block.text)] : []
      // A block's own text comes before its children, the order in which the DOM shows them.
      return [...own, ...('children' in block ? storedLines(block.children) : [])]
    })
    .filter(Boolean)

const shownLines = (dom: HTMLElement): string[] =>
  [...dom.querySelectorAll('p, h1, h2, h3, .md-file')]
    .map((line) => {
      if (line.matches('.md-file')) return `[${line.textContent}]`
      // A picture's caption sits in an input, whose value isn't part of textContent.
      const image = line.querySelector<HTMLImageElement>('.md-image > img')
      return image ? `[${image.alt}]${line.querySelector('input')!.value}` : plain(line.textContent)
    })
    .filter(Boolean)

/** All but the files that may come at any time. */
const wordsOf = (lines: string[]) => lines.join('').replaceAll(/\[f[^\]]*\]| /g, '')

/** Says what went wrong first, if anything. */
async function write(seed: number, steps: number): Promise<string> {
  const { below, random } = createRandom(seed)
  // Each block gets its random rank beforehand, because a comparator that drew new numbers on each
  // call would contradict itself.
  const order = new Map(BLOCKS.map((block) => [block, random()]))
  const blocks = BLOCKS.toSorted((a, b) => order.get(a)! - order.get(b)!).slice(below(7))
  const writer = new RandomDocWriter(String(seed))
  const { view, stored, screen } = await openDoc(blocks.join('\n\n'), writer.upload)
  writer.view = view
  const log = [`seed ${seed}`, shownLines(view.dom).join(' / ')]
  let fault: string | undefined
  for (let step = 0; step < steps && !fault; step++) {
    const before = wordsOf(shownLines(view.dom))
    const { selection } = view.state
    // Writing over selected text removes it, so the check for other words is left out then. A
    // selected node such as a file doesn't count as replaced: the words must survive it.
    const isReplaced = !selection.empty && !(selection instanceof NodeSelection)
    // Each step has a generator of its own, number 3007 for step 7 of seed 3. With 25 steps a
    // seed, no two steps share one.
    const { kind, action, what } = await writer.step(createRandom(seed * 1000 + step))
    const shown = shownLines(view.dom)
    const after = wordsOf(shown)
    log.push(`${step} ${action} ${what}`, shown.join(' / '))

    const saved = storedLines(stored()).join(' / ')
    // Storage is compared first, and the loop ends at the first fault, so the report tells of the
    // step that caused it.
    if (saved !== shown.join(' / ')) fault = `Stored otherwise: ${saved}`
    else if (kind === 'move' && after !== before) fault = 'The text has changed'
    else if (kind === 'write' && !after.includes(what)) fault = 'The word isn’t whole'
    else if (kind === 'write' && !isReplaced && after.replace(what, '') !== before) fault = 'Other words have changed'
  }
  await screen.unmount()
  // An empty string means success. A failure lists the fault, the seed and starting text, and the
  // last five log lines: two steps with their results and the text before them.
  return fault ? [fault, ...log.slice(0, 2), '…', ...log.slice(-5)].join('\n') : ''
}

/** Two hundred take some minutes: `VITE_SEEDS=200 VITE_FIRST=1 npx vitest run --project browser DocEditorContent.random`. */
const seeds = Number(import.meta.env.VITE_SEEDS ?? 4)
/**
 * To replay one failure, set this to its seed and the count to 1.
 */
const first = Number(import.meta.env.VITE_FIRST ?? 1)

test('what is done around pictures, files and tables parts no word, and is stored as it shows', async () => {
  for (let seed = first; seed < first + seeds; seed++) expect(await write(seed, 25)).toBe('')
}, 3_600_000)
