/*
 * Checks what assistive technology gets from the error and loading views: roles, names and heading
 * level, besides the visible reason.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { ErrorTextContext } from '../errorText.ts'
import { PageErrorState } from './ErrorState.tsx'
import { LoadingState } from './LoadingState.tsx'

test('a page that fails says what and why', async () => {
  // The context value turns the raw error into a sentence, so "rain" has to come out as "Because
  // of rain."
  await render(
    <ErrorTextContext value={(error) => `Because of ${String(error)}.`}>
      <PageErrorState title="Couldn't load company" error="rain" />
    </ErrorTextContext>,
  )
  const alert = page.getByRole('alert')
  // Level 2, as no `WholePageContext` around it makes the title an `h1`.
  await expect.element(alert.getByRole('heading', { level: 2 })).toHaveTextContent("Couldn't load company")
  await expect.element(alert.getByText('Because of rain.')).toBeVisible()
})

// Without a label the spinner is found as an image named "Loading"; with one it is hidden, and the
// paragraph holds the text but has no name of its own.
test.each([
  { label: undefined, named: { role: 'img', name: 'Loading' } },
  { label: 'Loading company', named: { role: 'paragraph', name: '' } },
])('loading is one status (label: $label)', async ({ label, named }) => {
  await render(<LoadingState label={label} />)
  const status = page.getByRole('status')
  // A spinner left with its default role would be a second status within the first.
  expect(status.elements()).toHaveLength(1)
  await expect.element(status.getByRole(named.role)).toHaveAccessibleName(named.name)
})
