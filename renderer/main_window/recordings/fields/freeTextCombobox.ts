import type { ComboboxProps } from '~/ui/combobox/Combobox.tsx'

interface FreeText<Option> {
  query: string
  onQueryChange: (text: string) => void
  options: readonly Option[]
  keyOf: (option: Option) => string
  labelOf: (option: Option) => string
}

/** Only these are the user's own; the control also writes the text of a choice into its field. */
const TYPED: ReadonlySet<string> = new Set(['input-change', 'input-clear', 'clear-press'])

export const isSameText = (a: string, b: string): boolean => a.toLocaleLowerCase() === b.toLocaleLowerCase()

/** Settings of a combobox whose value is the text itself, for which its options are suggestions. */
export function freeTextComboboxProps<Option>({ query, onQueryChange, options, keyOf, labelOf }: FreeText<Option>) {
  const text = query.trim()
  return {
    value: options.find((option) => isSameText(labelOf(option), text)) ?? null,
    inputValue: query,
    onValueChange: (option) => option && onQueryChange(labelOf(option)),
    onInputValueChange: (typed, { reason }) => TYPED.has(reason) && onQueryChange(typed),
    isItemEqualToValue: (a, b) => keyOf(a) === keyOf(b),
    itemToStringLabel: labelOf,
  } satisfies ComboboxProps<Option>
}
