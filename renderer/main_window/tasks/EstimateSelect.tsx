/*
 * Lets the user pick an estimate from a fixed scale, or none. One compact flag sets the defaults
 * for the look, and callers can still override each of them. The trigger shows the value's own
 * label instead of looking it up among the options.
 */
import { useLingui } from '@lingui/react/macro'
import { TriangleIcon } from '@phosphor-icons/react/Triangle'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent } from '~/ui/select/SelectContent.tsx'
import { SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger } from '~/ui/select/SelectTrigger.tsx'
import { OptionalTooltip } from '~/ui/tooltip/OptionalTooltip.tsx'
import type { TaskSelectLook } from './TaskStatusSelect.tsx'

/** Relative effort: the further apart the numbers, the less they pretend to know. */
export const ESTIMATE_OPTIONS: readonly number[] = [1, 2, 3, 5, 8, 13, 21]

export interface EstimateSelectProps extends TaskSelectLook {
  value: number | null
  onValueChange: (estimate: number | null) => void
  disabled?: boolean
}

/**
 * The defaults of appearance and fullWidth read compact, so it has to stand before them. Compact
 * alone gives a ghost trigger that isn't full width.
 */
export function EstimateSelect({
  value,
  onValueChange,
  disabled,
  compact = false,
  size = 'md',
  appearance = compact ? 'ghost' : 'default',
  fullWidth = !compact,
  contentAlign,
}: EstimateSelectProps) {
  const { t, i18n } = useLingui()
  // Formats by the active locale, for the trigger and the rows alike.
  const labelOf = (points: number) => i18n.number(points)
  // An import may have brought a number that isn't offered here.
  const label = value === null ? null : labelOf(value)
  // The null row is how an estimate is removed again.
  const options = [
    { value: null, label: t`No estimate` },
    ...ESTIMATE_OPTIONS.map((points) => ({ value: points, label: labelOf(points) })),
  ]
  // A value of 4 shows as "4" on the trigger although no row has it. The compact trigger has no
  // placeholder, so it shows its icon when there is no value, and a tooltip says what it sets.
  return (
    <Select value={value} onValueChange={onValueChange} disabled={disabled}>
      <OptionalTooltip content={compact && t`Set estimate`}>
        <SelectTrigger
          {...{ size, appearance, fullWidth }}
          aria-label={t`Set estimate`}
          placeholder={compact ? undefined : t`Estimate`}
          Icon={TriangleIcon}
          renderValue={() => label}
          icon={compact && value === null}
          hideChevron={compact}
        />
      </OptionalTooltip>
      <SelectContent align={contentAlign}>
        {options.map((option) => (
          <SelectItem key={String(option.value)} value={option.value}>
            {option.label}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}
