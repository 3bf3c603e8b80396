/*
 * Types into the middle of a controlled field whose `clean` keeps only capital letters, to check
 * the caret along with the text.
 */
import { useState } from 'react'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { IdentifierInput } from './IdentifierInput.tsx'

function Code() {
  const [code, setCode] = useState('EG')
  return (
    <IdentifierInput
      aria-label="Code"
      value={code}
      onValueChange={setCode}
      clean={(typed) => typed.toUpperCase().replace(/[^A-Z]/g, '')}
    />
  )
}

test('what is typed in the middle of a code is cleaned up there', async () => {
  await render(<Code />)
  const code = page.getByRole('textbox', { name: 'Code' })
  await code.click()
  // The caret starts between E and G. `7` and `-` vanish, `n` gives ENG and `d` gives ENDG; a
  // caret thrown to the end would give EGND.
  await userEvent.keyboard('{Home}{ArrowRight}7n-d')
  await expect.element(code).toHaveValue('ENDG')
})
