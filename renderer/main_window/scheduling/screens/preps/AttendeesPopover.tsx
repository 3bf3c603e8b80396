/*
 * Shows the first attendee on a small button and the full list in a popover. The list must not be
 * empty, and its order matters, because the first entry stands for the meeting on the button. In
 * the popover each row pairs a name with a translated response, or with the word for host if the
 * person is the organizer.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { ATTENDEE_RESPONSE_LABELS, type PrepAttendee } from '../../meetingPreps.ts'

/** Shows who invited, and on a press everyone else. */
export function AttendeesPopover({ attendees }: { attendees: PrepAttendee[] }) {
  const { t } = useLingui()
  // The assertion holds only for a list with someone in it; the meeting header draws this
  // component only then. Four attendees show the first name and "+3", while one alone shows no
  // count.
  const first = attendees[0]!
  return (
    <Popover>
      <PopoverTrigger render={<Button variant="ghost" size="sm" style={styles.trigger} />}>
        <UnseenText>{t`Attendees`}</UnseenText>
        <Avatar size="sm" name={first.name} autoColor />
        <Text truncate>{first.name}</Text>
        {attendees.length > 1 && <span>+{attendees.length - 1}</span>}
      </PopoverTrigger>
      <PopoverContent align="start" aria-label={t`Attendees`} style={styles.popup}>
        <ul {...stylex.props(styles.list)}>
          {attendees.map(({ key, name, isOrganizer, response }) => (
            <li key={key} {...stylex.props(styles.row)}>
              <Avatar size="sm" name={name} autoColor />
              <Text variant="body2" truncate>
                {name}
              </Text>
              <Text variant="body3" color="textTertiary" style={styles.end}>
                {isOrganizer ? t`Host` : t(ATTENDEE_RESPONSE_LABELS[response])}
              </Text>
            </li>
          ))}
        </ul>
      </PopoverContent>
    </Popover>
  )
}

/**
 * The trigger's negative margins cancel its padding, so its content lines up with the facts around
 * it while its ground reaches further out. In a row, the auto margin pushes the response to the
 * far end, and a long name is cut before it.
 */
const styles = stylex.create({
  // Its margins make the box around it narrower than it is.
  trigger: {
    flexShrink: 0,
    minWidth: 0,
    maxWidth: 'calc(100% + 2px)',
    marginInline: `calc(-1 * ${spacing.sm})`,
    paddingInline: spacing.sm,
  },
  popup: { width: 280, padding: spacing.md },
  list: { display: 'flex', flexDirection: 'column', gap: spacing.half, margin: 0, padding: 0, listStyleType: 'none' },
  row: { display: 'flex', alignItems: 'center', gap: spacing.sm, minHeight: 28 },
  end: { flexShrink: 0, marginInlineStart: 'auto' },
})
