/*
 * Shows the select and the search picker in their sizes, states and appearances, as a set of named
 * stories. Small components here hold the state that a page would hold: a plain list, a list
 * filtered in place, one that grows by pages, and one whose answers come late. Timers stand in for
 * the service, so loading and unsettled searches can be seen without one.
 */
import { useState } from 'react'
import { FlagIcon } from '@phosphor-icons/react/Flag'
import { GlobeIcon } from '@phosphor-icons/react/Globe'
import { UserIcon } from '@phosphor-icons/react/User'
import * as stylex from '@stylexjs/stylex'
import { Avatar } from '../avatar/Avatar.tsx'
import type { Stories } from '../kit/stories.ts'
import { Column } from '../layout/Column.tsx'
import { Row } from '../layout/Row.tsx'
import { SearchPicker } from './SearchPicker.tsx'
import { Select, type SelectProps } from './Select.tsx'
import { SelectContent } from './SelectContent.tsx'
import { SelectEmpty, SelectGroup, SelectGroupLabel, SelectItem } from './SelectRows.tsx'
import { SelectSearch } from './SelectSearch.tsx'
import { SelectTrigger, type SelectTriggerProps } from './SelectTrigger.tsx'
import { SelectValue } from './SelectValue.tsx'

/**
 * The null row is an ordinary option with a label of its own. The last label is far longer than
 * the column is wide, to show how the button and the rows cope with it.
 */
const PRIORITIES = [
  { value: null, label: 'No priority' },
  { value: 'urgent', label: 'Urgent' },
  { value: 'high', label: 'High' },
  { value: 'low', label: 'Low, and to be done only when everything else in this long list is finished' },
]

const LANGUAGES = ['English', 'Tiếng Việt', 'Français', 'Deutsch', 'Español', 'Italiano', 'Português', '日本語'].map(
  (label) => ({ value: label, label }),
)

/**
 * `select` is spread after the defaults and can replace `items` and `defaultValue`, while all
 * other props go to the button. The rows are drawn from `PRIORITIES` either way, followed by two
 * that aren't in it.
 */
function Priority({ select, ...trigger }: SelectTriggerProps & { select?: SelectProps<string | null> }) {
  return (
    <Select items={PRIORITIES} defaultValue="high" {...select}>
      <SelectTrigger aria-label="Priority" placeholder="Priority" {...trigger} />
      <SelectContent>
        {PRIORITIES.map(({ value, label }) => (
          <SelectItem key={label} value={value} Icon={value ? FlagIcon : undefined}>
            {label}
          </SelectItem>
        ))}
        <SelectItem value="delete" variant="danger">
          Delete
        </SelectItem>
        <SelectItem value="locked" disabled>
          Not for you
        </SelectItem>
      </SelectContent>
    </Select>
  )
}

function Language({ multiple = false, count = 0 }: { multiple?: boolean; count?: number }) {
  const [search, setSearch] = useState('')
  const [value, setValue] = useState<string | string[] | null>(multiple ? ['English'] : 'Deutsch')
  // A `count` of 0 means the languages. `Select` gets the full list and only the rows are
  // filtered, so a chosen entry that the search hides is still among its `items`.
  const items = count ? Array.from({ length: count }, (_, i) => ({ value: `${i}`, label: `Option ${i}` })) : LANGUAGES
  const found = items.filter(({ label }) => label.toLowerCase().includes(search.trim().toLowerCase()))
  // The value is a string or, with `multiple`, an array of them. The cast only quiets the types,
  // and the array is stored as it comes.
  return (
    <Select multiple={multiple} items={items} value={value} onValueChange={(next) => setValue(next as string)}>
      <SelectTrigger aria-label="Language" placeholder="Select language" Icon={GlobeIcon} />
      <SelectContent>
        <SelectSearch value={search} onValueChange={setSearch} placeholder="Search languages" />
        {found.map((item) => (
          <SelectItem key={item.value} value={item.value}>
            {item.label}
          </SelectItem>
        ))}
        {found.length === 0 && <SelectEmpty>No languages found</SelectEmpty>}
      </SelectContent>
    </Select>
  )
}

/**
 * Grows from 3 rows by 12 at a time: 15, 27, 39, 51, 63. At 51 the limit of 60 isn't reached yet,
 * so one more page comes, and at 63 it stops.
 */
function Paged() {
  const [count, setCount] = useState(3)
  const [loading, setLoading] = useState(false)
  const loadMore = () => {
    if (count >= 60) return
    setLoading(true)
    setTimeout(() => {
      // Uses the `count` of the render that asked. Two calls from the same render both lead to the
      // same number, and no page is added twice.
      setCount(count + 12)
      setLoading(false)
    }, 600)
  }
  return (
    <Select>
      <SelectTrigger aria-label="Member" placeholder="Member" />
      <SelectContent loading={loading} onEndReached={loadMore}>
        {Array.from({ length: count }, (_, i) => (
          <SelectItem key={i} value={`Member ${i + 1}`} Icon={UserIcon}>{`Member ${i + 1}`}</SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}

const MEMBERS = ['An Nguyễn', 'Bình Trần', 'Chi Lê', 'Dana Whitfield', 'Emil Sørensen', 'Farah Haddad'].map(
  (label) => ({
    value: label,
    label,
    leading: <Avatar size="sm" name={label} autoColor />,
  }),
)
/**
 * Put in front of the members after they have been filtered, so it stays whatever is typed. As it
 * is `fixed`, Enter after a search passes over it.
 */
const NOBODY = { value: null, label: 'No assignee', fixed: true }

/** Its options follow the text after a while, as the service's do. */
function Assignee({ multiple = false }: { multiple?: boolean }) {
  // `text` is what the field shows and `query` what the options answer to. They differ for 800ms
  // after a letter, and the picker counts as settled only when they are equal again.
  const [text, setText] = useState('')
  const [query, setQuery] = useState('')
  // Both kinds of value are kept, as hooks can't depend on `multiple`; only the one that fits is
  // used.
  const [one, setOne] = useState<string | null>(null)
  const [several, setSeveral] = useState(['Chi Lê'])
  const options = MEMBERS.filter(({ label }) => label.toLowerCase().includes(query.trim().toLowerCase()))
  const search = {
    text,
    onTextChange: (next: string) => {
      setText(next)
      // Each letter has its own timer and none is cancelled. For "c" and then "ch" 300ms later,
      // `query` becomes "c" at 800ms, which is still unsettled, and "ch" at 1100ms.
      setTimeout(() => setQuery(next), 800)
    },
    placeholder: 'Search members',
    settled: text === query,
  }
  // While `loading` is true the picker holds `emptyText` back, so "No members found" doesn't show
  // before the answer is there.
  const common = { search, loading: text !== query, emptyText: 'No members found' }
  // Two branches, since the props of the picker tie the type of `value` to `multiple`: an array
  // with it, a single value without.
  return multiple ? (
    <SearchPicker<string>
      {...common}
      multiple
      options={options}
      value={several}
      onValueChange={setSeveral}
      trigger={{ 'aria-label': 'Members', placeholder: 'Select members' }}
    />
  ) : (
    <SearchPicker<string | null>
      {...common}
      options={[NOBODY, ...options]}
      value={one}
      onValueChange={setOne}
      trigger={{ 'aria-label': 'Assignee', placeholder: 'Assignee' }}
    />
  )
}

export const stories: Stories = {
  // With empty `items` the select is given no label for its null, though the rows remain. The last
  // one starts with the longest label.
  Sizes: () => (
    <Column gap="md" style={styles.narrow}>
      <Priority size="sm" />
      <Priority />
      <Priority size="lg" />
      <Priority select={{ defaultValue: null, items: [] }} />
      <Priority select={{ defaultValue: 'low' }} />
    </Column>
  ),
  States: () => (
    <Column gap="md" style={styles.narrow}>
      <Priority disabled />
      <Priority loading />
      <Priority invalid />
    </Column>
  ),
  // The last entry draws its own value: `renderValue` gets the raw value, such as "high", and not
  // the label "High".
  Appearances: () => (
    <Row gap="md" wrap align="center">
      <Priority appearance="ghost" fullWidth={false} />
      <Priority appearance="ghost" icon Icon={FlagIcon} fullWidth={false} />
      <Priority icon Icon={FlagIcon} fullWidth={false} size="sm" />
      <Priority appearance="chip" Icon={FlagIcon} />
      <Priority appearance="chip" select={{ defaultValue: null }} />
      <Priority appearance="chip" loading />
      <Priority appearance="chip" invalid />
      <Priority
        fullWidth={false}
        renderValue={(value: string | null) => (
          <SelectValue value={value} placeholder="Priority" leading={<FlagIcon />}>
            {value}
          </SelectValue>
        )}
      />
    </Row>
  ),
  'With a search': () => (
    <Column gap="md" style={styles.narrow}>
      <Language />
      <Language multiple />
    </Column>
  ),
  'Searched by the service': () => (
    <Column gap="md" style={styles.narrow}>
      <Assignee />
      <Assignee multiple />
    </Column>
  ),
  'Five thousand options': () => (
    <Column style={styles.narrow}>
      <Language count={5000} />
    </Column>
  ),
  'Groups and pages': () => (
    <Column gap="md" style={styles.narrow}>
      <Select defaultValue="Weekly">
        <SelectTrigger aria-label="Rhythm" />
        <SelectContent>
          {['Often', 'Rarely'].map((group) => (
            <SelectGroup key={group}>
              <SelectGroupLabel>{group}</SelectGroupLabel>
              {(group === 'Often' ? ['Daily', 'Weekly'] : ['Monthly', 'Yearly']).map((value) => (
                <SelectItem key={value} value={value}>
                  {value}
                </SelectItem>
              ))}
            </SelectGroup>
          ))}
        </SelectContent>
      </Select>
      <Paged />
    </Column>
  ),
}

/**
 * Declared after the stories that use it, which works because they are functions and read it only
 * when they are drawn.
 */
const styles = stylex.create({ narrow: { width: 280 } })
