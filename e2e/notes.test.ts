/*
 * Lets two signed-in clients write the same text at one service and checks that both end up with
 * the same words and lose none. The first test has random writers work on a document while
 * requests fail at random, then compares both editors, the stored blocks and the drafts. The
 * second types into a company's note from both sides and closes a window right after the last key.
 * Both tests use the same `clients` and `pages`, where index 0 is linh and 1 is marcus.
 */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test, vi } from 'vitest'
import { createRandom } from '../renderer/main_window/core/testing/random.ts'
import { startClient, type Client } from './harness/index.ts'
import { RandomWriter, wordsIn } from './RandomWriter.ts'

let clients: Client[]
let pages: Page[]
beforeAll(async () => {
  const linh = await startClient()
  // The second client needs the service of the first, so the two cannot start side by side.
  clients = [linh, await startClient({ service: linh.service })]
  pages = await Promise.all(clients.map((client, index) => client.signIn(['linh', 'marcus'][index])))
})

/** Others find rarer faults: `SEED=7 SECONDS=180 npm run e2e notes`. */
const seed = Number(process.env.SEED ?? 1)
const seconds = Number(process.env.SECONDS ?? 6)
/**
 * The writing time comes on top of a fixed minute: 6 seconds give 66,000 ms, 180 give 240,000.
 */
const options = { timeout: 60_000 + seconds * 1000 }

test('two people write one document over a bad line, and both end with every word of it', options, async () => {
  const { data, faults } = clients[0]!.service
  const file = data.files.find(({ id }) => id === 'doc-handbook')!
  file.text = 'Alpha\n\nBeta\n\n* Gamma\n* Delta\n\n> Epsilon\n\nOmega'
  const writers = await Promise.all(
    clients.map(async (client, index) => {
      await client.openLink('com.tavrinhq.desktop://senna/files/doc-handbook')
      const text = pages[index]!.getByRole('textbox', { name: 'Handbook' })
      await text.getByText('Alpha').click()
      // Twice the seed plus the index gives each writer its own numbers: seed 1 makes 2 and 3,
      // seed 2 makes 4 and 5.
      return new RandomWriter('ab'[index]!, text, createRandom(seed * 2 + index))
    }),
  )

  const { below, pick } = createRandom(seed)
  const end = Date.now() + seconds * 1000
  const disturbLine = async () => {
    while (Date.now() < end) {
      await pages[0]!.waitForTimeout(below(1500))
      const fault = pick([{ loseAnswer: true }, { close: true }, { delay: below(2000) }, { error: { status: 503 } }])
      // `submitDocEdits` stands twice in the list, so about two faults in three hit the sending of
      // edits.
      faults.add(pick(['submitDocEdits', 'submitDocEdits', 'getDoc']), fault)
      if (below(4) === 0) faults.add('streamFileEvents', { at: 'revision', close: true })
    }
  }
  const write = async (writer: RandomWriter) => {
    while (Date.now() < end) await writer.step()
  }
  await Promise.all([disturbLine(), ...writers.map(write)])
  faults.clear()
  // What failed is sent again with what is written next.
  for (const writer of writers) await writer.write('.')

  const log = writers.flatMap((writer) => writer.log).toSorted()
  const message = `seed ${seed}\n${log.join('\n')}`
  // Leaves out ids and hashes, whose values would otherwise be counted as words of the document.
  const storedText = () =>
    JSON.stringify(file.blocks, (key, value) => (key === 'id' || key === 'hash' ? undefined : value))
  await vi.waitFor(async () => {
    const [hers, his] = await Promise.all(writers.map((writer) => writer.shown()))
    expect(his, message).toBe(hers)
    expect(wordsIn(hers!), message).toEqual(wordsIn(storedText()))
  }, 20_000)

  const stored = wordsIn(storedText())
  // An edit whose answer was lost may be sent twice but must count once. Five stored words with
  // one repeated make a set of four, and the check fails.
  expect(stored.length, message).toBe(new Set(stored).size)
  const drafts = await Promise.all(writers.map((writer) => writer.drafts()))
  const kept = [storedText(), ...drafts].join(' ')
  // Joined over both writers, since a word that one wrote may have been removed by the other.
  const removed = new Set(writers.flatMap((writer) => [...writer.removed]))
  const missing = writers
    .flatMap(({ written }) => [...written])
    .filter((word) => !removed.has(word) && !kept.includes(word) && !isParted(word, kept))
  expect(missing, message).toEqual([])
})

/** What was being written when its paragraph became a draft goes on in the document. */
const isParted = (word: string, text: string): boolean =>
  [...word].some((_, end) => {
    // For a word `a12` the cuts are `a` with `12` and `a1` with `2`. The cut at 0 is ruled out
    // below, as its start would be empty.
    const [start, rest] = [word.slice(0, end), word.slice(end)]
    // The lookarounds demand true ends: `a1` does not count inside `a12`, nor `2` inside `b42`.
    return end > 0 && new RegExp(`${start}(?![\\dx])`).test(text) && new RegExp(`(?<![ab\\d])${rest}`).test(text)
  })

async function openNote(index: number): Promise<Page> {
  const page = pages[index]!
  await clients[index]!.openLink('com.tavrinhq.desktop://senna/companies/vela')
  await page.getByLabel('Notes').click()
  await page.keyboard.press('Control+End')
  return page
}

test('two people write one note, and neither loses a word, not even by closing the last window', async () => {
  const vela = clients[0]!.service.data.companies.find(({ id }) => id === 'vela')!
  vela.note = 'Reports are due on the fifth'
  const [hers, his] = [await openNote(0), await openNote(1)]
  // At 60 ms a key the two texts take about 840 and 660 ms, so the writers overlap.
  const write = (page: Page, text: string) => page.keyboard.type(text, { delay: 60 })

  await Promise.all([write(hers, ' of each month'), write(his, ', says Omar')])
  await expect.poll(() => vela.note).toContain('of each month')
  await expect.poll(() => vela.note).toContain('says Omar')
  // His words must have reached her editor first, or Control+End would not go to the real end of
  // the note.
  await hers.getByText('says Omar').waitFor()

  await hers.keyboard.press('Control+End')
  await write(hers, '!')
  // Runs the page's unload handlers, and follows the last key at once, so the `!` may still be
  // unsaved when the window closes.
  await hers.close({ runBeforeUnload: true })
  await expect.poll(() => vela.note).toMatch(/of each month.*!$/)
  expect(vela.note).toContain('says Omar')
})
