/*
 * Draws the icon of a status category. The category looks up a label in STATUS_CATEGORY_LABELS,
 * translated on render, and a glyph in the table here; ToneIcon then turns both into a coloured
 * icon that can be read aloud.
 */
import { useLingui } from '@lingui/react/macro'
import { CheckCircleIcon } from '@phosphor-icons/react/CheckCircle'
import { CircleIcon } from '@phosphor-icons/react/Circle'
import { CircleDashedIcon } from '@phosphor-icons/react/CircleDashed'
import { CircleHalfIcon } from '@phosphor-icons/react/CircleHalf'
import { XCircleIcon } from '@phosphor-icons/react/XCircle'
import type { StatusCategory } from '~/api/index.ts'
import { closedSet } from '../../core/vocabulary/closedSet.ts'
import { STATUS_CATEGORY_LABELS } from '../taskLabels.ts'
import { ToneIcon, type ToneGlyph, type ToneIconProps } from './ToneIcon.tsx'

/**
 * The two muted categories are bold outlines, so their shape alone tells them apart; the other
 * three are filled and each has a tone of its own. The last argument picks the glyph of
 * `unstarted` out of the known ones.
 */
export const STATUS_CATEGORY_GLYPHS: Record<StatusCategory, ToneGlyph> = closedSet(
  {
    backlog: { Icon: CircleDashedIcon, weight: 'bold', tone: 'muted' },
    unstarted: { Icon: CircleIcon, weight: 'bold', tone: 'muted' },
    started: { Icon: CircleHalfIcon, weight: 'fill', tone: 'warning' },
    completed: { Icon: CheckCircleIcon, weight: 'fill', tone: 'success' },
    canceled: { Icon: XCircleIcon, weight: 'fill', tone: 'faint' },
  },
  (known) => known.unstarted,
)

interface StatusCategoryIconProps extends Pick<ToneIconProps, 'besideName'> {
  category: StatusCategory
  size?: number
}

export function StatusCategoryIcon({ category, size = 14, ...props }: StatusCategoryIconProps) {
  const { t } = useLingui()
  const label = t(STATUS_CATEGORY_LABELS[category])
  return <ToneIcon {...props} glyph={STATUS_CATEGORY_GLYPHS[category]} label={label} size={size} />
}
