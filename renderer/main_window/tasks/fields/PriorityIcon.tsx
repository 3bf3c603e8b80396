/*
 * Maps each priority to a glyph and draws it with its translated label. The map is exported, so
 * the glyphs can also be used without the component.
 */
import { useLingui } from '@lingui/react/macro'
import { WarningIcon } from '@phosphor-icons/react/Warning'
import type { Priority } from '~/api/index.ts'
import { closedSet } from '../../core/vocabulary/closedSet.ts'
import { HighBars, LowBars, MediumBars, NoBars } from './priorityBars.tsx'
import { PRIORITY_LABELS } from '../taskLabels.ts'
import { ToneIcon, type ToneGlyph, type ToneIconProps } from './ToneIcon.tsx'

/**
 * The type demands an entry for every `Priority`, and the callback hands `closedSet` the glyph of
 * `none`.
 */
export const PRIORITY_GLYPHS: Record<Priority, ToneGlyph> = closedSet(
  {
    urgent: { Icon: WarningIcon, weight: 'fill', tone: 'danger' },
    high: { Icon: HighBars, weight: 'regular', tone: 'strong' },
    medium: { Icon: MediumBars, weight: 'regular', tone: 'strong' },
    low: { Icon: LowBars, weight: 'regular', tone: 'strong' },
    none: { Icon: NoBars, weight: 'regular', tone: 'faint' },
  },
  (known) => known.none,
)

interface PriorityIconProps extends Pick<ToneIconProps, 'besideName'> {
  priority: Priority
  size?: number
}

/**
 * The default of 16 serves the trigger of `PrioritySelect`, whose rows ask for 14. `besideName`
 * passes through to `ToneIcon`.
 */
export function PriorityIcon({ priority, size = 16, ...props }: PriorityIconProps) {
  const { t } = useLingui()
  return <ToneIcon {...props} glyph={PRIORITY_GLYPHS[priority]} label={t(PRIORITY_LABELS[priority])} size={size} />
}
