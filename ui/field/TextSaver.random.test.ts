/*
 * Lets two simulated writers edit one stored text over an unreliable line and checks that both end
 * up with the same words. Each request of a `TextSaver` is queued with its writer and goes nowhere
 * until the loop draws a fate for it. Meanwhile the loop keeps account of the words that ought to
 * survive. A calm phase without failures lets both writers catch up before the texts are compared.
 */
import { expect, test } from 'vitest'
import { createRandom, type Random } from '../../renderer/main_window/core/testing/random.ts'
import { TextSaver, type TextStore } from './TextSaver.ts'

const START = 'Alpha one\n\nBeta two three\n\n* item a\n* item b\n\nOmega'
/**
 * A test word is the writer's letter, the step and an x, such as `a3x`. The x closes it: `a1`
 * would also be found inside `a12`, while `a1x` is not in `a12x`.
 */
const wordsIn = (text: string): string[] => text.match(/\b[ab]\d+x\b/g) ?? []

/**
 * `answer` and `loseAnswer` both reach the service, but the second fails for the caller. `cut` and
 * `refuse` fail before anything is served, and only `refuse` is final for `mayPass`.
 */
type Fate = 'answer' | 'loseAnswer' | 'cut' | 'refuse'
interface Request {
  kind: 'read' | 'readQuietly' | 'write'
  meet: (fate: Fate) => void
}

/** Until all has happened that waits for nothing outside. */
async function settle(): Promise<void> {
  // Counts promise turns and waits for no timers, so a chain of more than 30 turns would not be
  // finished.
  for (let turn = 0; turn < 30; turn++) await Promise.resolve()
}

/** A field for a text that others write, too, on a line whose every request waits for its fate. */
class Writer {
  readonly name: string
  readonly requests: Request[] = []
  text = START
  private readonly service: { text: string }
  private readonly saver = new TextSaver(START)
  private wakeUp = () => {}

  constructor(name: string, service: { text: string }) {
    this.name = name
    this.service = service
  }

  private ask<Answer>(kind: Request['kind'], serve: () => Answer): Promise<Answer> {
    return new Promise((resolve, reject) => {
      const meet = (fate: Fate) => {
        // Served when the fate falls, not when the request is made: a read returns what is stored
        // by then.
        const answer = fate === 'answer' || fate === 'loseAnswer' ? serve() : undefined
        if (fate === 'answer') resolve(answer as Answer)
        else reject(new Error(fate))
      }
      this.requests.push({ kind, meet })
    })
  }

  private readonly store: TextStore = {
    read: (quietly) => this.ask(quietly ? 'readQuietly' : 'read', () => this.service.text),
    write: (text) => this.ask('write', () => void (this.service.text = text)),
    mayPass: (error) => (error as Error).message !== 'refuse',
    author: { isHere: () => true, pause: () => new Promise<void>((resolve) => (this.wakeUp = resolve)), keep() {} },
  }

  async save(): Promise<void> {
    const isSaved = await this.saver.save(this.text, this.store)
    // A function, because `text` may change while `isBack` waits.
    const isUnsaved = () => this.saver.isUnsaved(this.text)
    if (!isSaved && (await this.saver.isBack(this.store, isUnsaved))) void this.save()
  }

  /** Shows what is stored, if nothing of its own is to be saved. */
  refresh(): void {
    if (this.saver.isUnsaved(this.text)) return
    this.text = this.service.text
    this.saver.rebase(this.text)
  }

  async meet(fate: Fate): Promise<void> {
    // Waking comes first, but what it sets off runs only in `settle`, so the fate meets a request
    // that was already queued.
    this.wakeUp()
    this.requests.shift()?.meet(fate)
    await settle()
  }

  /** Goes on in a line, begins one, or takes a word back. */
  edit({ below, pick }: Random, word: string): string {
    const lines = this.text.split('\n')
    const place = pick([...lines.keys()].filter((line) => lines[line]))
    const own = wordsIn(this.text).filter((known) => known.startsWith(this.name))
    const action = below(6)
    if (action === 0 && own.length > 0) {
      const taken = pick(own)
      // A word that is a paragraph by itself goes with the blank line before it. Any other takes
      // one space along: `Omega a3x` becomes `Omega`.
      this.text = this.text.replace(new RegExp(`\\n\\n${taken}(?=\\n|$)| ?${taken}`), '')
      return `takes back ${taken}`
    }
    // After `* item a` the word needs a blank line on both sides, as `* item b` follows directly.
    // After `Alpha one` the blank line that is there already serves as the second.
    if (action === 1) lines.splice(place + 1, 0, '', word, ...(lines[place + 1] ? [''] : []))
    else lines[place] += ` ${word}`
    this.text = lines.join('\n')
    return `writes ${word}`
  }
}

async function writeTogether(seed: number, steps: number) {
  const random = createRandom(seed)
  const { below, pick } = random
  const service = { text: START }
  const writers = [new Writer('a', service), new Writer('b', service)]
  const meet = async (writer: Writer, fate: Fate) => {
    // A text has no versions: whoever has read it writes before the next one reads.
    const isTaken = writers.some((other) => other !== writer && other.requests[0]?.kind === 'write')
    // Only a plain read is held back; quiet reads and writes go through.
    if (!isTaken || writer.requests[0]?.kind !== 'read') await writer.meet(fate)
  }
  const expected = new Set<string>()
  const log: string[] = []
  for (let step = 0; step < steps; step++) {
    const writer = pick(writers)
    const before = wordsIn(writer.text)
    log.push(`${step} ${writer.name} ${writer.edit(random, `${writer.name}${step}x`)}`)
    const after = wordsIn(writer.text)
    // Compared around the writer's own edit alone, so words that come or go through `refresh`
    // don't change what is expected.
    for (const word of before) if (!after.includes(word)) expected.delete(word)
    for (const word of after) if (!before.includes(word)) expected.add(word)
    if (below(3) === 0) void pick(writers).save()
    if (below(4) === 0) pick(writers).refresh()
    for (let count = below(4); count > 0; count--) {
      await meet(pick(writers), pick(['answer', 'answer', 'answer', 'loseAnswer', 'cut', 'refuse']))
    }
  }
  // From here on every request is answered. Several rounds are needed, since one writer's save can
  // leave the other with something to fetch.
  for (let round = 0; round < 4; round++) {
    for (const writer of writers) {
      void writer.save()
      for (let count = 0; count < 20; count++) await meet(pick(writers), 'answer')
    }
    for (const writer of writers) writer.refresh()
  }
  return {
    texts: [service.text, ...writers.map(({ text }) => text)],
    expected,
    message: `seed ${seed}\n${log.join('\n')}`,
  }
}

/** Others find rarer faults: `SEEDS=10000 npx vitest run --project node TextSaver.random`. */
const seeds = Number(process.env.SEEDS ?? 500)

test('two people who write one text on a bad line find every word in it once, and none that was taken back', async () => {
  for (let seed = 1; seed <= seeds; seed++) {
    const { texts, expected, message } = await writeTogether(seed, 30)
    const [stored] = texts
    expect(texts, message).toEqual([stored, stored, stored])
    // A line stays in which the other goes on while it is taken away.
    const shared = stored!.split('\n').filter((line) => /\ba\d+x\b/.test(line) && /\bb\d+x\b/.test(line))
    // A word that was taken back is overlooked if its line holds words of both writers. Lists are
    // compared and not sets, so an expected word that is stored twice fails.
    const found = wordsIn(stored!).filter((word) => expected.has(word) || !shared.some((line) => line.includes(word)))
    expect(found.toSorted(), message).toEqual([...expected].toSorted())
  }
}, 600_000)
