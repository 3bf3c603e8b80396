/*
 * Checks that one user's edits survive next to what others store meanwhile. `useSharedList` merges
 * queued ticks into a list that is read again before each save, and `useEdits` tracks the touched
 * fields of a form. Letters serve as ids, so a list reads as a string such as 'abxy'.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { Id } from '~/api/index.ts'
import { runHook } from '../../testHook.tsx'
import { createFakeService } from '../testing/fakeService.ts'
import { useEdits } from './useEdits.ts'
import { useSharedList } from './useSharedList.ts'

test('ticks follow each other into the list as it is by then, and one that fails goes back alone', async () => {
  const records = (ids: string) => [...ids].map((id) => ({ id }))
  const saved: string[] = []
  let stored = 'ab'
  // Holds the first save back, so that the second tick queues behind it.
  const { promise: answer, resolve } = Promise.withResolvers<void>()
  const save = async (ids: Id[]) => {
    await answer
    saved.push(ids.join(''))
    if (saved.length === 1) throw new Error('Refused')
    stored = ids.join('')
  }
  const { result, act } = await runHook(createFakeService({}), () =>
    useSharedList({
      stored: records(stored),
      read: async () => records(stored),
      save,
      failureTitle: "Couldn't update teams",
      minimum: 1,
    }),
  )
  await act(() => result.current.choose(['a', 'b', 'x']))
  await act(() => result.current.choose(['a', 'b', 'x', 'y']))
  expect(result.current.ids.join('')).toBe('abxy')
  // The first tick has already read 'ab'; the second reads 'abc' after the first has failed. There
  // x is in both its `from` and `to`, so it is no change of this tick and drops out, while y is
  // added: 'abcy'.
  stored = 'abc'
  resolve()
  await expect.element(page.getByText("Couldn't update teams").first()).toBeVisible()
  await expect.poll(() => result.current.ids.join('')).toBe('abcy')

  // The tick takes a away while b, c and y are gone from the stored list. The merge is empty,
  // below the minimum of 1, so 'a' is saved as it was read.
  stored = 'a'
  await act(() => result.current.choose(['b', 'c', 'y']))
  await expect.poll(() => saved).toEqual(['abx', 'abcy', 'a'])
})

test('a form that comes back unsaved shows what is stored by now where nobody has touched it', async () => {
  const left = { from: { name: 'Linh', bio: 'Engineer' }, edits: { bio: 'Engineer in Huế' } }
  const { result } = await runHook(createFakeService({}), () =>
    useEdits({ name: 'Linh Tran', bio: 'Lead' }, { left, keep: () => {} }),
  )
  expect(result.current).toMatchObject({
    values: { name: 'Linh Tran', bio: 'Engineer in Huế' },
    changes: { bio: 'Engineer in Huế' },
  })
})

test('a form sends what was changed in it, and keeps what is typed while it is being saved', async () => {
  const { result, act } = await runHook(createFakeService({}), () =>
    useEdits<{ name: string; bio: string | null }>({ name: 'Linh', bio: null }),
  )
  // Trimmed, the name is 'Linh' again and the blank bio becomes null, so nothing differs from the
  // start.
  await act(() => result.current.set({ name: ' Linh ', bio: ' ' }))
  expect(result.current).toMatchObject({ changes: {}, isChanged: false, isTouched: true })
  await act(() => result.current.set({ name: 'Linh Tran ' }))
  // This render's `reset` remembers the edits as they were sent. Called later, it drops the name,
  // unchanged since, and keeps 'Engineer', which differs from the ' ' it knew.
  const sent = result.current
  expect(sent.changes).toEqual({ name: 'Linh Tran' })
  await act(() => result.current.set({ bio: 'Engineer' }))
  await act(() => sent.reset())
  expect(result.current).toMatchObject({
    values: { name: 'Linh Tran', bio: 'Engineer' },
    changes: { bio: 'Engineer' },
  })
})
