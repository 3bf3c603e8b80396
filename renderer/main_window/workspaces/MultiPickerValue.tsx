import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '~/ui/icon.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { SelectValue } from '~/ui/select/SelectValue.tsx'

interface MultiPickerValueProps {
  Icon: IconGlyph
  label: string
  /** The names of the chosen ones that are loaded. */
  names: string[]
  count: number
  compact: boolean
  hideIcon?: boolean
}

/** The names of those who are chosen; their number where there is no room or no name. */
export function MultiPickerValue({ Icon, label, names, count, compact, hideIcon = false }: MultiPickerValueProps) {
  if (names.length > 0) return <SelectValue>{names.join(', ')}</SelectValue>
  const icon = (
    <span {...(compact && { role: 'img', 'aria-label': label })} {...stylex.props(styles.icon)}>
      <Icon aria-hidden {...stylex.props(iconSizeStyles.md)} />
    </span>
  )
  return (
    <SelectValue value={count || null} placeholder={!compact && label} leading={!hideIcon && icon}>
      {count > 0 && count}
    </SelectValue>
  )
}

const styles = stylex.create({ icon: { display: 'inline-flex' } })
