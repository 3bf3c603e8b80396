import type { ReactNode } from 'react'
import type { IconGlyph } from '~/ui/icon.ts'
import type { SelectContentProps } from '~/ui/select/SelectContent.tsx'
import type { SelectTriggerProps } from '~/ui/select/SelectTrigger.tsx'

/** With `filter` a picker also offers not to filter. */
export type PickerIntent = 'select' | 'filter'

/** How the pickers of members and teams look. */
export interface PickerLook extends Pick<SelectTriggerProps, 'size' | 'appearance' | 'fullWidth'> {
  placeholder?: string
  /** A small button that says what it is in its tooltip. */
  compact?: boolean
  disabled?: boolean
  contentAlign?: SelectContentProps['align']
}

interface TriggerContent {
  label: string | undefined
  /** Stands in a chip that has no value yet. */
  EmptyIcon?: IconGlyph
  children: ReactNode
}

export function pickerTrigger(
  { compact = false, size = 'md', appearance = compact ? 'ghost' : 'default', fullWidth = !compact }: PickerLook,
  { label, EmptyIcon, children }: TriggerContent,
): SelectTriggerProps {
  return {
    size,
    appearance,
    fullWidth,
    'aria-label': label,
    placeholder: label,
    hideChevron: compact,
    Icon: appearance === 'chip' ? EmptyIcon : undefined,
    renderValue: () => children,
    'data-hint': compact ? label : undefined,
  }
}
