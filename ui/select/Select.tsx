import { useId, useState, type ReactNode } from 'react'
import { Combobox } from '@base-ui/react/combobox'
import { Select as BaseSelect } from '@base-ui/react/select'
import { findPart } from '../popover/findPart.ts'
import { SelectContext } from './select-context.ts'
import { SelectContent } from './SelectContent.tsx'
import { SelectSearch } from './SelectSearch.tsx'

export type SelectProps<Value, Multiple extends boolean | undefined = false> = Omit<
  BaseSelect.Root.Props<Value, Multiple>,
  'items'
> & {
  /** Lets the trigger show the label of the chosen value. */
  items?: readonly { value: unknown; label: ReactNode }[]
}

/** Gets a search when a `SelectSearch` stands directly in its `SelectContent`. */
export function Select<Value, Multiple extends boolean | undefined = false>(props: SelectProps<Value, Multiple>) {
  const { items, value: givenValue, defaultValue, onValueChange, id, children, ...others } = props
  const { multiple, itemToStringLabel, isItemEqualToValue = Object.is } = props
  const ownId = useId()
  const [ownValue, setOwnValue] = useState(defaultValue)
  const value = ('value' in props ? givenValue : ownValue) ?? (multiple ? [] : null)
  const chosen = (multiple ? value : [value]) as Value[]
  const isSame = (a: unknown, b: unknown) =>
    a === null || b === null ? a === b : isItemEqualToValue(a as Value, b as Value)

  const labelOf = (one: Value): ReactNode => {
    const item = items?.find((candidate) => isSame(candidate.value, one))
    if (item) return item.label
    if (one === null) return null
    if (itemToStringLabel) return itemToStringLabel(one)
    return items ? null : String(one)
  }

  const handleValueChange: typeof onValueChange = (next, details) => {
    // The control resets a value whose option has left the list, as options do while more of them load.
    if (details.reason === 'none') return details.cancel()
    onValueChange?.(next, details)
    if (!details.isCanceled) setOwnValue(next as typeof defaultValue)
  }

  const search = findPart(findPart(children, SelectContent)?.props.children, SelectSearch)
  const root = { ...others, id: id ?? ownId, value, onValueChange: handleValueChange }
  return (
    <SelectContext
      value={{
        searchable: search !== undefined,
        value,
        label: joinLabels(chosen.map(labelOf)),
        isChosen: (candidate) => chosen.some((one) => isSame(candidate, one)),
      }}
    >
      {search ? (
        // The caller filters, and owns the text: it stays when an option is picked or the popup closes.
        <Combobox.Root {...(root as object)} inputValue={search.props.value} filter={null} autoHighlight>
          {children}
        </Combobox.Root>
      ) : (
        <BaseSelect.Root {...(root as BaseSelect.Root.Props<Value, Multiple>)}>{children}</BaseSelect.Root>
      )}
    </SelectContext>
  )
}

const joinLabels = (labels: ReactNode[]): ReactNode =>
  labels.length > 1 ? labels.filter(Boolean).join(', ') : labels[0]
