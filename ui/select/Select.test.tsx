/*
 * Drives the select in a real browser by keyboard, pointer, composed text and scrolling, and
 * checks what it reports, shows and focuses. Two small components stand in for callers: one keeps
 * the value and the search text in state, the other leaves the value to the select and varies the
 * length of its list. Both locators search the whole page and are shared by the tests. Most checks
 * wait and retry; checks on mocks read at once, so they follow a step that has settled.
 */
import { useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { compose, endComposition } from '../kit/compose.ts'
import { OptionSelect } from './OptionSelect.tsx'
import { Select } from './Select.tsx'
import { SelectContent, type SelectContentProps } from './SelectContent.tsx'
import { SelectEmpty, SelectItem } from './SelectRows.tsx'
import { SelectSearch } from './SelectSearch.tsx'
import { SelectTrigger, type SelectTriggerProps } from './SelectTrigger.tsx'

/**
 * A locator queries the page anew at each use, so it can be made before anything is rendered and
 * still holds after a rerender.
 */
const trigger = page.getByRole('combobox', { name: 'Language' })
const options = page.getByRole('option')

/**
 * Null is a value with a label of its own here, so the trigger has something to show when no
 * language is set.
 */
const LANGUAGES = [
  { value: null, label: 'Any language' },
  { value: 'de', label: 'Deutsch' },
  { value: 'en', label: 'English' },
  { value: 'vi', label: 'Tiếng Việt' },
]

/** A pause between two letters begins a new word, and a busy machine makes some. */
function typeWord(word: string): void {
  // The whole word is sent without an await, so no pause can split it. The focused element is read
  // again for each letter, because the first one can open the list and move the focus into it.
  for (const key of word) {
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }))
  }
}

test('a select is opened, searched by letter and chosen from by keyboard', async () => {
  // The mock passes nothing back to the select, so the value stays what the last render gave,
  // whatever is picked.
  const onValueChange = vi.fn()
  const language = (value: string | null | undefined, props: SelectTriggerProps = {}, loaded = LANGUAGES) => (
    <Select items={loaded} value={value} onValueChange={onValueChange}>
      <SelectTrigger aria-label="Language" {...props} />
      <SelectContent loading={loaded !== LANGUAGES}>
        {loaded.map(({ value: item, label }) => (
          <SelectItem key={label} value={item}>
            {label}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
  const screen = await render(language('en'))
  await expect.element(trigger).toHaveTextContent('English')
  await userEvent.tab()
  // Tab only focuses the trigger, yet all four options must come to stand in the document before a
  // letter is typed. They are counted by selector, since a role query leaves out hidden elements.
  await expect.poll(() => document.querySelectorAll('[role=option]').length).toBe(LANGUAGES.length)
  // What saves at once would be changed by every letter: they only look for an option.
  typeWord('de')
  await expect.element(page.getByRole('option', { name: 'Deutsch' })).toHaveFocus()
  expect(onValueChange).not.toHaveBeenCalled()
  await userEvent.keyboard('{Enter}')
  // Only the first argument is compared, as the handler also receives the details of the change.
  expect(onValueChange.mock.lastCall![0]).toBe('de')
  // The list opens at the value that was passed in: "en" is still chosen, so English gets the
  // focus and not Deutsch, which was picked last.
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(page.getByRole('option', { name: 'English' })).toHaveFocus()
  await expect.element(page.getByRole('option', { selected: true })).toHaveTextContent('English')
  await userEvent.keyboard('t{Enter}')
  expect(onValueChange.mock.lastCall![0]).toBe('vi')
  await expect.element(trigger).toHaveFocus()
  // The caller hasn't taken the value over, and it is the caller's.
  await expect.element(trigger).toHaveTextContent('English')

  // Undefined shows the same label as null, and not "vi", the last one picked.
  await screen.rerender(language(undefined))
  await expect.element(trigger).toHaveTextContent('Any language')

  await screen.rerender(language('de', { loading: true }))
  await expect.element(trigger).toBeDisabled()
  await expect.element(trigger.getByRole('status', { name: 'Loading' })).toBeVisible()
  // While loading, the trigger is marked by aria-disabled and not by the disabled attribute, so it
  // keeps the focus and receives both keys. The clicks they cause are stopped before the list
  // opens.
  await userEvent.keyboard('{Enter}t')
  await expect.element(trigger).toHaveFocus()
  await expect.element(options).not.toBeInTheDocument()
})

// In the second case "k" finds Khẩn cấp, the first label with that letter. No label begins with
// "ka", so the rest must leave the focus there: the space chooses nothing, and "cao" doesn't lead
// back to the option Cao.
test.each([
  ['without its marks', 'khong', 'Không ưu tiên'],
  ['by its beginning alone', 'kap cao', 'Khẩn cấp'],
])('letters find an option %s', async (_, word, expected) => {
  const onChange = vi.fn()
  const items = ['Cao', 'Khẩn cấp', 'Không ưu tiên'].map((label) => ({ value: label, label }))
  await render(<OptionSelect aria-label="Priority" items={items} value="Cao" onValueChange={onChange} />)
  await userEvent.tab()
  typeWord(word)
  await expect.element(page.getByRole('option', { name: expected })).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  // Comparing all calls proves that there was one choice, reported with the value as its sole
  // argument.
  expect(onChange.mock.calls).toEqual([[expected]])
})

function Searched({ multiple = false, onChange }: { multiple?: boolean; onChange: (value: unknown) => void }) {
  const [search, setSearch] = useState('')
  const [value, setValue] = useState<unknown>(multiple ? ['en'] : 'en')
  // An empty search keeps all four, as any string includes the empty one. "de" leaves Deutsch
  // alone, and "de " leaves nothing.
  const found = LANGUAGES.filter(({ label }) => label.toLowerCase().includes(search.toLowerCase()))
  // Takes the value alone and drops the details, which lets the tests compare whole calls.
  const change = (next: unknown) => {
    setValue(next)
    onChange(next)
  }
  return (
    <Select<unknown, boolean> multiple={multiple} items={LANGUAGES} value={value} onValueChange={change}>
      <SelectTrigger aria-label="Language" />
      <SelectContent>
        <SelectSearch value={search} onValueChange={setSearch} placeholder="Search languages" />
        {found.map((item) => (
          <SelectItem key={item.label} value={item.value}>
            {item.label}
          </SelectItem>
        ))}
        {found.length === 0 && <SelectEmpty />}
      </SelectContent>
    </Select>
  )
}

test('with a search the focus stays in the field, and a word that is being composed chooses nothing', async () => {
  const onChange = vi.fn()
  await render(<Searched onChange={onChange} />)
  await trigger.click()
  // The field is a combobox too, named by its placeholder, so the name is what tells it from the
  // trigger.
  const search = page.getByRole('combobox', { name: 'Search languages' })
  await expect.element(search).toHaveFocus()

  await compose('tiế')
  await expect.element(options).toHaveTextContent('Tiếng Việt')
  // The unfinished word already filters the list down to one option, but this Enter belongs to the
  // composition and must neither pick it nor close the list.
  await userEvent.keyboard('{Enter}')
  await expect.element(search).toHaveFocus()
  await endComposition('tiế')
  // The chosen language isn't among the results, and stays chosen.
  expect(onChange).not.toHaveBeenCalled()

  await userEvent.clear(search)
  // The arrows move the highlight, after which a space could count as choosing. It has to land in
  // the text instead.
  await userEvent.keyboard('de{ArrowDown}{ArrowUp} ')
  await expect.element(search).toHaveValue('de ')
  await expect.element(page.getByText('No results found.')).toBeVisible()
  await userEvent.keyboard('{Backspace}')
  await expect.element(options).toHaveTextContent('Deutsch')
  await userEvent.keyboard('{Enter}')
  expect(onChange.mock.calls).toEqual([['de']])
  await expect.element(trigger).toHaveFocus()
  await expect.element(trigger).toHaveTextContent('Deutsch')
})

test('a select of several values reports the whole list and stays open', async () => {
  const onChange = vi.fn()
  await render(<Searched multiple onChange={onChange} />)
  await trigger.click()
  await page.getByRole('option', { name: 'Deutsch' }).click()
  await page.getByRole('option', { name: 'English' }).click()
  // The list starts as ["en"]: picking Deutsch adds to it, and picking English, which was chosen,
  // takes it out. The second click needs no reopening.
  expect(onChange.mock.calls).toEqual([[['en', 'de']], [['de']]])
  await userEvent.keyboard('{Escape}')
  await expect.element(trigger).toHaveTextContent('Deutsch')
})

/**
 * The chosen value is the last option of the first render. The trigger has no aria-label and gets
 * its name from the placeholder.
 */
function Paged({ count, ...content }: { count: number } & SelectContentProps) {
  return (
    <Select defaultValue={`Option ${count}`}>
      <SelectTrigger placeholder="Language" />
      <SelectContent style={styles.low} {...content}>
        {Array.from({ length: count }, (_, index) => (
          <SelectItem key={index} value={`Option ${index + 1}`}>
            Option {index + 1}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}

/**
 * The low height makes 40 options overflow, so there is something to scroll.
 */
const styles = stylex.create({ low: { maxHeight: 200 } })

/**
 * That a call does not come can't be polled for, so the tests wait 200 ms before they check that a
 * count stayed the same.
 */
const frames = () => new Promise((done) => setTimeout(done, 200))

test('more is asked for on opening, once for each length of the list, and on every scroll near its end', async () => {
  const onEndReached = vi.fn()
  const screen = await render(<Paged count={2} onEndReached={onEndReached} />)
  await trigger.click()
  await vi.waitFor(() => expect(onEndReached).toHaveBeenCalledTimes(1), 10_000)
  await userEvent.keyboard('{Escape}')
  await expect.element(trigger).toHaveAttribute('aria-expanded', 'false')
  await frames()
  // Counting starts afresh, to show that opening again asks again although the length is still 2.
  onEndReached.mockClear()
  await trigger.click()
  await vi.waitFor(() => expect(onEndReached).toHaveBeenCalledTimes(1), 10_000)
  // Neither loading nor growing to 3 while loading asks for more. The next call comes once loading
  // ends with the new length.
  await screen.rerender(<Paged count={2} onEndReached={onEndReached} loading />)
  await screen.rerender(<Paged count={3} onEndReached={onEndReached} loading />)
  await frames()
  expect(onEndReached).toHaveBeenCalledTimes(1)
  await screen.rerender(<Paged count={3} onEndReached={onEndReached} />)
  await vi.waitFor(() => expect(onEndReached).toHaveBeenCalledTimes(2), 10_000)

  // With 40 options the end is out of sight, so the new length alone asks for nothing.
  await screen.rerender(<Paged count={40} onEndReached={onEndReached} />)
  await frames()
  expect(onEndReached).toHaveBeenCalledTimes(2)
  const popup = page.getByRole('listbox').element().parentElement!
  // Stops 60px short of the end, which is still too far. The 20px added below leave 40px, which is
  // near enough under the default threshold.
  popup.scrollTop = popup.scrollHeight - popup.clientHeight - 60
  await frames()
  expect(onEndReached).toHaveBeenCalledTimes(2)
  popup.scrollTop += 20
  await vi.waitFor(() => expect(onEndReached).toHaveBeenCalledTimes(3), 10_000)
})

test('of thousands of options only some are drawn, the chosen one among them', async () => {
  await render(
    <Select defaultValue={150}>
      <SelectTrigger aria-label="Language" />
      <SelectContent>
        {Array.from({ length: 5000 }, (_, value) => (
          <SelectItem key={value} value={value}>
            {value}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>,
  )
  await trigger.click()
  await expect.element(page.getByRole('option', { name: '150', exact: true })).toBeInViewport()
  // Rows are drawn from the first one on, so reaching option 150 takes at least 151 of them.
  expect(options.elements().length).toBe(250)
  const popup = page.getByRole('listbox').element().parentElement!
  // The end of the drawn rows comes into reach, and more of the 5000 are added.
  popup.scrollTop = popup.scrollHeight
  await vi.waitFor(() => expect(options.elements().length).toBeGreaterThan(300), 10_000)
})
