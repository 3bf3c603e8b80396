/*
 * Lays out one line of an activity feed: an indicator, then the sentence, then the time. The feeds
 * choose the indicator, such as an icon or the avatar of whoever acted, and pass the sentence as
 * children. The time is shown relative to now, with the full date and time in a tooltip.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { formatDateTime } from '~/ui/format/format.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import { typographyStyles } from '~/ui/scales.ts'
import { colors, iconSizes, sizes, spacing } from '~/ui/tokens.stylex'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { useTimeAgo } from '../../core/useTimeAgo.ts'
import type { ActivityUser } from './ActivityActorName.tsx'

export interface ActivityLineProps {
  indicator: ReactNode
  /**
   * Must be a string that `Date` can parse; it also becomes the `dateTime` of the time element.
   */
  createdAt: string
  /** The sentence. */
  children: ReactNode
}

export const ActivityLine = ({ indicator, createdAt, children }: ActivityLineProps) => (
  <div {...stylex.props(styles.line)}>
    <span {...stylex.props(styles.slot)}>{indicator}</span>
    <span {...stylex.props(typographyStyles.body2, styles.sentence)}>{children}</span>
    <ActivityTime createdAt={createdAt} />
  </div>
)

function ActivityTime({ createdAt }: { createdAt: string }) {
  const { i18n } = useLingui()
  return (
    <TooltipRoot>
      <TooltipTrigger render={<time dateTime={createdAt} {...stylex.props(typographyStyles.body3, styles.time)} />}>
        {useTimeAgo(createdAt)}
      </TooltipTrigger>
      <TooltipPopup>{formatDateTime(new Date(createdAt), i18n)}</TooltipPopup>
    </TooltipRoot>
  )
}

export const ActivityIcon = ({ Icon }: { Icon: IconGlyph }) => <Icon aria-hidden {...stylex.props(styles.icon)} />

/**
 * Without a user, as when the assistant acted alone, the name falls back to `?` and the automatic
 * colour is off.
 */
export const ActivityAvatar = ({ user }: { user: ActivityUser }) => (
  <Avatar size="sm" name={user?.name ?? '?'} src={user?.avatar_url} autoColor={user !== null} />
)

/**
 * The slot is as wide as a small avatar and doesn't shrink, so sentences start at the same place
 * after an icon or an avatar.
 */
const styles = stylex.create({
  line: { display: 'flex', alignItems: 'center', gap: spacing.md, width: '100%', minHeight: 28 },
  slot: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    width: sizes.avatarSm,
    color: colors.textTertiary,
  },
  icon: { width: iconSizes.sm, height: iconSizes.sm },
  sentence: { flexGrow: 1, flexShrink: 1, minWidth: 0, overflowWrap: 'anywhere', color: colors.textSecondary },
  time: { flexShrink: 0, whiteSpace: 'nowrap', color: colors.textTertiary },
})
