/*
 * Shows the health of a project as an icon with a label, either as inline text or as a badge. The
 * inline form puts the age of the update next to it, while the badge keeps the date in a tooltip.
 * Both fall back to a neutral "No updates" when there is no health, and then show no time even if
 * one was passed.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { MinusCircleIcon } from '@phosphor-icons/react/MinusCircle'
import * as stylex from '@stylexjs/stylex'
import type { ProjectHealth, Timestamp } from '~/api/index.ts'
import { Badge } from '~/ui/badge/Badge.tsx'
import { formatShortDate } from '~/ui/format/date.ts'
import { formatCompactDuration } from '~/ui/format/format.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { OptionalTooltip } from '~/ui/tooltip/OptionalTooltip.tsx'
import {
  PROJECT_HEALTH_BADGE_VARIANTS,
  PROJECT_HEALTH_ICONS,
  PROJECT_HEALTH_LABELS,
  PROJECT_HEALTH_TONES,
} from './projectLabels.ts'

export interface ProjectHealthBadgeProps {
  /** Nothing for a project without updates. */
  health?: ProjectHealth | null
  /** When the update was posted that tells the health. */
  createdAt?: Timestamp | null
  /**
   * The default is the inline text with the age; 'badge' is the small one with the tooltip.
   */
  appearance?: 'display' | 'badge'
}

export function ProjectHealthBadge({ health, createdAt, appearance = 'display' }: ProjectHealthBadgeProps) {
  const { t, i18n } = useLingui()
  const Icon = health ? PROJECT_HEALTH_ICONS[health] : MinusCircleIcon
  const label = health ? t(PROJECT_HEALTH_LABELS[health]) : t`No updates`

  if (appearance === 'badge') {
    // Stays empty unless both health and time are there, which leaves the tooltip without content.
    const updatedDate = health && createdAt && formatShortDate(i18n, createdAt)
    return (
      <OptionalTooltip content={updatedDate && t`Updated ${updatedDate}`}>
        <Badge size="sm" variant={health ? PROJECT_HEALTH_BADGE_VARIANTS[health] : 'neutral'} Icon={Icon}>
          {label}
        </Badge>
      </OptionalTooltip>
    )
  }
  return (
    <span {...stylex.props(styles.display)}>
      <Text variant="body2" color={health ? PROJECT_HEALTH_TONES[health] : 'textTertiary'} style={styles.display}>
        <Icon aria-hidden {...stylex.props(iconSizeStyles.md)} />
        {label}
      </Text>
      {health && createdAt && <UpdateAge createdAt={createdAt} />}
    </span>
  )
}

/** As old as it was when it came into view: a table of counting clocks would never rest. */
function UpdateAge({ createdAt }: { createdAt: Timestamp }) {
  const { t, i18n } = useLingui()
  // Date.now is passed uncalled, so React runs it once on mount and later renders keep the same
  // moment.
  const [shownAt] = useState(Date.now)
  // A time ahead of this machine's clock would give a negative age, so it counts as 0. An update
  // 59.9 seconds old gives 59 and reads "now"; from 60 on the duration is formatted.
  const seconds = Math.max(0, Math.floor((shownAt - Date.parse(createdAt)) / 1000))
  return (
    <Text variant="body3" color="textTertiary">
      {seconds < 60 ? t`now` : formatCompactDuration(seconds, i18n.locale)}
    </Text>
  )
}

const styles = stylex.create({
  display: { display: 'inline-flex', alignItems: 'center', gap: spacing.sm, whiteSpace: 'nowrap' },
})
