/*
 * Checks how `TextSaver` merges the text of a field with what is stored, and what it reports, when
 * answers get lost, writes are refused or a colleague writes in between. The tests use the
 * in-memory service of `createStore` and change its text and flags between calls, in the place of
 * a bad line or another person. A saver carries what it knows of the stored text from one call to
 * the next, so the order of the steps matters as much as the texts.
 */
import { expect, test } from 'vitest'
import { TextSaver, type TextStore } from './TextSaver.ts'

/** What a service holds, and whether its next answers get lost. */
function createStore(text: string) {
  // `writes` lists what has arrived, in order. `isDown` stops writes only: a read still answers.
  const service = { text, losesAnswer: false, isDown: false, refuses: false, writes: [] as string[] }
  const store: TextStore = {
    async read() {
      // A line that loses an answer is gone for a while.
      if (service.losesAnswer && service.writes.length > 0) throw new Error('cut off')
      return service.text
    },
    async write(next) {
      // Refusal is looked at first, so a service with both flags set answers 'refused'. The last
      // test relies on that, as it leaves `isDown` on.
      if (service.refuses) throw new Error('refused')
      if (service.isDown) throw new Error('cut off')
      service.writes.push(next)
      service.text = next
      // Thrown after the text is stored: the write has arrived, only its answer is missing.
      if (service.losesAnswer) throw new Error('cut off')
    },
    // Only 'cut off' counts as a fault that may pass; 'refused' is final. `pause` returns at once,
    // so that no real time goes by.
    mayPass: (error) => (error as Error).message === 'cut off',
    author: { isHere: () => true, pause: async () => {}, keep: () => {} },
  }
  return { service, store }
}

// Each row gives the text at the service once the line is back, and the one expected after the
// next save. In the first, `Stored one` has arrived, so only ` two` may be added. In the last, the
// stored text is longer than the one sent although that never arrived, so length proves nothing.
test.each([
  ['arrived', 'Stored one', 'Stored one two'],
  ['arrived, and a colleague went on', 'Stored one, says Omar', 'Stored one two, says Omar'],
  ['never arrived', 'Stored', 'Stored one two'],
  [
    'never arrived, and a colleague wrote more than that',
    'Omar: call the clinic. Stored',
    'Omar: call the clinic. Stored one two',
  ],
])('after a lost answer nothing is doubled or lost when the text %s', async (name, stored, merged) => {
  const { service, store } = createStore('Stored')
  const saver = new TextSaver('Stored')
  // The name picks the fault: `isDown` throws before the text is stored, `losesAnswer` after it.
  if (name.startsWith('never')) service.isDown = true
  else service.losesAnswer = true
  expect(await saver.save('Stored one', store)).toBe(false)
  expect(saver.isUnsaved('Stored one')).toBe(true)
  Object.assign(service, { text: stored, isDown: false, losesAnswer: false })
  expect(await saver.save('Stored one two', store)).toBe(true)
  expect(service.text).toBe(merged)
  expect(saver.isUnsaved('Stored one two')).toBe(false)
})

test('a text whose answer was lost is saved when it turns out to be stored', async () => {
  const { service, store } = createStore('Stored')
  const saver = new TextSaver('Stored')
  // Taken out first, or the new `write` would call itself.
  const write = store.write
  store.write = async (text) => {
    await write(text)
    throw new Error('cut off')
  }
  // Reads still work here, unlike with `losesAnswer`, so the saver can find its text at the
  // service, report success and do without a second write.
  expect(await saver.save('Stored one', store)).toBe(true)
  expect(service.writes).toEqual(['Stored one'])
})

test('a moment after a save is answered, what a colleague deletes stays deleted', async () => {
  const { service, store } = createStore('Stored')
  const saver = new TextSaver('Stored')
  service.losesAnswer = true
  await saver.save('Stored one', store)
  service.losesAnswer = false
  await saver.save('Stored one two', store)
  expect(await saver.hasBeenLost(store)).toBe(false)
  service.text = 'Stored'
  await saver.save('Stored one two three', store)
  // `Stored one two` was saved before, so only ` three` is new. What the colleague has taken out
  // in between is not put back.
  expect(service.text).toBe('Stored three')
})

test('of two saves at the same moment neither undoes the other for long', async () => {
  const { service, store } = createStore('Stored')
  const texts = ['Stored\n\nHers', 'Stored\n\nHis']
  const savers = texts.map(() => new TextSaver('Stored'))
  const saveAll = () => Promise.all(savers.map((saver, index) => saver.save(texts[index]!, store)))
  await saveAll()
  // The second write has gone over the first, so `Hers` is missing for now.
  expect(service.text).toBe('Stored\n\nHis')
  // Each field is given what it has sent.
  for (const [index, saver] of savers.entries()) saver.rebase(texts[index]!)
  // Only the first saver misses its line. The next round puts it behind `His`, and the second
  // saver has nothing to add.
  expect(await Promise.all(savers.map((saver) => saver.hasBeenLost(store)))).toEqual([true, false])
  await saveAll()
  expect(service.text).toBe('Stored\n\nHis\n\nHers')
  expect(await savers[0]!.hasBeenLost(store)).toBe(false)
})

// Each row is an event after which a missing line no longer counts as lost to a save at the same
// moment. From then on its absence is a deletion to be respected.
test.each<[string, (saver: TextSaver, store: TextStore) => unknown]>([
  ['the field has shown it', (saver) => saver.rebase('Stored')],
  [
    'the last save couldn’t be looked for',
    (saver, store) => saver.hasBeenLost({ ...store, read: () => Promise.reject(new Error('cut off')) }),
  ],
])('what a colleague deletes later stays deleted once %s', async (_, happen) => {
  const { service, store } = createStore('Stored')
  const saver = new TextSaver('Stored')
  await saver.save('Stored\n\nAn old line', store)
  // Begun before the colleague deletes and awaited after it. The failing read of the second row
  // sits in a copy of the store, so the save at the end can still read.
  const happens = happen(saver, store)
  service.text = 'Stored'
  await happens
  saver.rebase('Stored')
  await saver.save('Stored\n\nA new line', store)
  expect(service.text).toBe('Stored\n\nA new line')
})

test('what the user comes back to and takes out at once stays deleted', async () => {
  const { service, store } = createStore('Stored')
  let hasLooked = false
  // Plays the user who comes back during the first wait: a new saver starts from the stored text
  // with the slip in it and takes it out. `hasLooked` keeps later pauses from doing so again.
  const pause = async () => {
    if (!hasLooked) await new TextSaver(service.text).save('Stored', store)
    hasLooked = true
  }
  await new TextSaver('Stored').saveLast('Stored\n\nA slip', { ...store, author: { ...store.author, pause } })
  // A third entry would mean that the field that was left had put its slip back.
  expect(service.writes).toEqual(['Stored\n\nA slip', 'Stored'])
})

test('a colleague may correct what has just been saved', async () => {
  const { service, store } = createStore('Stored')
  const saver = new TextSaver('Stored')
  await saver.save('Stored\n\n\n\nWe meet on Tusday at noon', store)
  // Differs from the save before in blank lines only, which must not be reported as a loss.
  await saver.save('Stored\n\nWe meet on Tusday at noon', store)
  expect(await saver.hasBeenLost(store)).toBe(false)
  await saver.save('Stored\n\nWe meet on Tusday at noon, all of us', store)
  // Both `Tusday` and `us` are changed within the line. A line that was corrected is still there,
  // so nothing has been lost.
  service.text = 'Stored\n\nWe meet on Tuesday at noon, all of you'
  expect(await saver.hasBeenLost(store)).toBe(false)
})

test('a text that is left unchanged is saved already, and the next one still is saved', async () => {
  const { service, store } = createStore('Plan')
  const saver = new TextSaver('Plan')
  expect(await saver.save('Plan', store)).toBe(true)
  expect(await saver.save('Roadmap', store)).toBe(true)
  // The unchanged `Plan` was reported as saved without being written.
  expect(service.writes).toEqual(['Roadmap'])
  expect(saver.isUnsaved('Roadmap')).toBe(false)
})

test('a refused text never counts as saved, however often its field is left meanwhile', async () => {
  const { service, store } = createStore('Plan')
  const saver = new TextSaver('Plan')
  const first = saver.save('Roadmap', store)
  // Set while the first save is still under way, so that its write is refused as well.
  service.refuses = true
  expect(await Promise.all([first, saver.save('Goals', store), saver.save('Goals', store)])).not.toContain(true)
  expect(saver.isUnsaved('Goals')).toBe(true)
})

test('what was stored when typing began is kept when the page goes', async () => {
  const { service, store } = createStore('Stored')
  const saver = new TextSaver('Stored')
  service.text = 'Stored\n\nBy Omar'
  // `saveNow` can't wait for a read, so it merges with what was fetched here. The write is checked
  // right after the call without an `await`: it has to be made in the same turn.
  await saver.lookUp(store)
  saver.saveNow('Stored!', store)
  expect(service.writes).toEqual(['Stored!\n\nBy Omar'])
})

test('of two titles for one thing the later counts, and its author hears of the other', async () => {
  const { service, store } = createStore('Call Minh')
  const saver = new TextSaver('Call Minh')
  const replaced: string[] = []
  Object.assign(store, {
    isLine: true,
    author: { ...store.author, tellReplaced: (text: string) => replaced.push(text) },
  })
  // `Please` and `today` touch different places, so both stay and nobody is told.
  service.text = 'Call Minh today'
  await saver.save('Please call Minh', store)
  expect(service.text).toBe('Please call Minh today')
  // `Write to` and `Visit` stand in the same place, so they can't both stay. The text being saved
  // wins, and the whole title it replaces goes to `tellReplaced`.
  service.text = 'Write to Minh'
  await saver.save('Visit Minh', store)
  expect(service.text).toBe('Visit Minh')
  expect(replaced).toEqual(['Write to Minh'])
})

test('a list in another form isn’t doubled when something is added to it', async () => {
  const { service, store } = createStore('- One\n- Two')
  // The second argument brings the stored list into the form the field gives back. Without it `-
  // Two` and `* Two` would look like different lines, though nobody has changed them.
  const saver = new TextSaver('- One\n- Two', (text) => text.replaceAll(/^-/gm, '*'))
  service.text = '- One\n- Two\n- By Omar'
  await saver.save('* One!\n* Two', store)
  expect(service.text).toBe('* One!\n* Two\n* By Omar')
})

test('a text of a field that has gone is given up as soon as what it belonged to has gone for good', async () => {
  const { service, store } = createStore('Stored')
  const saver = new TextSaver('Stored')
  const pauses: number[] = []
  const kept: string[] = []
  // The first pause makes every later read fail with a refusal, so the saver gives up after a
  // single wait and hands the text to `keep`.
  store.author = {
    isHere: () => true,
    async pause(delay) {
      pauses.push(delay)
      store.read = () => Promise.reject(new Error('refused'))
    },
    keep: (text) => void kept.push(text),
  }
  service.isDown = true
  expect(await saver.saveLast('Mine', store)).toBe(false)
  expect(pauses).toEqual([2000])
  expect(kept).toEqual(['Mine'])
})

test('a field that stays saves its text once the service answers again, unless that was done or undone meanwhile', async () => {
  const { service, store } = createStore('Stored')
  const saver = new TextSaver('Stored')
  // Kept aside because the new `read` calls it. While the service is down, that one fails up to
  // the fifth call, counted over the save and the waits together.
  const { read } = store
  let reads = 0
  store.read = async () => {
    reads += 1
    if (service.isDown && reads < 5) throw new Error('cut off')
    return read!()
  }
  service.isDown = true
  expect(await saver.save('Mine', store)).toBe(false)
  const answers = [saver.isBack(store, () => true), saver.isBack(store, () => true)]
  // Only one of two waits at the same time may get true: a caller saves again on it, and two would
  // do so twice.
  expect(await Promise.all(answers)).toEqual([true, false])
  expect(reads).toBe(5)
  expect(await saver.isBack(store, () => false)).toBe(false)
  // Reads succeed by now, yet a refused text is not to be tried again.
  service.refuses = true
  await saver.save('Mine', store)
  expect(await saver.isBack(store, () => true)).toBe(false)
})
