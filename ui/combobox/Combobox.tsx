import { Combobox as BaseCombobox } from '@base-ui/react/combobox'
import { useReadOnly } from '../field/sending.ts'
import { findPart } from '../popover/findPart.ts'
import { useDrawnRows } from '../popover/useDrawnRows.ts'
import { SelectContext } from '../select/selectContext.ts'
import { SelectSearch } from '../select/SelectSearch.tsx'
import { useChoice } from '../select/useChoice.ts'
import { ComboboxContent } from './ComboboxContent.tsx'
import { ComboboxRowsContext } from './comboboxRows.ts'

/** For a list under a button instead of a text field: the same trigger and search as a select's. */
export { SelectTrigger as ComboboxTrigger } from '../select/SelectTrigger.tsx'
export { SelectSearch as ComboboxSearch } from '../select/SelectSearch.tsx'

/** Renders what its function makes of the selected values. */
export const ComboboxValue = BaseCombobox.Value
export const ComboboxGroup = BaseCombobox.Group
export const ComboboxCollection = BaseCombobox.Collection

export type ComboboxProps<Value, Multiple extends boolean | undefined = false, Item = Value> = BaseCombobox.Root.Props<
  Value,
  Multiple,
  Item
> & {
  /** What the user does to the text. The control also writes the name of a choice there, or nothing when its list closes. */
  onTextChange?: (text: string) => void
}

export function Combobox<Value, Multiple extends boolean | undefined = false, Item = Value>(
  props: ComboboxProps<Value, Multiple, Item>,
) {
  const { defaultValue: _defaultValue, onValueChange, onTextChange, children, ...others } = props
  const { multiple, defaultValue, itemToStringLabel, isItemEqualToValue } = props
  const choice = { multiple, defaultValue, itemToStringLabel, isItemEqualToValue }
  const { value, setOwnValue, isChosen, label } = useChoice<Value>(
    'value' in props ? { ...choice, value: props.value } : choice,
  )
  // Groups hold their items in turn.
  const items = ((props.items ?? []) as readonly { items?: unknown[] }[]).flatMap((item) => item.items ?? [item])
  const { drawn, more } = useDrawnRows(items.length, items.findIndex(isChosen))
  const search = findPart(findPart(children, ComboboxContent)?.props.children, SelectSearch)

  const handleValueChange: typeof onValueChange = (next, details) => {
    onValueChange?.(next, details)
    if (!details.isCanceled) setOwnValue(next)
  }
  const root = {
    ...others,
    readOnly: useReadOnly(props.readOnly),
    value,
    onValueChange: handleValueChange,
    ...(onTextChange && {
      onInputValueChange: (text, { reason }) => {
        if (reason === 'input-change' || reason === 'clear-press') onTextChange(text)
      },
    }),
    ...(search && { inputValue: search.props.value, filter: null, autoHighlight: true }),
  } as BaseCombobox.Root.Props<Value, Multiple, Item>

  return (
    <SelectContext value={{ searchable: true, value, label, isChosen }}>
      <ComboboxRowsContext value={more}>
        <BaseCombobox.Root {...root} limit={drawn}>
          {children}
        </BaseCombobox.Root>
      </ComboboxRowsContext>
    </SelectContext>
  )
}
