/*
 * Mounts the combobox parts in a real browser, drives them with clicks, keys and composed text,
 * and checks what the page then shows. One test picks a single value, one counts the options of
 * grouped items, and one adds and removes values shown as chips. The first takes its popup from a
 * constant; the last uses a small component that holds both the chosen terms and the typed text,
 * so every change leaves the control through a callback and comes back as props.
 */
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { compose, endComposition } from '../kit/compose.ts'
import { Combobox, ComboboxCollection, ComboboxGroup, ComboboxValue } from './Combobox.tsx'
import {
  ComboboxChip,
  ComboboxChipInput,
  ComboboxChipList,
  ComboboxChipRemove,
  ComboboxChips,
} from './ComboboxChips.tsx'
import { ComboboxContent, ComboboxEmpty, ComboboxItem, ComboboxList } from './ComboboxContent.tsx'
import { ComboboxInput } from './ComboboxInput.tsx'

/**
 * "da" is found in "Dana" alone, while "an" is found in both "An" and "Dana". That is why the
 * option "An" has to be looked up with an exact name below.
 */
const PEOPLE = ['An', 'Bình', 'Chi', 'Dana']

const results = (
  <ComboboxContent>
    <ComboboxEmpty>No people found</ComboboxEmpty>
    <ComboboxList>
      {(name: string) => (
        <ComboboxItem key={name} value={name}>
          {name}
        </ComboboxItem>
      )}
    </ComboboxList>
  </ComboboxContent>
)

test('one value is found by typing, chosen by keyboard, and kept when Escape is pressed on the closed field', async () => {
  const onValueChange = vi.fn()
  await render(
    <Combobox items={PEOPLE} defaultValue="An" onValueChange={onValueChange}>
      <div style={{ width: 240 }}>
        <ComboboxInput aria-label="Speaker" />
      </div>
      {results}
    </Combobox>,
  )
  const field = page.getByRole('combobox', { name: 'Speaker' })
  await field.click()
  await expect.element(page.getByRole('option', { name: 'An', exact: true })).toHaveAttribute('aria-selected', 'true')
  const popup = page.getByRole('listbox').element().parentElement!
  // The popup takes the width of the field by default, so it must measure the 240 px of the
  // wrapper and not the 180 px that is its least width otherwise.
  expect(popup.offsetWidth).toBe(240)

  await userEvent.fill(field, 'da')
  // Nothing is highlighted by typing here, as autoHighlight isn't set: the arrow key has to reach
  // "Dana" before Enter can choose it.
  await userEvent.keyboard('{ArrowDown}{Enter}')
  await expect.element(field).toHaveValue('Dana')
  // Enter has closed the list, so this Escape meets a closed field. Without the guard in the text
  // input, Base UI would take the key as a wish to clear the value.
  await userEvent.keyboard('{Escape}')
  await expect.element(field).toHaveValue('Dana')
  // Each call also carries the event's details, so only the first argument is compared. Neither
  // the default value nor the typed text may have been reported.
  expect(onValueChange.mock.calls.map(([value]) => value)).toEqual(['Dana'])

  await userEvent.fill(field, 'zzz')
  await expect.element(page.getByText('No people found')).toBeVisible()
})

test('groups show all of their items', async () => {
  // The root counts the items inside the groups, 4 + 2 = 6, to find how many rows to draw.
  // Counting the two groups instead would cut the list short.
  const groups = [{ items: PEOPLE }, { items: ['Design', 'Sales'] }]
  await render(
    <Combobox items={groups}>
      <ComboboxInput aria-label="Invite" />
      <ComboboxContent>
        <ComboboxList>
          {({ items }: (typeof groups)[number]) => (
            <ComboboxGroup key={items[0]} items={items}>
              <ComboboxCollection>{(name: string) => <ComboboxItem key={name} value={name} />}</ComboboxCollection>
            </ComboboxGroup>
          )}
        </ComboboxList>
      </ComboboxContent>
    </Combobox>,
  )
  await page.getByRole('combobox', { name: 'Invite' }).click()
  await expect.poll(() => page.getByRole('option').elements().length).toBe(6)
})

/** Its only item is the typed text. */
function Terms() {
  const [terms, setTerms] = useState(['roadmap', 'budget'])
  const [text, setText] = useState('')
  return (
    <Combobox
      multiple
      autoHighlight
      filter={null}
      items={text ? [text] : []}
      value={terms}
      onValueChange={(next) => {
        // Both states change together: once the text is empty, items is empty too and the offer to
        // add the term disappears.
        setTerms(next)
        setText('')
      }}
      inputValue={text}
      onInputValueChange={setText}
    >
      <ComboboxChips onClear={terms.length > 0 ? () => setTerms([]) : undefined}>
        <ComboboxChipList>
          <ComboboxValue>
            {(values: string[]) => (
              <>
                {values.map((value) => (
                  <ComboboxChip key={value}>
                    {value}
                    <ComboboxChipRemove aria-label={`Remove ${value}`} />
                  </ComboboxChip>
                ))}
                <ComboboxChipInput aria-label="Key terms" />
              </>
            )}
          </ComboboxValue>
        </ComboboxChipList>
      </ComboboxChips>
      <ComboboxContent>
        <ComboboxEmpty />
        <ComboboxList>
          {(term: string) => <ComboboxItem key={term} value={term}>{`Add ‘${term}’`}</ComboboxItem>}
        </ComboboxList>
      </ComboboxContent>
    </Combobox>
  )
}

test('several values are added and removed, and a word that is being composed adds nothing', async () => {
  await render(<Terms />)
  const field = page.getByRole('combobox', { name: 'Key terms' })
  const chips = page.getByRole('toolbar')
  await field.click()
  await compose('họp')
  await expect.element(page.getByRole('option', { name: 'Add ‘họp’' })).toBeVisible()
  // The word is still being composed, so this Enter belongs to the input method: the text stays in
  // the field and no chip appears. The same key after the composition has ended adds it.
  await userEvent.keyboard('{Enter}')
  await expect.element(field).toHaveValue('họp')
  await endComposition('họp')
  await userEvent.keyboard('{Enter}')
  await expect.element(chips).toHaveTextContent('roadmapbudgethọp')
  // With nothing to offer there is no empty popup either.
  await expect.element(page.getByRole('option')).not.toBeInTheDocument()

  // The field is empty after the choice, so Backspace takes the last chip, "họp".
  await userEvent.keyboard('{Backspace}')
  await expect.element(chips).toHaveTextContent('roadmapbudget')
  await page.getByRole('button', { name: 'Remove roadmap' }).click()
  await expect.element(chips).toHaveTextContent('budget')
  await expect.element(field).toHaveFocus()

  const clear = page.getByRole('button', { name: 'Clear selection' })
  await clear.hover()
  await expect.element(page.getByText('Clear selection')).toBeVisible()
  await clear.click()
  // With no terms left, onClear is undefined and the button that was just pressed goes away. The
  // focus must have moved to the field and not been lost with it.
  await expect.element(chips).not.toBeInTheDocument()
  await expect.element(clear).not.toBeInTheDocument()
  await expect.element(field).toHaveFocus()

  // 500 characters make a chip far wider than the field. It has to be cut so that its remove
  // button can still be reached.
  const long = 'long '.repeat(100)
  await userEvent.fill(field, long)
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('button', { name: 'Remove long' })).toBeInViewport()
})
