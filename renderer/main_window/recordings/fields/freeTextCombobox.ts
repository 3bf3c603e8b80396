/*
 * Makes a combobox work as a text input with suggestions: typing and picking both end in
 * onQueryChange, and the selected option is derived from the text.
 */
import type { ComboboxProps } from '~/ui/combobox/Combobox.tsx'

interface FreeText<Option> {
  query: string
  onQueryChange: (text: string) => void
  options: readonly Option[]
  keyOf: (option: Option) => string
  labelOf: (option: Option) => string
}

export const isSameText = (a: string, b: string): boolean => a.toLocaleLowerCase() === b.toLocaleLowerCase()

/** Settings of a combobox whose value is the text itself, for which its options are suggestions. */
export function freeTextComboboxProps<Option>({ query, onQueryChange, options, keyOf, labelOf }: FreeText<Option>) {
  const text = query.trim()
  return {
    value: options.find((option) => isSameText(labelOf(option), text)) ?? null,
    inputValue: query,
    // A cleared selection is ignored, so it doesn't wipe the text.
    onValueChange: (option) => option && onQueryChange(labelOf(option)),
    onTextChange: onQueryChange,
    // Compared by key, as callers may build new option objects on each render.
    isItemEqualToValue: (a, b) => keyOf(a) === keyOf(b),
    itemToStringLabel: labelOf,
  } satisfies ComboboxProps<Option>
}
