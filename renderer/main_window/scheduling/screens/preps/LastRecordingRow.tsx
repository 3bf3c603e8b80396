/*
 * Draws a row that links to the recording of the previous meeting, with its title and start time.
 * The recording can't be null here, so the caller decides whether there is a row at all. The
 * workspace's key from the session goes into the link.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { MeetingPrep } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { formatShortDateTime } from '~/ui/format/date.ts'
import { Text } from '~/ui/text/Text.tsx'
import { truncateStyles } from '~/ui/text/truncate.ts'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { recordingPath } from '../../../core/links.ts'
import { AppLink } from '../../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../../core/session/session.ts'

/** Leads to how the meeting went the last time. */
export function LastRecordingRow({ recording }: { recording: NonNullable<MeetingPrep['last_recording']> }) {
  const { i18n } = useLingui()
  const { url_key } = useWorkspace()
  // The button is drawn as a link, which nativeButton={false} tells it, so that it doesn't expect
  // a real button element.
  return (
    <div {...stylex.props(styles.row)}>
      <Text variant="body3" color="textSecondary" style={styles.fixed}>
        <Trans>From last</Trans>
      </Text>
      <Button
        variant="link"
        size="sm"
        nativeButton={false}
        style={styles.link}
        render={<AppLink href={recordingPath(url_key, recording.id)} />}
      >
        <span {...stylex.props(truncateStyles.line)}>{recording.title}</span>
      </Button>
      <Text variant="body3" color="textTertiary" style={[styles.fixed, styles.end]}>
        {formatShortDateTime(recording.start_time, i18n)}
      </Text>
    </div>
  )
}

/**
 * Only the title may shrink. The label and the date keep their width, and the auto margin holds
 * the date at the end even after a short title.
 */
const styles = stylex.create({
  row: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.sm,
    marginTop: spacing.xl,
    paddingBlock: spacing.sm,
    paddingInline: spacing.lg,
    borderRadius: radii.lg,
    backgroundColor: colors.bgMuted,
  },
  fixed: { flexShrink: 0 },
  link: { flexShrink: 1, minWidth: 0 },
  end: { marginInlineStart: 'auto' },
})
