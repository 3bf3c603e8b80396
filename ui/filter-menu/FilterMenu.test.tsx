/*
 * Checks in a real browser how the filter menu, the sort menu and the footer act together with
 * their translated texts. Each test renders its component inside an i18n provider and finds things
 * by role and accessible name, so the labels are tested along the way. The sort menus get a fixed
 * value and a mock, so what counts is the value they report, not what they show afterwards.
 */
import { useState, type ReactNode } from 'react'
import { setupI18n } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { I18nProvider } from '@lingui/react'
import { MESSAGE_CATALOGS } from 'virtual:catalogues/pages'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { ClearFiltersFooter } from '../clear-filters-footer/ClearFiltersFooter.tsx'
import { TextInput } from '../field/TextInput.tsx'
import { SortMenu, type SortValue } from '../sort-menu/SortMenu.tsx'
import { FilterMenu, FilterMenuField } from './FilterMenu.tsx'

/**
 * Serves as `wrapper` where English will do, and is written out as an element where a test needs
 * another locale.
 */
const Provider = ({ children, locale = 'en' }: { children?: ReactNode; locale?: string }) => (
  <I18nProvider i18n={setupI18n({ locale, messages: MESSAGE_CATALOGS })}>{children}</I18nProvider>
)

test('filters are named, counted and cleared without closing the menu', async () => {
  // The menu holds no filter values itself, so this small owner keeps the title and derives the
  // count from it.
  function Filters() {
    const [title, setTitle] = useState('')
    const count = title === '' ? 0 : 1
    return (
      <FilterMenu activeCount={count} onClearAll={() => setTitle('')}>
        <FilterMenuField label="Title">
          <TextInput value={title} onValueChange={setTitle} />
        </FilterMenuField>
      </FilterMenu>
    )
  }
  await render(<Filters />, { wrapper: Provider })
  await page.getByRole('button', { name: 'Filter', exact: true }).click()
  // A locator is looked up anew at each use: it finds nothing while the count is 0, and the button
  // once the title is filled.
  const clear = page.getByRole('button', { name: 'Clear filters' })
  expect(clear.elements()).toEqual([])
  const title = page.getByRole('dialog', { name: 'Filter' }).getByRole('textbox', { name: 'Title' })
  await title.fill('budget')
  await expect.element(page.getByRole('button', { name: 'Filter (1)' })).toBeVisible()
  await clear.click()
  await expect.element(title).toHaveValue('')
  // The button that had the focus is gone; the keyboard stays in the menu.
  await expect.poll(() => page.getByRole('dialog').element().contains(document.activeElement)).toBe(true)
})

type Sort = SortValue<'name' | 'date'>
const labelMsgs = { name: msg`Contacts`, date: msg`Recordings` }

// With nothing sorted, a field takes the default direction, "desc". When a direction is set,
// another field keeps it: "asc" stays "asc" in the second row. A direction changes alone, and the
// default choice empties both parts.
test.each<[now: Sort, choice: string, next: Sort]>([
  [{ sort_by: null, sort_direction: null }, 'Contacts', { sort_by: 'name', sort_direction: 'desc' }],
  [{ sort_by: 'name', sort_direction: 'asc' }, 'Recordings', { sort_by: 'date', sort_direction: 'asc' }],
  [{ sort_by: 'name', sort_direction: 'asc' }, 'Descending', { sort_by: 'name', sort_direction: 'desc' }],
  [{ sort_by: 'name', sort_direction: 'asc' }, 'Personal', { sort_by: null, sort_direction: null }],
])('sorted by %o, choosing %s', async (now, choice, next) => {
  const onValueChange = vi.fn()
  await render(
    <SortMenu
      options={['name', 'date']}
      defaultLabelMsg={msg`Personal`}
      defaultDirection="desc"
      value={now}
      {...{ labelMsgs, onValueChange }}
    />,
    { wrapper: Provider },
  )
  // The button is named after the current choice. Rows here start from "name" or nothing; one
  // starting from "date" would need its own label.
  await page.getByRole('button', { name: now.sort_by ? 'Contacts' : 'Personal' }).click()
  await page.getByRole('menuitemradio', { name: choice }).click()
  expect(onValueChange).toHaveBeenCalledExactlyOnceWith(next)
})

test('without a field there is no direction to choose', async () => {
  const onValueChange = vi.fn()
  await render(
    <SortMenu
      options={['name']}
      labelMsgs={labelMsgs}
      value={{ sort_by: null, sort_direction: null }}
      onValueChange={onValueChange}
    />,
    { wrapper: Provider },
  )
  await page.getByRole('button', { name: 'Sort' }).click()
  const direction = page.getByRole('menuitemradio', { name: 'Ascending' })
  await expect.element(direction).toHaveAttribute('aria-disabled', 'true')
  // `force` skips the wait for an enabled element, which would otherwise time out on this item.
  await userEvent.click(direction, { force: true })
  expect(onValueChange).not.toHaveBeenCalled()
  expect(page.getByRole('menuitemradio', { name: 'Contacts', checked: true }).elements()).toEqual([])
})

// English has a singular and a plural form, so both are checked; Vietnamese uses one form for
// every number.
test.each([
  ['en', 1, 'Showing results with 1 filter applied.'],
  ['en', 2, 'Showing results with 2 filters applied.'],
  ['vi', 1, 'Đang hiển thị kết quả với 1 bộ lọc.'],
])('in %s, %i filters read "%s"', async (locale, count, text) => {
  await render(
    <Provider locale={locale}>
      <ClearFiltersFooter count={count} onClear={() => {}} />
    </Provider>,
  )
  await expect.element(page.getByText(text)).toBeVisible()
})
