import { useState, type ReactNode } from 'react'

type ChoiceProps<Value> = {
  /** Labels of values, where the values themselves don't tell. */
  items?: readonly { value: unknown; label: ReactNode }[]
  value?: unknown
  defaultValue?: unknown
  multiple?: boolean
  itemToStringLabel?: (value: Value) => string
  isItemEqualToValue?: (item: Value, value: Value) => boolean
}

/** The value of a select or combobox, whether the caller or the control itself keeps it, and how it reads. */
export function useChoice<Value>(props: ChoiceProps<Value>) {
  const { items, multiple = false, itemToStringLabel, isItemEqualToValue = Object.is } = props
  const [ownValue, setOwnValue] = useState(props.defaultValue)
  const value = ('value' in props ? props.value : ownValue) ?? (multiple ? [] : null)
  const chosen = (multiple ? value : [value]) as Value[]
  const isSame = (a: unknown, b: unknown) =>
    a === null || b === null ? a === b : isItemEqualToValue(a as Value, b as Value)

  const labelOf = (one: Value): ReactNode => {
    const item = items?.find((candidate) => isSame(candidate.value, one))
    if (item) return item.label
    if (one === null || one === '') return null
    if (itemToStringLabel) return itemToStringLabel(one)
    if (typeof one === 'object') return 'label' in one ? String(one.label) : null
    // An id whose item isn't loaded yet tells nobody anything.
    return items ? null : String(one)
  }
  const labels = chosen.map(labelOf)

  return {
    value,
    setOwnValue,
    isChosen: (candidate: unknown) => chosen.some((one) => isSame(candidate, one)),
    label: multiple ? labels.filter(Boolean).join(', ') || null : labels[0],
  }
}
