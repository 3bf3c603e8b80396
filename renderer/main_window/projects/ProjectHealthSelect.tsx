/*
 * Lets the user pick one of the known healths of a project. The caller holds the value: a pick
 * goes out through onValueChange, and the trigger changes only when the new value comes back as a
 * prop. Icons, tones and labels come from the tables in projectLabels.ts, so the trigger and the
 * rows agree.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { ProjectHealth } from '~/api/index.ts'
import { iconSizeStyles, textColorStyles } from '~/ui/scales.ts'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent, type SelectContentProps } from '~/ui/select/SelectContent.tsx'
import { SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger, type SelectTriggerProps } from '~/ui/select/SelectTrigger.tsx'
import { SelectValue } from '~/ui/select/SelectValue.tsx'
import { PROJECT_HEALTHS, PROJECT_HEALTH_ICONS, PROJECT_HEALTH_LABELS, PROJECT_HEALTH_TONES } from './projectLabels.ts'

export interface ProjectHealthSelectProps extends Pick<SelectTriggerProps, 'size' | 'appearance' | 'fullWidth'> {
  /**
   * Required, since the select has no row for an unset health.
   */
  value: ProjectHealth
  onValueChange: (health: ProjectHealth) => void
  disabled?: boolean
  contentAlign?: SelectContentProps['align']
}

export function ProjectHealthSelect({
  value,
  onValueChange,
  disabled,
  size = 'sm',
  appearance = 'ghost',
  fullWidth = false,
  contentAlign,
}: ProjectHealthSelectProps) {
  const { t } = useLingui()
  // Shared by the trigger, which asks for 'md', and the rows, which ask for 'sm'. The icon is
  // hidden from screen readers because the label next to it says the same.
  const icon = (health: ProjectHealth, iconSize: 'sm' | 'md') => {
    const Icon = PROJECT_HEALTH_ICONS[health]
    return (
      <Icon aria-hidden {...stylex.props(iconSizeStyles[iconSize], textColorStyles[PROJECT_HEALTH_TONES[health]])} />
    )
  }
  // An empty value from the select is dropped before it reaches the caller, whose callback takes
  // nothing but a health.
  return (
    <Select
      items={PROJECT_HEALTHS.map((health) => ({ value: health, label: t(PROJECT_HEALTH_LABELS[health]) }))}
      value={value}
      onValueChange={(next) => next && onValueChange(next)}
      disabled={disabled}
    >
      <SelectTrigger
        {...{ size, appearance, fullWidth }}
        aria-label={t`Set health`}
        renderValue={() => (
          <SelectValue leading={icon(value, 'md')} style={textColorStyles[PROJECT_HEALTH_TONES[value]]}>
            {t(PROJECT_HEALTH_LABELS[value])}
          </SelectValue>
        )}
      />
      <SelectContent align={contentAlign}>
        {PROJECT_HEALTHS.map((health) => (
          <SelectItem key={health} value={health} leading={icon(health, 'sm')}>
            {t(PROJECT_HEALTH_LABELS[health])}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}
