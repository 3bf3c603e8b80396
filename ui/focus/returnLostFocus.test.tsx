import { useEffect } from 'react'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { returnLostFocus } from './returnLostFocus.ts'

function List({ state }: { state: 'idle' | 'busy' | 'loading' }) {
  useEffect(returnLostFocus, [])
  return (
    <main>
      <input aria-label="Search" />
      {state !== 'loading' && (
        <div>
          <button type="button">Other</button>
          <button type="button" disabled={state === 'busy'}>
            Save
          </button>
        </div>
      )}
    </main>
  )
}

const save = page.getByRole('button', { name: 'Save' })
const focusSave = () => (save.element() as HTMLElement).focus()

test.each(['busy', 'loading'] as const)('a control that is %s gets the focus back', async (state) => {
  const { rerender } = await render(<List state="idle" />)
  focusSave()
  await rerender(<List state={state} />)
  await expect.poll(() => document.activeElement).toBe(document.body)
  await rerender(<List state="idle" />)
  await expect.element(save).toHaveFocus()
})

test('who has gone elsewhere meanwhile is left alone', async () => {
  const { rerender } = await render(<List state="idle" />)
  focusSave()
  await rerender(<List state="busy" />)
  await expect.poll(() => document.activeElement).toBe(document.body)
  await userEvent.click(page.getByRole('textbox', { name: 'Search' }))
  await rerender(<List state="idle" />)
  await expect.element(save).toBeEnabled()
  await expect.element(page.getByRole('textbox', { name: 'Search' })).toHaveFocus()
})
