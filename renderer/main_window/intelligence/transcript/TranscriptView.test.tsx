/*
 * Drives the transcript view in a real browser and checks it from outside: the text shown, focus
 * and scroll position, and the changes handed over on save. A test opens its own transcript from
 * strings such as 'linh: One' and goes on with the helpers it gets back, like `edit`, `change` and
 * `save`. Expectations that need a later draw or a scroll are polled, while the plain ones demand
 * the result at once.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { TranscriptChange } from '~/api/index.ts'
import { compose, endComposition } from '~/ui/kit/compose.ts'
import { captionsOf, lineElement, lineTexts, openTranscript, paragraphs, placeCaret } from './testTranscript.tsx'

const { keyboard } = userEvent
const undo = '{Control>}z{/Control}'
const redo = '{Control>}{Shift>}z{/Shift}{/Control}'
const button = (name: string) => page.getByRole('button', { name, exact: true })
const many = (count: number) => Array.from({ length: count }, (_, index) => `linh: This is line ${index + 1}.`)

test('typing, cutting and undoing never lose the caret', async () => {
  const { edit } = await openTranscript(['linh: One two', 'linh: three', 'marcus: four'])
  await edit()
  placeCaret(0, 3)
  await keyboard('. And. So. On. it went')
  expect(lineTexts()).toEqual(['One. And. So. On. it went two', 'three', 'four'])
  await keyboard('{Enter}x')
  expect(lineTexts()).toEqual(['One. And. So. On. it went', 'x two', 'three', 'four'])
  // Three undos take back the run of typing, the split and the `x`: a run of letters isn't undone
  // letter by letter.
  await keyboard(undo + undo + undo)
  expect(lineTexts()).toEqual(['One two', 'three', 'four'])
  // After the redos the caret stands behind the `x` again, so `y` makes 'xy two'. Backspace at the
  // start of the line joins it to the one before, and `z` lands at the seam: 'wentzxy two'.
  await keyboard(`${redo + redo + redo}y{Home}{Backspace}z`)
  expect(lineTexts()).toEqual(['One. And. So. On. it wentzxy two', 'three', 'four'])
})

test('a word of an input method stays whole, and its keys are its own', async () => {
  const { edit, change, captions } = await openTranscript(['linh: Chào', 'linh: three. Two. One.'])
  await edit()
  placeCaret(0, 4)
  await keyboard(' ')
  await compose('cô')
  // A caption arrives in front while the word is still being composed, so the line with the caret
  // moves from index 0 to 1. The composition must end in that line.
  await change({
    captions: [{ ...captions[0]!, id: 9, start: -5, end: 0, text: 'Earlier. Much. Earlier.' }, ...captions],
  })
  await endComposition('cô')
  await keyboard('. Th')
  await compose('ắ')
  await endComposition('ắ')
  await keyboard('m')
  await expect.poll(lineTexts).toEqual(['Earlier. Much. Earlier.', 'Chào cô. Thắm', 'three. Two. One.'])
})

test('paragraphs are grouped anew once the caret has left the line, and nothing moves under the pointer', async () => {
  const { edit } = await openTranscript(many(80))
  await edit()
  placeCaret(0, 4)
  await keyboard('. And. ')
  expect(paragraphs()[0]).toMatch(/line 4\.$/)
  const { top } = lineElement(5).getBoundingClientRect()
  await page.getByText('This is line 6.').click()
  await expect.poll(() => paragraphs()[0]).toMatch(/line 2\.$/)
  // A precision of 0 allows less than half a pixel of difference, so the clicked line has to stay
  // where it was although the paragraphs above it changed.
  expect(lineElement(5).getBoundingClientRect().top).toBeCloseTo(top, 0)
  await keyboard('{End}!')
  expect(lineTexts()[5]).toBe('This is line 6.!')
})

test('a cleared caption is struck through until it is restored or saved', async () => {
  const { edit, save, saved } = await openTranscript(['linh: One', 'linh: Two'])
  await edit()
  placeCaret(0, 0)
  await keyboard('{Control>}a{/Control}{Delete}')
  // While the caret is still in the emptied line, it is merely a line without text; the button
  // comes when Tab leaves it.
  expect(button('Restore caption').query()).toBeNull()
  await keyboard('{Tab}')
  await expect.element(button('Restore caption')).toHaveTextContent('One')
  await button('Restore caption').click()
  expect(lineTexts()).toEqual(['One', 'Two'])
  // Clearing and restoring cancel each other out, so there is nothing to save.
  await expect.element(button('Save')).toBeDisabled()
  await keyboard('{Escape}')
  // Undo takes back the restoring. The caption is cleared again, and the save sends a deletion
  // instead of an empty text.
  await button('Undo').click()
  await save()
  expect(saved).toEqual([[{ type: 'delete_caption', caption_id: 1 }]])
  await expect.element(button('Save')).not.toBeInTheDocument()
})

test('a refused save keeps the draft with its history', async () => {
  const onTranscriptUpdate = vi.fn<(changes: TranscriptChange[]) => Promise<void>>().mockRejectedValue(new Error('no'))
  const { edit, save } = await openTranscript(['linh: One'], { onTranscriptUpdate })
  await edit()
  placeCaret(0, 3)
  await keyboard('!')
  await save()
  // The rejected save gives the button back, and the step from before it can still be undone.
  await expect.element(button('Save')).toBeEnabled()
  expect(lineTexts()).toEqual(['One!'])
  await button('Undo').click()
  expect(lineTexts()).toEqual(['One'])
})

/** React makes them anew whenever it draws the element. */
const propsOf = (element: Element) => Object.entries(element).find(([key]) => key.startsWith('__reactProps$'))?.[1]

test('who may no longer edit reads what is stored, and can copy what they wrote', async () => {
  const { edit, change } = await openTranscript(['linh: Good morning'])
  await edit()
  placeCaret(0, 4)
  await userEvent.keyboard(' early')
  // Without `speakers` the view is no longer editable. The lines return to the stored text, and
  // the draft is shown apart from them until it is discarded.
  await change({ speakers: undefined })
  await expect.element(page.getByText('Good early morning')).toBeVisible()
  expect(lineTexts()).toEqual(['Good morning'])
  await page.getByRole('button', { name: 'Discard draft' }).click()
  await expect.element(page.getByText('Good early morning')).not.toBeInTheDocument()
})

test('a speaker is changed for a paragraph, or wherever they speak', async () => {
  const { edit, save, saved } = await openTranscript(['linh: One', 'marcus: Two', 'linh: Three'], {
    suggestedNames: ['Linh', 'Dana'],
  })
  await edit()
  const speakers = page.getByRole('button', { name: 'Change speaker' })
  await speakers.first().click()
  await expect.element(page.getByRole('option', { name: 'Dana' })).toBeVisible()
  await expect.element(page.getByRole('option', { name: 'linh' })).toBeVisible()
  // 'Dana' is on offer, but Enter takes what was typed: a new speaker named 'Dan'.
  await keyboard('Dan{Enter}')
  await page.getByRole('menuitem', { name: 'Apply to these captions only' }).click()
  await expect.element(speakers.first()).toHaveTextContent('Dan')
  const last = document.querySelector('ol > li:last-child')!
  const props = propsOf(last)
  placeCaret(1, 0)
  await keyboard(`x${undo}`)
  // The same props object means that React did not draw the last paragraph again for a letter
  // typed and undone in another.
  expect(propsOf(last)).toBe(props)
  await speakers.nth(1).click()
  await page.getByRole('option', { name: 'linh' }).click()
  await page.getByRole('menuitem', { name: 'Apply to all captions from ‘marcus’' }).click()
  await save()
  // A new name for one paragraph assigns its captions. An existing speaker chosen for all captions
  // of another becomes a merge of the two.
  expect(saved[0]).toMatchObject([
    { type: 'assign_captions', caption_ids: [1], speaker: { type: 'new', name: 'Dan' } },
    { type: 'merge_speakers', speaker_id: 'marcus', target_id: 'linh' },
  ])
})

test('an open list of speakers stays with its lines, whatever others make of the paragraphs', async () => {
  const { edit, change, captions, save, saved } = await openTranscript(['linh: One', 'marcus: Two', 'marcus: Three'])
  await edit()
  const speakers = page.getByRole('button', { name: 'Change speaker' })
  await speakers.nth(1).click()
  await keyboard('Da')
  const field = page.getByRole('combobox', { name: 'Change speaker' })
  const joined = captions.map((caption) => ({ ...caption, speaker_id: 'linh', speaker_name: 'linh' }))
  // With the list open, a caption comes in front and 'Two' passes to linh. The field must keep its
  // 'Da' and take the 'na' that follows.
  await change({ captions: [{ ...captions[0]!, id: 9, text: 'Zero' }, captions[0]!, joined[1]!, captions[2]!] })
  await keyboard('na')
  await expect.element(field).toHaveValue('Dana')
  await keyboard('{Escape}')
  await expect.poll(paragraphs).toEqual(['Zero One Two', 'Three'])
  await speakers.nth(1).click()
  // Now the last caption of marcus goes to linh too, while the list opened for marcus stands. The
  // choice still applies to marcus, and is saved as a rename.
  await change({ captions: joined })
  await keyboard('Dana{Enter}')
  await expect.element(page.getByRole('menuitem', { name: 'Apply to these captions only' })).toHaveFocus()
  await keyboard('{ArrowDown}{Enter}')
  await expect.poll(paragraphs).toEqual(['One Two Three'])
  await save()
  expect(saved).toEqual([[{ type: 'rename_speaker', speaker_id: 'marcus', name: 'Dana' }]])
})

test('a letter draws only what it changes', async () => {
  const { edit } = await openTranscript(many(20))
  await edit()
  placeCaret(5, 4)
  // The first letter may also change things around the text, such as the buttons for saving. They
  // are drawn before the count begins, so `y` is measured alone.
  await keyboard('x')
  const all = [...document.querySelectorAll('*')]
  const before = all.map(propsOf)
  await keyboard('y')
  const drawn = all.filter((element, index) => propsOf(element) !== before[index])
  const paragraph = lineElement(5).closest('li')
  expect(drawn.filter((element) => element.matches('li, button, input'))).toEqual([
    paragraph,
    ...paragraph!.querySelectorAll('button'),
  ])
})

test('thousands of lines are one stop of the Tab key, with the arrow keys inside', async () => {
  const { edit } = await openTranscript(many(400), { onSeek: () => {} })
  const focused = () => document.activeElement!
  const field = page.getByPlaceholder('Search transcript')
  const tabInto = async () => {
    await field.click()
    await keyboard('{Tab}')
  }
  await tabInto()
  expect(focused().textContent).toBe('0:00')
  // Paragraphs start 20 seconds apart here, so two steps down and one up lead from 0:00 by way of
  // 0:40 to 0:20.
  await keyboard('{ArrowDown}{ArrowDown}{ArrowUp}')
  expect(focused().textContent).toBe('0:20')
  await keyboard('{Tab}')
  expect(document.querySelector('ol')!.contains(focused())).toBe(false)
  // Coming back, Tab stops where the focus was last in the list, not at its first or last
  // paragraph.
  await keyboard('{Shift>}{Tab}{/Shift}')
  expect(focused().textContent).toBe('0:20')
  await keyboard('{Shift>}{Tab}{/Shift}')
  await expect.element(field).toHaveFocus()

  await edit()
  placeCaret(1, 4)
  await keyboard('x{Shift>}{Tab}{/Shift}')
  expect(focused().textContent).toBe('0:00')
  await keyboard('{Shift>}{Tab}{/Shift}')
  expect(focused().textContent).toContain('Change speaker')
  // Backwards from the text come the start time and the speaker button. Two Tabs return to the
  // text, with the caret still behind the `x`.
  await keyboard('{Tab}{Tab}y')
  expect(lineTexts()[1]).toBe('Thisxy is line 2.')
  await keyboard('{Shift>}{Tab}{Tab}{Tab}{/Shift}')
  await expect.element(button('Save')).toHaveFocus()
  // From outside, a single Tab goes to the text and its caret, although the speaker button was the
  // last thing passed on the way out.
  await keyboard('{Tab}z. And. So')
  expect(lineTexts()[1]).toBe('Thisxyz. And. So is line 2.')
  // The paragraphs are grouped anew once the caret is elsewhere.
  placeCaret(3, 4)
  await keyboard('. And. So. On{Tab}')
  await expect.poll(() => paragraphs()[2]).toMatch(/^This\. And/)
  await keyboard('{Shift>}{Tab}{/Shift}!')
  expect(lineTexts()[3]).toBe('This. And. So. On! is line 4.')
})

test('a search goes from hit to hit, and on from there with another text', async () => {
  await openTranscript(many(60))
  const field = page.getByPlaceholder('Search transcript')
  const counter = page.getByRole('status')
  const active = () => document.querySelector('[data-search-index="0"]')
  await field.fill('this IS line 1')
  await expect.element(counter).toHaveTextContent('1/11')
  await expect.poll(active).not.toBeNull()
  await button('Next match').click()
  await expect.element(counter).toHaveTextContent('2/11')
  for (let times = 0; times < 7; times++) await button('Next match').click()
  await expect.element(counter).toHaveTextContent('9/11')
  await field.fill('line 2')
  await expect.element(counter).toHaveTextContent('2/11')
  await field.fill('line 5')
  await expect.element(counter).toHaveTextContent('2/11')
  // The only hit lies behind the current place, so the search goes round to it.
  await field.fill('line 3.')
  await expect.element(counter).toHaveTextContent('1/1')
  await field.fill('nothing')
  await expect.element(counter).toHaveTextContent('0/0')
  await expect.element(button('Next match')).toBeDisabled()
})

test('who corrects one hit of a search after the other passes none by', async () => {
  // Indexes 0, 9, 18 and so on up to 54 get the word, which makes 7 hits.
  const { edit } = await openTranscript(many(60).map((line, index) => (index % 9 === 0 ? `${line} Clinic` : line)))
  await edit()
  await page.getByPlaceholder('Search transcript').fill('clinic')
  const counter = page.getByRole('status')
  for (const [place, left] of [6, 5, 4, 3].entries()) {
    await expect.element(counter).toHaveTextContent(`1/${left + 1}`)
    await expect.poll(() => isInView(place * 9)).toBe(true)
    placeCaret(place * 9, 0)
    await keyboard('{End}{Backspace}')
    await expect.element(counter).toHaveTextContent(`1/${left}`)
    // The corrected hit is gone, and the one after it has become number 1. The step must go to
    // that one and not to number 2, or a hit would be passed over: the next round expects 1/6 at
    // index 9.
    await button('Next match').click()
  }
})

const viewport = () => document.querySelector<HTMLElement>('ol')!.parentElement!.parentElement!
/**
 * One pixel of tolerance on either side allows for fractions in the layout.
 */
const isInView = (index: number) => {
  const [line, frame] = [lineElement(index).getBoundingClientRect(), viewport().getBoundingClientRect()]
  return line.top >= frame.top - 1 && line.bottom <= frame.bottom + 1
}

test('the list follows the player until the user scrolls, and again when asked', async () => {
  const { change } = await openTranscript(many(400), { currentTime: 0 })
  await change({ currentTime: 1502 })
  const restsAt = async (index: number) => {
    const { scrollTop } = viewport()
    await new Promise((passed) => setTimeout(passed, 200))
    return viewport().scrollTop === scrollTop && isInView(index)
  }
  // On its way the line may already be in view, and be pushed out again by others that are measured late.
  await expect.poll(() => restsAt(300)).toBe(true)
  viewport().dispatchEvent(new WheelEvent('wheel', { bubbles: true, deltaY: -50 }))
  await change({ currentTime: 12 })
  await expect.element(button('Sync with audio')).toBeVisible()
  expect(isInView(300)).toBe(true)
  ;(button('Sync with audio').element() as HTMLElement).focus()
  // Pressed by keyboard, because the button disappears afterwards: the focus must have gone on to
  // the paragraph that is shown, not be lost with it.
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => isInView(2)).toBe(true)
  await expect.element(button('Sync with audio')).not.toBeInTheDocument()
  expect(lineElement(2).closest('li')!.contains(document.activeElement)).toBe(true)
})

test('a live transcript stays at its newest line, but not while somebody edits', async () => {
  const { change, edit } = await openTranscript(many(60), { live: true })
  await expect.poll(() => isInView(59)).toBe(true)
  await edit()
  placeCaret(58, 3)
  const { scrollTop } = viewport()
  // Forty lines are added below. The list would run to the newest one if nobody were editing, but
  // it must not move by a pixel.
  await change({ live: true, captions: captionsOf(many(100)) })
  await keyboard('x')
  expect(viewport().scrollTop).toBe(scrollTop)
  // Leaving the edit mode is enough for following to go on, now to the line that came in
  // meanwhile.
  await button('Cancel').click()
  await expect.poll(() => isInView(99)).toBe(true)
})
