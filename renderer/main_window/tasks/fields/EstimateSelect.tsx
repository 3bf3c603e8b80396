/*
 * Lets the member choose one of a fixed set of estimates, or none. The value is the owner's: it
 * goes into the select and each choice comes back through `onValueChange`. The compact form
 * changes the look of the trigger, not the choices.
 */
import { useLingui } from '@lingui/react/macro'
import { TriangleIcon } from '@phosphor-icons/react/Triangle'
import * as stylex from '@stylexjs/stylex'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent } from '~/ui/select/SelectContent.tsx'
import { SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger } from '~/ui/select/SelectTrigger.tsx'
import { colors } from '~/ui/tokens.stylex'
import type { FieldSelectLook } from './StatusSelect.tsx'

/** Relative effort: the larger the numbers, the less they pretend to know. */
export const ESTIMATE_OPTIONS: readonly number[] = [1, 2, 3, 5, 8, 13, 21]

export const EstimateIcon = () => <TriangleIcon aria-hidden {...stylex.props(iconSizeStyles.sm, styles.icon)} />

export interface EstimateSelectProps extends FieldSelectLook {
  /**
   * Null, not 0, stands for no estimate, both here and in what `onValueChange` reports.
   */
  value: number | null
  onValueChange: (estimate: number | null) => void
  disabled?: boolean
}

/**
 * The defaults of `appearance` and `fullWidth` read `compact`, so it has to come before them.
 * Compact alone gives a ghost trigger that isn't full width; an explicit prop still wins over
 * either.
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
  defaultOpen,
}: EstimateSelectProps) {
  const { t } = useLingui()
  // In compact form `icon` is set only while the value is null; with an estimate of 5 it is false.
  // `PrioritySelect` differs, setting it whenever it is compact.
  return (
    <Select {...{ value, onValueChange, disabled, defaultOpen }}>
      <SelectTrigger
        {...{ size, appearance, fullWidth }}
        aria-label={t`Set estimate`}
        data-hint={compact ? t`Set estimate` : undefined}
        placeholder={t`Estimate`}
        leading={<EstimateIcon />}
        icon={compact && value === null}
        hideChevron={compact}
      />
      <SelectContent align={contentAlign}>
        <SelectItem value={null}>{t`No estimate`}</SelectItem>
        {ESTIMATE_OPTIONS.map((points) => (
          <SelectItem key={points} value={points}>
            {points}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}

const styles = stylex.create({ icon: { color: colors.textTertiary } })
