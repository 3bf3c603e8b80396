/*
 * Shows the state of the desktop app's update in the sidebar, and its children whenever the state
 * has no entry in the table below. The status is mirrored from the updates object, and the same
 * object receives the restart or the new check when the button is pressed. Whether an entry has an
 * action decides between a button and a progress bar, and the icon rail has a smaller form of
 * each.
 */
import type { ReactNode } from 'react'
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import { DownloadSimpleIcon } from '@phosphor-icons/react/DownloadSimple'
import { WarningIcon } from '@phosphor-icons/react/Warning'
import * as stylex from '@stylexjs/stylex'
import type { UpdateStatus } from '~/bridge/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import type { IconGlyph } from '~/ui/icon.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { Progress } from '~/ui/progress/Progress.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { useSidebar } from '~/ui/sidebar/sidebarContext.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { useDesktopUpdates } from '../../core/desktop/contexts.ts'
import { useMirroredState } from '../../core/desktop/mirroredState.ts'

interface Entry {
  Icon: IconGlyph
  title: MessageDescriptor
  /** What the user can do; a download only takes its time. */
  action?: MessageDescriptor
}

/**
 * Partial on purpose of the lookup: a status without an entry here leaves the children in place.
 * The texts are descriptors, because this table is built once on load, and they are translated
 * only when the banner renders.
 */
const UPDATE_BANNER_ENTRIES: Partial<Record<UpdateStatus, Entry>> = {
  downloading: { Icon: DownloadSimpleIcon, title: msg`Downloading update` },
  ready: { Icon: ArrowClockwiseIcon, title: msg`Update ready`, action: msg`Restart to update` },
  error: { Icon: WarningIcon, title: msg`Couldn't update Tavrin`, action: msg`Retry update` },
}

/** Takes the place of its children while there is something to say about an update. */
export function UpdateBanner({ children }: { children?: ReactNode }) {
  const { t } = useLingui()
  const { isIconRail } = useSidebar()
  const updates = useDesktopUpdates()
  const status = useMirroredState(updates)
  // No status yet and a status without an entry both end up undefined, and the children are
  // returned below.
  const entry = status && UPDATE_BANNER_ENTRIES[status]
  if (!entry) return children

  const { Icon } = entry
  // Undefined for a download, which sends it past the rail button and on to the progress bar.
  const action = entry.action && t(entry.action)
  // Of the entries with an action only two exist, so whatever isn't ready is an error here, and
  // retrying means checking again. Another entry with an action would also run the check unless it
  // gets its own case.
  const act = () => void (status === 'ready' ? updates.restart() : updates.check())
  // The rail has no space for text, so the action becomes the button's accessible name and its
  // tooltip. A download in the rail has no action and falls through to the card, in its compact
  // form.
  if (isIconRail && action) {
    return (
      <TooltipRoot>
        <TooltipTrigger
          render={
            <Button
              variant="outline"
              size="sm"
              Icon={Icon}
              aria-label={action}
              onClick={act}
              style={[styles.rail, status === 'error' && styles.warning]}
            />
          }
        />
        <TooltipPopup side="right">{action}</TooltipPopup>
      </TooltipRoot>
    )
  }
  return (
    <div aria-live="polite" {...stylex.props(styles.card, isIconRail && styles.compact)}>
      <Row align="center" gap="sm" justify={isIconRail ? 'center' : 'start'}>
        <Icon aria-hidden {...stylex.props(iconSizeStyles.md, status === 'error' && styles.warning)} />
        {!isIconRail && (
          <Text variant="label2" color="textPrimary">
            {t(entry.title)}
          </Text>
        )}
      </Row>
      {action ? (
        <Button variant="outline" size="sm" onClick={act}>
          {action}
        </Button>
      ) : (
        <Progress value={null} aria-label={t(entry.title)} />
      )}
    </div>
  )
}

/**
 * Where several of these are combined, the later one wins: compact comes after card and replaces
 * its padding.
 */
const styles = stylex.create({
  card: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.md,
    marginBottom: spacing.sm,
    padding: spacing.md,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.lg,
    backgroundColor: colors.bgBase,
    color: colors.textSecondary,
  },
  compact: { width: spacing.xl4, padding: spacing.xs },
  rail: { alignSelf: 'flex-start', marginInline: spacing.half, marginBottom: spacing.sm },
  warning: { color: colors.warning },
})
