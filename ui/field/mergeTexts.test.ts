/*
 * Checks how two people's changes to one text are merged, and that long texts don't take too long.
 * The first table compares exact results, spaces and line breaks included; the second runs its own
 * checks inside a time limit.
 */
import { expect, test } from 'vitest'
import { mergeTexts, textDistance } from './mergeTexts.ts'

const NOTE = 'Agenda\n\n- Budget\n- Hiring\n\nNext call on Monday'

// Each row holds its name, the common base, my text, theirs and the expected merge. Who comes
// first depends on the case: words added at the same place of a line go mine first, as in `Call
// Minh at 9`, but where both replaced the same word, as 100 by 250 and 375, the word merge gives
// up and their whole line precedes mine.
test.each([
  ['only mine changed', NOTE, `${NOTE} at 9`, NOTE, `${NOTE} at 9`],
  ['only theirs changed', NOTE, NOTE, `${NOTE} at 9`, `${NOTE} at 9`],
  [
    'different lines, on both sides of a colleague’s',
    NOTE,
    'Agenda for May\n\n- Budget\n- Hiring\n\nNext call on Tuesday',
    'Agenda\n\n- Budget (Minh)\n- Hiring\n\nNext call on Monday',
    'Agenda for May\n\n- Budget (Minh)\n- Hiring\n\nNext call on Tuesday',
  ],
  [
    'one line at two places',
    'Call Minh today',
    'Please call Minh today',
    'Call Minh today at 9',
    'Please call Minh today at 9',
  ],
  [
    'one line, on both sides of a colleague’s',
    'Call Minh today',
    'Please call Minh today at 9',
    'Call Minh and Omar today',
    'Please call Minh and Omar today at 9',
  ],
  ['I go on with a title that they replace', 'Draft', 'Draft 2', 'Report', 'Report 2'],
  [
    'I rewrite a line that they go on with, below a new one of theirs',
    'One',
    'Mine',
    'New\n\nOne theirs',
    'New\n\nMine theirs',
  ],
  ['both go on writing the same line', 'Call', 'Call Minh', 'Call at 9', 'Call Minh at 9'],
  ['both begin an empty note', '', 'Mine', 'Theirs', 'Theirs\n\nMine'],
  ['both add to the end', 'One', 'One\n\nMine', 'One\n\nTheirs', 'One\n\nTheirs\n\nMine'],
  ['both add to a list', '- One', '- One\n- Mine', '- One\n- Theirs', '- One\n- Theirs\n- Mine'],
  ['both rewrite the same words', 'Offer: 100', 'Offer: 250', 'Offer: 375', 'Offer: 375\n\nOffer: 250'],
  ['both add the same', 'One', 'One\nTwo', 'One\nTwo', 'One\nTwo'],
  [
    'they removed a paragraph in which I go on',
    'One\n\nTwo\n\nThree',
    'One\n\nTwo!\n\nThree',
    'One\n\nThree',
    'One\n\nTwo!\n\nThree',
  ],
  [
    'they begin a paragraph above one in which both go on',
    'One\n\nTwo',
    'One\n\nTwo mine',
    'One\n\nNew\n\nTwo theirs',
    'One\n\nNew\n\nTwo mine theirs',
  ],
  [
    'I take back a paragraph beside a new one of theirs',
    'One\n\nMine\n\nTwo',
    'One\n\nTwo',
    'One\n\nTheirs\n\nMine\n\nTwo',
    'One\n\nTheirs\n\nTwo',
  ],
  [
    'I take back a word beside a new paragraph of theirs',
    'One\n\nMy own\n\nTwo',
    'One\n\nown\n\nTwo',
    'One\n\nTheirs\n\nMy own\n\nTwo',
    'One\n\nTheirs\n\nown\n\nTwo',
  ],
  ['I go on below a line in which they go on', 'One', 'One\n\nMine', 'One theirs', 'One theirs\n\nMine'],
  ['I take back what stood below an empty paragraph', 'One\n\n\n\nMine', 'One', 'One\n\nMine', 'One'],
  ['they removed what stays in mine', 'One\nTwo\nThree', 'One\nTwo\nThree\nFour', 'One\nThree', 'One\nThree\nFour'],
])('%s', (_, base, mine, theirs, merged) => {
  expect(mergeTexts(base, mine, theirs)).toBe(merged)
})

/**
 * All lines differ by their number, so each can match only itself.
 */
const LONG = Array.from({ length: 5000 }, (_, index) => `Line ${index} of a long note that two people write`)

test.each([
  [
    'a few lines',
    () => {
      // Replacing one line by one keeps the numbering, so the four changes stand at 10, 20, 4980
      // and 4990. With some near the end, skipping the equal tail spares hardly any of the
      // comparison.
      const mine = LONG.toSpliced(10, 1, 'Mine').toSpliced(4980, 1, 'Mine').join('\n')
      const theirs = LONG.toSpliced(20, 1, 'Theirs').toSpliced(4990, 1, 'Theirs').join('\n')
      const merged = mergeTexts(LONG.join('\n'), mine, theirs)
      // Untouched lines begin with `Line`, so what is left shows that the changes of both are
      // there, in the order of their places.
      expect(merged.split('\n').filter((line) => !line.startsWith('Line'))).toEqual([
        'Mine',
        'Theirs',
        'Mine',
        'Theirs',
      ])
    },
  ],
  [
    'every line',
    () => {
      // No line equals one of the base, so the whole note goes through the word merge as one
      // piece. One adds in front of each line and the other behind it, so neither rewrites a word
      // and both additions fit.
      const [mine, theirs] = [LONG.map((line) => `My ${line}`), LONG.map((line) => `${line} today`)]
      const merged = mergeTexts(LONG.join('\n'), mine.join('\n'), theirs.join('\n'))
      expect(merged).toBe(LONG.map((line) => `My ${line} today`).join('\n'))
    },
  ],
  ['the order of all', () => expect(textDistance(LONG.join('\n'), LONG.toReversed().join('\n'))).toBeGreaterThan(0)],
])('changes of %s of a long note hold nobody up', (_, compare) => {
  // The time covers building the changed texts and the checks, too. A single comparison gives up
  // after 500 ms and counts what it compared as rewritten; for the reversed note the distance is
  // above 0 either way.
  const start = performance.now()
  compare()
  expect(performance.now() - start).toBeLessThan(2000)
})
