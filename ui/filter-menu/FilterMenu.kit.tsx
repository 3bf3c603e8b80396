/*
 * Puts a filter menu, two sort menus and a clearing footer in one story, all driven by the state
 * of a single component. The number of set filters is worked out once and given to both the menu
 * and the footer, which also share one way to clear. Both sort menus read and write the same
 * value, so a choice in either shows in the other.
 */
import { useState } from 'react'
import { msg } from '@lingui/core/macro'
import { type DateRange } from '../calendar/Calendar.tsx'
import { DateRangeInput } from '../calendar/DateRangeInput.tsx'
import { ClearFiltersFooter } from '../clear-filters-footer/ClearFiltersFooter.tsx'
import { TextInput } from '../field/TextInput.tsx'
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { SortMenu, type SortValue } from '../sort-menu/SortMenu.tsx'
import { FilterMenu, FilterMenuField } from './FilterMenu.tsx'

const LABELS = { name: msg`Recordings`, updated_at: msg`Contacts` }

function Toolbar() {
  const [range, setRange] = useState<DateRange>()
  const [title, setTitle] = useState('budget')
  const [sort, setSort] = useState<SortValue<'name' | 'updated_at'>>({ sort_by: null, sort_direction: null })
  // Begins at 0 + 1 = 1, as no range is set but the title is "budget".
  const count = Number(Boolean(range)) + Number(title !== '')
  // Sets both filters to the values that count as 0; the sorting isn't counted and stays.
  const clear = () => {
    setRange(undefined)
    setTitle('')
  }
  return (
    <>
      <Row gap="sm">
        <FilterMenu activeCount={count} onClearAll={clear}>
          <FilterMenuField label="Date">
            <DateRangeInput value={range} onValueChange={setRange} />
          </FilterMenuField>
          <FilterMenuField label="Title">
            <TextInput value={title} onValueChange={setTitle} />
          </FilterMenuField>
        </FilterMenu>
        <SortMenu options={['name', 'updated_at']} labelMsgs={LABELS} value={sort} onValueChange={setSort} />
        <SortMenu
          options={['name', 'updated_at']}
          labelMsgs={LABELS}
          defaultLabelMsg={msg`Personal`}
          value={sort}
          onValueChange={setSort}
        />
      </Row>
      <ClearFiltersFooter count={count} onClear={clear} />
    </>
  )
}

export const stories: Stories = { 'With sort menu and footer': Toolbar }
