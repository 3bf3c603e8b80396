import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { compose, endComposition } from '~/ui/kit/compose.ts'
import { lineElement, lineTexts, openTranscript, paragraphs, placeCaret } from './testTranscript.tsx'

const { keyboard } = userEvent
const undo = '{Control>}z{/Control}'
const redo = '{Control>}{Shift>}z{/Shift}{/Control}'

test('typing, splitting and undoing never lose the caret', async () => {
  const { edit, save, saved } = await openTranscript(['linh: One two', 'linh: three', 'marcus: four'])
  await edit()
  placeCaret(0, 3)
  await keyboard('. And. So. On. it went')
  expect(lineTexts()).toEqual(['One. And. So. On. it went two', 'three', 'four'])
  await keyboard('{Enter}x')
  expect(lineTexts()).toEqual(['One. And. So. On. it went', 'x two', 'three', 'four'])
  await keyboard(undo + undo)
  expect(lineTexts()).toEqual(['One. And. So. On. it went two', 'three', 'four'])
  await keyboard(undo)
  expect(lineTexts()).toEqual(['One two', 'three', 'four'])
  await keyboard(redo + redo + redo + 'y')
  expect(lineTexts()).toEqual(['One. And. So. On. it went', 'xy two', 'three', 'four'])
  await save()
})

test('vietnamese', async () => {
  const { edit } = await openTranscript(['linh: Chào', 'linh: three', 'marcus: four'])
  await edit()
  placeCaret(0, 4)
  await keyboard(' ')
  await compose('ắ')
  await endComposition('ắ')
  await keyboard('. bc')
  expect(lineTexts()).toEqual(['Chào ắ. bc', 'three', 'four'])
})
