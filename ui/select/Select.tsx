import { useId, type ReactNode } from 'react'
import { Combobox } from '@base-ui/react/combobox'
import { Select as BaseSelect } from '@base-ui/react/select'
import { useReadOnly } from '../field/sending.ts'
import { findPart } from '../popover/findPart.ts'
import { SelectContext } from './selectContext.ts'
import { SelectContent } from './SelectContent.tsx'
import { SelectSearch } from './SelectSearch.tsx'
import { useChoice } from './useChoice.ts'

export type SelectProps<Value, Multiple extends boolean | undefined = false> = Omit<
  BaseSelect.Root.Props<Value, Multiple>,
  'items'
> & {
  /** Lets the trigger show the label of the chosen value. */
  items?: readonly { value: unknown; label: ReactNode }[]
  /** With a search: highlights the first option once something is typed. */
  autoHighlight?: boolean
}

/** Gets a search when a `SelectSearch` stands directly in its `SelectContent`. */
export function Select<Value, Multiple extends boolean | undefined = false>(props: SelectProps<Value, Multiple>) {
  const { items: _items, defaultValue: _defaultValue, autoHighlight = true, onValueChange, ...rest } = props
  const { onOpenChange, children, ...others } = rest
  const ownId = useId()
  const id = props.id ?? ownId
  const { value, setOwnValue, isChosen, label } = useChoice<Value>(props)
  const search = findPart(findPart(children, SelectContent)?.props.children, SelectSearch)

  const handleValueChange: typeof onValueChange = (next, details) => {
    // The control resets a value whose option has left the list, as options do while more of them load.
    if (details.reason === 'none') return details.cancel()
    onValueChange?.(next, details)
    if (!details.isCanceled) setOwnValue(next)
  }
  const readOnly = useReadOnly(props.readOnly)
  const handleOpenChange: typeof onOpenChange = (open, details) => {
    // With a search it would open, though nothing could be chosen.
    if (open && readOnly) return details.cancel()
    onOpenChange?.(open, details)
    // The control gives the focus back only once its popup has faded away, and what is typed meanwhile would be lost.
    const isDone = !open && !details.isCanceled && (details.reason === 'item-press' || details.reason === 'escape-key')
    if (isDone) queueMicrotask(() => document.getElementById(id)?.focus())
  }
  const root = {
    ...others,
    readOnly,
    id,
    value,
    onValueChange: handleValueChange,
    onOpenChange: handleOpenChange,
  } as BaseSelect.Root.Props<Value, Multiple>

  return (
    <SelectContext value={{ searchable: search !== undefined, value, label, isChosen }}>
      {search ? (
        // The caller filters, and owns the text: it stays when an option is picked or the popup closes.
        <Combobox.Root
          {...(root as object)}
          inputValue={search.props.value}
          filter={null}
          autoHighlight={autoHighlight}
          // Beyond the last match stand the first options again, such as "No assignee".
          loopFocus={false}
        >
          {children}
        </Combobox.Root>
      ) : (
        <BaseSelect.Root {...root}>{children}</BaseSelect.Root>
      )}
    </SelectContext>
  )
}
