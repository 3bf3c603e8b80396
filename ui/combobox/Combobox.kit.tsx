/*
 * Shows the combobox in its main forms: one value in an input, several values as chips, a button
 * with the search inside the popup, groups, and a very long list. The simple examples leave value
 * and filtering to the combobox. `Terms`, `Participants` and `Template` hold the typed text
 * themselves and work out from it, on each render, which items are offered. They are components of
 * their own because they need state.
 */
import { useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Field, FieldError, FieldLabel } from '../field/Field.tsx'
import type { Stories } from '../kit/stories.ts'
import { Column } from '../layout/Column.tsx'
import {
  Combobox,
  ComboboxGroup,
  ComboboxCollection,
  ComboboxSearch,
  ComboboxTrigger,
  ComboboxValue,
} from './Combobox.tsx'
import {
  ComboboxChip,
  ComboboxChipInput,
  ComboboxChipList,
  ComboboxChipRemove,
  ComboboxChips,
} from './ComboboxChips.tsx'
import { ComboboxContent, ComboboxEmpty, ComboboxGroupLabel, ComboboxItem, ComboboxList } from './ComboboxContent.tsx'
import { ComboboxInput, type ComboboxInputProps } from './ComboboxInput.tsx'
import { SearchChips } from './SearchChips.tsx'

const PEOPLE = ['An Nguyễn', 'Bình Trần', 'Chi Lê', 'Dana Whitfield', 'Emil Sørensen', 'Farah Haddad', 'Giang Phạm']
/**
 * From "Speaker 1" to "Speaker 5000". It is built once, outside the components, so the list stays
 * the same array between renders.
 */
const MANY = Array.from({ length: 5000 }, (_, index) => `Speaker ${index + 1}`)

/**
 * Shared by the examples whose items are plain strings. The list calls the function for each item
 * it shows; the name is key and value at once, so names within a list must differ.
 */
const rows = (
  <>
    <ComboboxEmpty>No people found</ComboboxEmpty>
    <ComboboxList>
      {(name: string) => (
        <ComboboxItem key={name} value={name}>
          {name}
        </ComboboxItem>
      )}
    </ComboboxList>
  </>
)

/**
 * `disabled` goes to the combobox as a whole, and the remaining properties, such as `size` and
 * `loading`, to the input. The second item is chosen at the start: "Bình Trần", or "Speaker 2" in
 * the long list.
 */
function Person({ items = PEOPLE, disabled, ...input }: ComboboxInputProps & { items?: string[] }) {
  return (
    <Combobox items={items} defaultValue={items[1]} disabled={disabled}>
      <ComboboxInput aria-label="Speaker" placeholder="Speaker" {...input} />
      <ComboboxContent>{rows}</ComboboxContent>
    </Combobox>
  )
}

/** Filters by itself and offers the typed text as a new value. */
function Terms() {
  const [terms, setTerms] = useState(['Tavrin', 'quarterly business review'])
  const [text, setText] = useState('')
  // At most one item is offered, the trimmed text, and none if it is empty or already a term. "
  // Budget " offers "Budget", while "Tavrin" offers nothing. The comparison is exact, so "tavrin"
  // would be offered beside "Tavrin". As the items are already worked out, `filter` is null.
  const term = text.trim()
  return (
    <Combobox
      multiple
      items={term && !terms.includes(term) ? [term] : []}
      filter={null}
      value={terms}
      onValueChange={(next) => {
        setTerms(next)
        // The text is controlled, so it has to be emptied here, or the term just added would
        // remain in the input.
        setText('')
      }}
      inputValue={text}
      onInputValueChange={setText}
      autoHighlight
    >
      <ComboboxChips onClear={terms.length ? () => setTerms([]) : undefined}>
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
                <ComboboxChipInput aria-label="Key terms" placeholder={values.length ? '' : 'Add key terms'} />
              </>
            )}
          </ComboboxValue>
        </ComboboxChipList>
      </ComboboxChips>
      <ComboboxContent>
        <ComboboxEmpty />
        <ComboboxList>
          {(value: string) => <ComboboxItem key={value} value={value}>{`Add ‘${value}’`}</ComboboxItem>}
        </ComboboxList>
      </ComboboxContent>
    </Combobox>
  )
}

function Participants() {
  const [value, setValue] = useState(['an@senna.vn'])
  const [text, setText] = useState('')
  return (
    <SearchChips
      label="Participants"
      value={value}
      onValueChange={setValue}
      options={['an@senna.vn', 'binh@senna.vn', 'chi@senna.vn'].filter((address) => address.includes(text))}
      search={{ text, onTextChange: setText, placeholder: 'Any participant' }}
      renderOption={(address) => address}
      removeLabel={(address) => `Remove ${address}`}
      emptyText="Search members or enter an email"
    />
  )
}

function Template() {
  const [search, setSearch] = useState('')
  // The search field stands in the popup and has its own state, apart from the chosen template:
  // "call" leaves only "Sales call".
  const found = ['Default template', 'Sales call', 'Stand-up'].filter((name) => name.toLowerCase().includes(search))
  return (
    <Combobox items={found} defaultValue="Sales call">
      <ComboboxTrigger aria-label="Summary template" />
      <ComboboxContent>
        <ComboboxSearch value={search} onValueChange={setSearch} placeholder="Search templates" />
        {rows}
      </ComboboxContent>
    </Combobox>
  )
}

/**
 * Base UI recognises groups by their `items` array. The list then calls its function once for each
 * group, and the collection inside calls its own for each item of that group.
 */
const GROUPS = [
  { key: 'people', label: 'People', items: PEOPLE.slice(0, 3) },
  { key: 'teams', label: 'Teams', items: ['Design', 'Sales'] },
]

/**
 * The stories are functions, so they can use `styles` although it is defined below them: they read
 * it only when they are rendered.
 */
export const stories: Stories = {
  'One value': () => (
    <Column gap="md" style={styles.narrow}>
      <Person size="sm" />
      <Person />
      <Person size="lg" />
      <Person loading />
      <Person disabled />
      <Field invalid>
        <FieldLabel>Speaker</FieldLabel>
        <Person />
        <FieldError match>Choose someone else.</FieldError>
      </Field>
    </Column>
  ),
  'Several values': () => (
    <Column gap="md" style={styles.narrow}>
      <Terms />
      <Participants />
    </Column>
  ),
  'Under a button, in groups': () => (
    <Column gap="md" style={styles.narrow}>
      <Template />
      <Combobox items={GROUPS}>
        <ComboboxInput aria-label="Invite" placeholder="Invite" />
        <ComboboxContent>
          <ComboboxList>
            {(group: (typeof GROUPS)[number]) => (
              <ComboboxGroup key={group.key} items={group.items}>
                <ComboboxGroupLabel>{group.label}</ComboboxGroupLabel>
                <ComboboxCollection>
                  {(name: string) => (
                    <ComboboxItem key={name} value={name}>
                      {name}
                    </ComboboxItem>
                  )}
                </ComboboxCollection>
              </ComboboxGroup>
            )}
          </ComboboxList>
        </ComboboxContent>
      </Combobox>
    </Column>
  ),
  'Five thousand items': () => (
    <Column style={styles.narrow}>
      <Person items={MANY} />
    </Column>
  ),
}

/**
 * A fixed width, so that fields and wrapping chips have an edge to fill.
 */
const styles = stylex.create({ narrow: { width: 300 } })
