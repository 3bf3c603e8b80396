/*
 * Shows the calendar event linked to a recording, and lets those who may do so link, change or
 * unlink it. The event on the recording and a local picking flag together choose between the
 * details and the picker. Changes go through one hook, which reports failures and answers with
 * true or false, so the panel can decide whether to close the picker.
 */
import { useRef, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowLeftIcon } from '@phosphor-icons/react/ArrowLeft'
import { LinkBreakIcon } from '@phosphor-icons/react/LinkBreak'
import { MapPinIcon } from '@phosphor-icons/react/MapPin'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import * as stylex from '@stylexjs/stylex'
import type { ExternalCalendarEvent, Recording } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Separator } from '~/ui/layout/Separator.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { conferenceFromUrl } from '../../../live/conferences.ts'
import { useAssignRecordingCalendarEvent, useClearRecordingCalendarEvent } from '../../../scheduling/calendarHooks.ts'
import { CalendarEventPicker } from '../../CalendarEventPicker.tsx'
import { CalendarEventText } from '../../CalendarEventSummary.tsx'
import { CalendarEventIcon } from './CalendarEventIcon.tsx'

interface CalendarEventPanelProps {
  recording: Recording
  canAssign: boolean
}

export function CalendarEventPanel({ recording, canAssign }: CalendarEventPanelProps) {
  const { t } = useLingui()
  // Matters only while there is an event. With none, the picker is shown whatever the flag says.
  const [isPicking, setPicking] = useState(false)
  const panel = useRef<HTMLDivElement>(null)
  const { calendar_event: event, workspace_id } = recording
  const { assign, clear, isClearing } = useCalendarEventActions(recording)
  if (event && !isPicking) {
    return <CalendarEventDetails event={event} canAssign={canAssign} onChange={() => setPicking(true)} />
  }
  // Resolves to whether the event was linked, and that answer is handed to the picker. On failure
  // the picker stays open.
  const pick = async (picked: ExternalCalendarEvent) => {
    // Set before the request, because the recording may receive its new event before the promise
    // settles. With the flag false, the details would then replace the picker at once, along with
    // any text being typed in it.
    setPicking(true)
    // The search text is read from the input in the DOM, as this component doesn't hold it. An
    // empty input, or a panel already gone, lets the picker close; any text keeps it open.
    const isLinked = await assign(picked)
    // Whoever looks for another one meanwhile goes on.
    if (isLinked && !panel.current?.querySelector('input')?.value) setPicking(false)
    return isLinked
  }
  // The heading depends on the event: a Back button when there are details to return to, a label
  // when there are none. Unlinking doesn't touch the picking flag, so the picker remains once the
  // event is gone.
  return (
    <Column ref={panel} gap="md">
      {event ? (
        <Row>
          <Button variant="ghost" size="xs" Icon={ArrowLeftIcon} onClick={() => setPicking(false)}>{t`Back`}</Button>
        </Row>
      ) : (
        <Text variant="label3" color="textTertiary">{t`Link a calendar event`}</Text>
      )}
      <CalendarEventPicker workspaceId={workspace_id} onSelect={pick} />
      {event && canAssign && (
        <>
          <Separator />
          <Row>
            <Button variant="ghost" size="sm" Icon={LinkBreakIcon} disabled={isClearing} onClick={() => void clear()}>
              {t`Unlink event`}
            </Button>
          </Row>
        </>
      )}
    </Column>
  )
}

/**
 * Both actions share the recording's path and differ in their request and failure title. Pending
 * state is exposed for clearing only, where it disables the unlink button.
 */
function useCalendarEventActions({ id, workspace_id }: Recording) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const assigning = useAssignRecordingCalendarEvent()
  const clearing = useClearRecordingCalendarEvent()
  const path = { workspace_id, recording_id: id }
  // Turns a mutation's promise into a yes or no. A rejection ends in a toast and `false`, so
  // callers need no catch of their own and can drop the result with `void`.
  const succeeds = (change: Promise<unknown>, failureTitle: string) =>
    change.then(
      () => true,
      (error: unknown) => {
        showFailure(failureTitle, error)
        return false
      },
    )
  return {
    isClearing: clearing.isPending,
    // Only the event's `reference` is sent, not the event as picked. `mutateAsync` is needed
    // because it returns a promise that rejects on failure, which `succeeds` depends on.
    assign: ({ reference }: ExternalCalendarEvent) =>
      succeeds(assigning.mutateAsync({ path, body: reference }), t`Couldn't link event`),
    clear: () => succeeds(clearing.mutateAsync({ path }), t`Couldn't unlink event`),
  }
}

interface CalendarEventDetailsProps {
  event: ExternalCalendarEvent
  canAssign: boolean
  onChange: () => void
}

/**
 * Location and meeting link are each left out when the event lacks them. Without `canAssign` there
 * is no edit button, and so no way from here into the picker.
 */
function CalendarEventDetails({ event, canAssign, onChange }: CalendarEventDetailsProps) {
  const { t } = useLingui()
  const { location, meeting_url } = event
  return (
    <Column gap="md">
      <Row align="center" gap="md">
        <CalendarEventText event={event} />
        {canAssign && <IconButton Icon={PencilSimpleIcon} label={t`Change event`} onClick={onChange} />}
      </Row>
      {location && (
        <Row align="start" gap="sm">
          <MapPinIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />
          <Text variant="body3" color="textSecondary" style={styles.location}>
            {location}
          </Text>
        </Row>
      )}
      {meeting_url && <JoinLink url={meeting_url} />}
    </Column>
  )
}

function JoinLink({ url }: { url: string }) {
  const { t } = useLingui()
  const conference = conferenceFromUrl(url)
  // The provider's name is passed in as a named variable so that Lingui gives translators the
  // placeholder `{providerName}` instead of a bare number.
  const joinText = (providerName: string) => t`Join ${providerName}`
  // The button is drawn as a link, hence `nativeButton={false}`. Its icon is hidden from screen
  // readers, as its own label would repeat the text beside it. A URL with no known conference
  // reads "Join call".
  return (
    <Row>
      <Button
        variant="secondary"
        size="sm"
        nativeButton={false}
        render={<a href={url} target="_blank" rel="noreferrer" />}
      >
        <span aria-hidden {...stylex.props(styles.icon)}>
          <CalendarEventIcon conference={conference} hasMeeting />
        </span>
        {conference ? joinText(t(conference.label)) : t`Join call`}
      </Button>
    </Row>
  )
}

/**
 * In a row, an item doesn't shrink below its content by default; `minWidth: 0` allows that, and
 * `anywhere` breaks a long unspaced location such as a web address instead of letting it overflow.
 */
const styles = stylex.create({
  location: { minWidth: 0, overflowWrap: 'anywhere' },
  icon: { display: 'inline-flex' },
})
