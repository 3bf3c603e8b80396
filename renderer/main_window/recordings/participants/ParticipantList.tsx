/*
 * Renders the participants in two groups: those of the recording first, then those known from the
 * calendar event under a heading of their own. Inside a group the order is that of the prop, so
 * the caller has to sort. The remaining props go unchanged to each row, which marks the current
 * user and the host.
 */
import { useLingui } from '@lingui/react/macro'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes, spacing } from '~/ui/tokens.stylex'
import type { ParticipantListEntry } from './participantList.ts'

export interface ParticipantListProps {
  participants: ParticipantListEntry[]
  currentUserId: Id
  /**
   * Without it no row gets a remove button, and the list is for reading only.
   */
  onRemove?: (participant: ParticipantListEntry) => void
  /**
   * The buttons stay visible and focusable, so the keyboard focus isn't lost while removing is
   * held back.
   */
  removeDisabled?: boolean
}

/** People who took part, those of the calendar event apart. */
export function ParticipantList({ participants, ...row }: ParticipantListProps) {
  const { t } = useLingui()
  if (participants.length === 0) return null
  const rowsOf = (source: ParticipantListEntry['source']) =>
    participants
      .filter((participant) => participant.source === source)
      .map((participant) => <ParticipantRow key={participant.key} participant={participant} {...row} />)
  // Built before the markup because the heading is shown only if this group has rows.
  const invited = rowsOf('calendar')
  return (
    <ul {...stylex.props(styles.list)}>
      {rowsOf('recording')}
      {invited.length > 0 && (
        <li {...stylex.props(styles.heading)}>
          <Text variant="caption" color="textTertiary">{t`Calendar event`}</Text>
        </li>
      )}
      {invited}
    </ul>
  )
}

type ParticipantRowProps = Omit<ParticipantListProps, 'participants'> & { participant: ParticipantListEntry }

/**
 * Removal needs three things at once: a handler, an entry of the recording, and its removable
 * flag. A calendar entry gets no button whatever its flag says.
 */
function ParticipantRow({ participant, currentUserId, onRemove, removeDisabled }: ParticipantRowProps) {
  const { t } = useLingui()
  const { name, avatarUrl, userId, isHost, source, removable } = participant
  return (
    <li {...stylex.props(styles.row)}>
      <Avatar size="sm" name={name} src={avatarUrl} autoColor />
      <Text variant="body2" truncate>
        {name}
      </Text>
      {userId === currentUserId && <Text variant="body3" color="textTertiary" style={styles.mark}>{t`(me)`}</Text>}
      {isHost && <Text variant="body3" color="textTertiary" style={styles.mark}>{t`Host`}</Text>}
      {onRemove && source === 'recording' && removable && (
        <span {...stylex.props(styles.remove)}>
          <IconButton
            size="xs"
            Icon={XIcon}
            label={t`Remove participant`}
            disabled={removeDisabled}
            focusableWhenDisabled
            onClick={() => onRemove(participant)}
          />
        </span>
      )}
    </li>
  )
}

/**
 * minWidth 0 lets a long name truncate, while marks and button keep their size; the auto margin
 * pushes the button to the end of the row.
 */
const styles = stylex.create({
  list: { display: 'flex', flexDirection: 'column', margin: 0, padding: 0, listStyleType: 'none' },
  heading: { paddingBlockStart: spacing.md, paddingBlockEnd: spacing.xs },
  row: { display: 'flex', alignItems: 'center', gap: spacing.md, minWidth: 0, minHeight: sizes.controlSm },
  mark: { flexShrink: 0 },
  remove: { flexShrink: 0, marginInlineStart: 'auto' },
})
