/*
 * Builds a whole select from one array: the same `items` go to `Select` and become the rows, and
 * the props not used here go to the button.
 */
import type { ReactNode } from 'react'
import { Select } from './Select.tsx'
import { SelectContent, type SelectContentProps } from './SelectContent.tsx'
import { SelectItem } from './SelectRows.tsx'
import { SelectTrigger, type SelectTriggerProps } from './SelectTrigger.tsx'

export interface OptionSelectProps<Value> extends Omit<SelectTriggerProps, 'value' | 'onChange'> {
  items: readonly { value: Value; label: string; leading?: ReactNode }[]
  value: Value
  onValueChange: (value: Value) => void
  /** How the list is aligned to the button. */
  align?: SelectContentProps['align']
}

/** A select over a few texts that are all known. */
export function OptionSelect<Value extends string | number | null>(props: OptionSelectProps<Value>) {
  const { items, value, onValueChange, align, disabled, ...trigger } = props
  // Narrows what the select reports to a value of the list. With the values 'a' and 'b' a null is
  // dropped and never reaches `onValueChange`; if null is itself the value of an item, it passes.
  const isOption = (next: Value | null): next is Value => items.some((item) => item.value === next)
  return (
    <Select<Value>
      items={items}
      value={value}
      onValueChange={(next) => isOption(next) && onValueChange(next)}
      disabled={disabled}
    >
      <SelectTrigger {...trigger} />
      <SelectContent align={align}>
        {items.map((item) => (
          <SelectItem key={item.value} value={item.value} leading={item.leading}>
            {item.label}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}
