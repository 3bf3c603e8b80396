import { useState } from 'react'

export interface FieldValueProps<Value> {
  /** A field that is given this property, even without a value, shows what it is given. */
  value?: Value | null
  defaultValue?: Value | null
  onValueChange?: (value: Value | undefined) => void
}

export function useFieldValue<Value>(props: FieldValueProps<Value>) {
  const [own, setOwn] = useState(props.defaultValue)
  const controlled = 'value' in props
  const change = (value: Value | undefined) => {
    if (!controlled) setOwn(() => value)
    props.onValueChange?.(value)
  }
  return [(controlled ? props.value : own) ?? undefined, change] as const
}
