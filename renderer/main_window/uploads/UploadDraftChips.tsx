/*
 * Shows related items, the calendar event and the participants of an upload as chips, each with a
 * popover for changing them. None of the three keeps its value: it comes from the parent, and each
 * change goes back as a complete new value. They share PopoverChip, which ties a chip to its
 * popover and names the popup after the chip's placeholder.
 */
import type { ReactNode } from 'react'
import { Plural, useLingui } from '@lingui/react/macro'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { LinkIcon } from '@phosphor-icons/react/Link'
import { UsersIcon } from '@phosphor-icons/react/Users'
import * as stylex from '@stylexjs/stylex'
import type { ContextItem, ExternalCalendarEvent, Id } from '~/api/index.ts'
import { Chip, type ChipProps } from '~/ui/field/Chip.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { useSession } from '../core/session/session.ts'
import { contextItemEntityId } from '../entities/contextItems.ts'
import { ContextItemsPanel } from '../entities/ContextItemsPanel.tsx'
import { CalendarEventPicker } from '../recordings/CalendarEventPicker.tsx'
import { CalendarEventRow } from '../recordings/CalendarEventRow.tsx'
import { ParticipantAdder } from '../recordings/participants/ParticipantAdder.tsx'
import { ParticipantList } from '../recordings/participants/ParticipantList.tsx'
import type { ParticipantListEntry } from '../recordings/participants/participantList.ts'
import { conferenceFromCalendarConference } from '../live/conferences.ts'

interface ControlProps {
  workspaceId: Id
}

/** A chip whose picker stays open while the user goes on choosing. */
const PopoverChip = ({ text, children, ...chip }: ChipProps & { text: ReactNode }) => (
  <Popover>
    <PopoverTrigger render={<Chip {...chip}>{text}</Chip>} />
    <PopoverContent align="start" aria-label={String(chip.placeholder)} style={styles.popup}>
      {children}
    </PopoverContent>
  </Popover>
)

interface RelatedItemsFieldProps extends ControlProps {
  value: ContextItem[]
  onValueChange: (items: ContextItem[]) => void
}

export function RelatedItemsField({ workspaceId, value, onValueChange }: RelatedItemsFieldProps) {
  const { t } = useLingui()
  // Items are matched by their entity id and not as objects, so an equal item held as another
  // object is removed too. The filter makes a new array and leaves the parent's untouched.
  const remove = (item: ContextItem) =>
    onValueChange(value.filter((other) => contextItemEntityId(other) !== contextItemEntityId(item)))
  // The count is worded by its plural form: 1 gives "1 related item" and 3 gives "3 related
  // items".
  return (
    <PopoverChip
      value={value}
      placeholder={t`Related`}
      Icon={LinkIcon}
      text={<Plural value={value.length} one="# related item" other="# related items" />}
    >
      <ContextItemsPanel
        workspaceId={workspaceId}
        title={t`Related`}
        pickerTitle={t`Add related item`}
        items={value}
        onAdd={(item) => onValueChange([...value, item])}
        onRemove={remove}
      />
    </PopoverChip>
  )
}

interface CalendarEventFieldProps extends ControlProps {
  /**
   * Null stands for no event, and is also what removing one reports.
   */
  event: ExternalCalendarEvent | null
  onEventChange: (event: ExternalCalendarEvent | null) => void
}

export function CalendarEventField({ workspaceId, event, onEventChange }: CalendarEventFieldProps) {
  const { t } = useLingui()
  // Without an event this is asked about undefined. When a conference is found, its logo takes the
  // place of the calendar icon, so the chip is given one of the two and not both.
  const conference = conferenceFromCalendarConference(event?.conference)
  // An event with an empty title is shown as untitled, as || also passes over an empty string. The
  // popover has either the picker or the chosen event, so there is at most one event, and
  // replacing it means removing it first.
  return (
    <PopoverChip
      value={event}
      placeholder={t`Calendar event`}
      Icon={conference ? undefined : CalendarBlankIcon}
      leading={conference && <img src={conference.logo} alt="" aria-hidden {...stylex.props(styles.logo)} />}
      text={event?.title || t`Untitled event`}
    >
      {event ? (
        <CalendarEventRow event={event} onRemove={() => onEventChange(null)} />
      ) : (
        <CalendarEventPicker workspaceId={workspaceId} onSelect={onEventChange} />
      )}
    </PopoverChip>
  )
}

interface ParticipantsFieldProps extends ControlProps {
  participants: ParticipantListEntry[]
  onParticipantsChange: (participants: ParticipantListEntry[]) => void
}

export function ParticipantsField(props: ParticipantsFieldProps) {
  const { workspaceId, participants, onParticipantsChange } = props
  const { t } = useLingui()
  const { user } = useSession().session
  // The adder can hand over several people at once, so they are spread onto the end of the list.
  // Removal goes by key, which therefore has to be unique within the list, or one press would take
  // out more than one entry.
  return (
    <PopoverChip
      value={participants}
      placeholder={t`Participants`}
      Icon={UsersIcon}
      text={<Plural value={participants.length} one="# person" other="# people" />}
    >
      <Column align="stretch" gap="md">
        <ParticipantAdder
          workspaceId={workspaceId}
          participants={participants}
          onAdd={(added) => onParticipantsChange([...participants, ...added])}
        />
        <ParticipantList
          participants={participants}
          currentUserId={user.id}
          onRemove={({ key }) => onParticipantsChange(participants.filter((entry) => entry.key !== key))}
        />
      </Column>
    </PopoverChip>
  )
}

/**
 * The two limits shrink a logo without distorting it: one of 112 by 14 pixels is drawn at 56 by 7.
 */
const styles = stylex.create({
  popup: { width: 320 },
  logo: { display: 'block', maxHeight: 14, maxWidth: 56, objectFit: 'contain' },
})
