/*
 * Shows who took part in a recording and lets those with the right change the list. The button
 * turns the recording's participants into list entries once and passes them to both the summary on
 * the trigger and the panel in the popover. The panel sends changes through useChangeParticipants
 * and ends with a control for the recap. Two open states are kept apart at the top, one for the
 * popover and one for the recap dialog, so that the panel can hand over from the first to the
 * second.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { EnvelopeSimpleIcon } from '@phosphor-icons/react/EnvelopeSimple'
import * as stylex from '@stylexjs/stylex'
import type { Recording } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { Field, FieldLabel } from '~/ui/field/Field.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Separator } from '~/ui/layout/Separator.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { useSession } from '../../../core/session/session.ts'
import { SendRecapDialog } from '../../actions/RecapDialogs.tsx'
import { ParticipantAdder } from '../../participants/ParticipantAdder.tsx'
import { ParticipantList } from '../../participants/ParticipantList.tsx'
import { buildParticipantList, type ParticipantListEntry } from '../../participants/participantList.ts'
import { RecapRecipientsSelect } from '../../fields/RecapRecipientsSelect.tsx'
import { useUpdateRecording } from '../../recordingMutations.ts'
import { PropertyButton, PropertyName, PropertyText } from './Property.tsx'
import { useChangeParticipants } from './useChangeParticipants.ts'

export function ParticipantsButton({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const [open, setOpen] = useState(false)
  const [isSendingRecap, setSendingRecap] = useState(false)
  const { capabilities, all_participants, created_by } = recording
  const participants = buildParticipantList(all_participants, created_by)
  const summary = <ParticipantsSummary participants={participants} />
  // The summary names the first participant alone, so with two or more even a reader who may not
  // update gets the popover to see the rest. With one or none there is nothing more to open, and
  // plain text is enough.
  if (!capabilities.can_update && participants.length <= 1) return summary && <PropertyText>{summary}</PropertyText>

  // The dialog is rendered beside the popover rather than in its content, so closing the popover
  // here doesn't take the dialog away with it.
  const sendRecap = () => {
    setOpen(false)
    setSendingRecap(true)
  }
  return (
    <>
      <Popover open={open} onOpenChange={setOpen}>
        <PopoverTrigger render={<PropertyButton name={participants[0] && t`Participants`} />}>{summary}</PopoverTrigger>
        <PopoverContent align="start" aria-label={t`Participants`} style={styles.popup}>
          <ParticipantsPanel recording={recording} participants={participants} onSendRecap={sendRecap} />
        </PopoverContent>
      </Popover>
      <SendRecapDialog recording={recording} open={isSendingRecap} onOpenChange={setSendingRecap} />
    </>
  )
}

/**
 * Three participants read as the first one's avatar and name followed by "+2"; a single one gets
 * no suffix.
 */
function ParticipantsSummary({ participants: [first, ...others] }: { participants: ParticipantListEntry[] }) {
  const { t } = useLingui()
  // With an empty list the label itself is the content. The trigger therefore passes its unseen
  // name only when there is a first participant, or a screen reader would hear the word twice.
  if (!first) return t`Participants`
  return (
    <>
      <Avatar size="sm" name={first.name} src={first.avatarUrl} autoColor />
      <PropertyName>{first.name}</PropertyName>
      {others.length > 0 && `+${others.length}`}
    </>
  )
}

interface ParticipantsPanelProps {
  recording: Recording
  participants: ParticipantListEntry[]
  onSendRecap: () => void
}

function ParticipantsPanel({ recording, participants, onSendRecap }: ParticipantsPanelProps) {
  const { session } = useSession()
  // Called before the early return below, because hooks have to run in the same order on each
  // render.
  const { add, remove, isPending } = useChangeParticipants(recording)
  const list = { participants, currentUserId: session.user.id }
  // Without an onRemove and without the adder, the same list becomes read-only.
  if (!recording.capabilities.can_update) return <ParticipantList {...list} />
  return (
    <Column gap="md">
      <ParticipantAdder workspaceId={recording.workspace_id} participants={participants} onAdd={add} />
      <ParticipantList {...list} onRemove={(entry) => void remove(entry)} removeDisabled={isPending} />
      <Separator />
      <RecapRecipientsControl recording={recording} onSendRecap={onSendRecap} />
    </Column>
  )
}

/** Who will get the recap; once there is one, it can be sent instead. */
function RecapRecipientsControl({ recording, onSendRecap }: { recording: Recording; onSendRecap: () => void }) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync, isPending } = useUpdateRecording()
  // The status decides which control there is: recipients can be chosen until the recording is
  // processed, and from then on the button opens the recap dialog instead.
  if (recording.status === 'processed') {
    return (
      <Button variant="outline" size="sm" Icon={EnvelopeSimpleIcon} onClick={onSendRecap}>
        {t`Send recap`}
      </Button>
    )
  }
  // Sends this one field and leaves the rest of the recording out of the body. The failure is
  // caught here, which is why the caller can drop the promise. The select is bound to the
  // recording's own value and not to a local copy, so a choice that failed to save isn't kept
  // here.
  const save = (recap_recipients: Recording['recap_recipients']) =>
    mutateAsync({
      path: { workspace_id: recording.workspace_id, recording_id: recording.id },
      body: { recap_recipients },
    }).catch((error: unknown) => showFailure(t`Couldn't update recap recipients`, error))
  return (
    <Field name="recap_recipients">
      <FieldLabel>{t`Recap recipients`}</FieldLabel>
      <RecapRecipientsSelect
        size="sm"
        value={recording.recap_recipients}
        onValueChange={(recipients) => void save(recipients)}
        disabled={isPending}
      />
    </Field>
  )
}

const styles = stylex.create({ popup: { width: 320 } })
