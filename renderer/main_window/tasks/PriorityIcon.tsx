/*
 * Maps each priority to a glyph and draws it with its translated label. The table is exported, so
 * other views can use the same glyphs without this component.
 */
import { useLingui } from '@lingui/react/macro'
import { CellSignalFullIcon } from '@phosphor-icons/react/CellSignalFull'
import { CellSignalLowIcon } from '@phosphor-icons/react/CellSignalLow'
import { CellSignalMediumIcon } from '@phosphor-icons/react/CellSignalMedium'
import { CellSignalNoneIcon } from '@phosphor-icons/react/CellSignalNone'
import { WarningIcon } from '@phosphor-icons/react/Warning'
import type { Priority } from '~/api/index.ts'
import { PRIORITY_LABELS } from './taskLabels.ts'
import { ToneIcon, type ToneGlyph } from './ToneIcon.tsx'

/**
 * Record asks for every priority: a new one in the API type won't compile until it has a glyph
 * here. Urgent differs by shape, fill and tone, while the others share their weight.
 */
export const PRIORITY_GLYPHS: Record<Priority, ToneGlyph> = {
  urgent: { Icon: WarningIcon, weight: 'fill', tone: 'danger' },
  high: { Icon: CellSignalFullIcon, weight: 'bold', tone: 'strong' },
  medium: { Icon: CellSignalMediumIcon, weight: 'bold', tone: 'strong' },
  low: { Icon: CellSignalLowIcon, weight: 'bold', tone: 'strong' },
  none: { Icon: CellSignalNoneIcon, weight: 'bold', tone: 'faint' },
}

export function PriorityIcon({ priority, size = 16 }: { priority: Priority; size?: number }) {
  const { t } = useLingui()
  return <ToneIcon glyph={PRIORITY_GLYPHS[priority]} label={t(PRIORITY_LABELS[priority])} size={size} />
}
