/*
 * Checks that chips are added, removed and cleared through the search field, and that Enter waits
 * for results that match the text. A small wrapper plays the service: it can hold back its answer,
 * and so separate the typed text from the text the options belong to.
 */
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { SearchChips } from './SearchChips.tsx'

const ADDRESSES = ['an@senna.vn', 'anh@senna.vn', 'binh@senna.vn']

function Participants({ answered, onChange }: { answered?: string; onChange: (values: string[]) => void }) {
  const [text, setText] = useState('')
  const [value, setValue] = useState<string[]>([])
  // With answered set to "" and "b" typed, the options still belong to "", so settled is false.
  // Without answered the two are equal at once.
  const query = answered ?? text
  return (
    <SearchChips
      label="Participants"
      value={value}
      onValueChange={(next) => {
        setValue(next)
        onChange(next)
      }}
      options={ADDRESSES.filter((address) => address.startsWith(query))}
      search={{ text, onTextChange: setText, placeholder: 'Any participant', settled: query === text }}
      renderOption={(address) => address}
      removeLabel={(address) => `Remove ${address}`}
      clearLabel="Clear participant filter"
    />
  )
}

test('addresses are added by typing, as soon as the list belongs to the text', async () => {
  const onChange = vi.fn<(values: string[]) => void>()
  const screen = await render(<Participants answered="" onChange={onChange} />)
  const input = page.getByRole('combobox', { name: 'Participants' })
  await input.click()
  await userEvent.keyboard('b{Enter}')
  expect(onChange).not.toHaveBeenCalled()
  // The answer arrives: the earlier Enter now chooses the first match for "b", without another key
  // press.
  await screen.rerender(<Participants onChange={onChange} />)
  await expect.poll(() => onChange.mock.calls).toEqual([[['binh@senna.vn']]])
  await expect.element(input).toHaveValue('')
  // Two addresses start with "a", and Enter takes the first. Neither Escape may remove a chip.
  await userEvent.keyboard('a{Enter}{Escape}{Escape}')
  expect(onChange.mock.calls).toEqual([[['binh@senna.vn']], [['binh@senna.vn', 'an@senna.vn']]])
  await page.getByRole('button', { name: 'Remove binh@senna.vn' }).click()
  await page.getByRole('button', { name: 'Clear participant filter' }).click()
  expect(onChange.mock.calls.slice(2)).toEqual([[['an@senna.vn']], [[]]])
})
