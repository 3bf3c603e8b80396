/*
 * Leads through the clips one speaker at a time and collects the names, which are saved together
 * after the last. The text in the field is a state of its own and moves into `entered` whenever a
 * clip is left, by Back, Next or Save. The current position is kept as a speaker's id and not as
 * an index, because the clips may be reordered while the form is open. Once the save is done, a
 * confirmation takes the form's place.
 */
import { useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id, Recording, Transcript } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { DialogBody, DialogFooter, DialogForm } from '~/ui/dialog/Dialog.tsx'
import { useUnsentDialog } from '~/ui/dialog/unsentDialog.ts'
import { Field, FieldLabel } from '~/ui/field/Field.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { suggestSpeakerNames, type SpeakerClip } from '../../intelligence/transcript/speakers/speakerClips.ts'
import { ClipPlayer } from '../ClipPlayer.tsx'
import { SpeakerNamePicker, type SpeakerNamePickerProps } from '../fields/SpeakerNamePicker.tsx'
import { SpeakersUpdated } from './SpeakersUpdated.tsx'
import { useRenameSpeakers } from './useRenameSpeakers.ts'

export interface IdentifySpeakersFormProps {
  recording: Recording
  /** As it is now: it may change while the form is open. */
  transcript: Transcript
  /**
   * Used by the save that follows a conflict, when `transcript` is known to be out of date.
   */
  readTranscript: () => Promise<Transcript>
  /** One for each speaker. */
  clips: SpeakerClip[]
  mediaSrc: string | null | undefined
  header: ReactNode
}

/**
 * Names by speaker id, trimmed and never blank. A speaker without an entry was given no name.
 */
type Names = ReadonlyMap<Id, string>

/** One speaker after the other. Nothing is saved before the last. */
export function IdentifySpeakersForm(props: IdentifySpeakersFormProps) {
  const { recording, clips, mediaSrc, header } = props
  const { t } = useLingui()
  // Needs at least one clip. The dialog shows this form only if there is one.
  const [speakerId, setSpeakerId] = useState(clips[0]!.speakerId)
  const [entered, setEntered] = useState<Names>(new Map())
  const [name, setName] = useState('')
  const { save, isSaving, isDone } = useRenameSpeakers(props)
  // Stands before the early return, since hooks must run in every render. After the save nothing
  // counts as unsent, so the dialog can close freely.
  useUnsentDialog(!isDone && (entered.size > 0 || name.trim() !== ''))
  if (isDone) return <SpeakersUpdated recording={recording} />

  // Takes the names as an argument, because those just passed to `setEntered` can't be read from
  // `entered` until the next render.
  const showClip = (next: SpeakerClip, names: Names) => {
    setName(names.get(next.speakerId) ?? '')
    setSpeakerId(next.speakerId)
  }
  const clipCount = clips.length
  const index = clips.findIndex((each) => each.speakerId === speakerId)
  const clip = clips[index]
  if (!clip) {
    // Somebody else has found out meanwhile that it is another of them.
    showClip(clips[0]!, entered)
    // Setting state during rendering makes React render again at once, now with the first clip,
    // which is found. Names already entered are kept.
    return null
  }
  const isLast = index === clipCount - 1

  // Returns the new map for use in the same step. A blank field removes the entry, so a name can
  // be taken back by emptying the field.
  const keepName = (): Names => {
    const names = new Map(entered)
    if (name.trim()) names.set(clip.speakerId, name.trim())
    else names.delete(clip.speakerId)
    setEntered(names)
    return names
  }
  // `next` is always within the clips: Back is disabled on the first, and `submit` goes on only if
  // this isn't the last.
  const goTo = (next: number) => showClip(clips[next]!, keepName())
  // Enter and the button both arrive here. The promise can be dropped because `save` reports its
  // failures itself.
  const submit = () => {
    if (isLast) void save(keepName())
    else goTo(index + 1)
  }
  const clipNumber = index + 1
  // The key gives each speaker a fresh name field, so nothing the picker holds internally carries
  // over to the next one. The speaker's present name serves as placeholder only: leaving the field
  // blank enters nothing.
  return (
    <DialogForm onFormSubmit={submit}>
      {header}
      <DialogBody>
        <Column gap="lg">
          <Text variant="body3" color="textTertiary">{t`Clip ${clipNumber} of ${clipCount}`}</Text>
          <ClipPlayer src={mediaSrc} hasVideo={recording.has_video} clip={clip} />
          <SpeakerNameField
            key={clip.speakerId}
            value={name}
            onValueChange={setName}
            placeholder={clip.speakerName}
            suggestions={suggestSpeakerNames(
              recording.all_participants.map((participant) => participant.name),
              clips,
              entered,
              clip.speakerId,
            )}
          />
        </Column>
      </DialogBody>
      <DialogFooter>
        <Button variant="outline" disabled={index === 0 || isSaving} onClick={() => goTo(index - 1)}>
          {t`Back`}
        </Button>
        <Button type="submit" loading={isSaving}>
          {isLast ? t`Save` : t`Next`}
        </Button>
      </DialogFooter>
    </DialogForm>
  )
}

interface SpeakerNameFieldProps extends Omit<SpeakerNamePickerProps, 'groups'> {
  suggestions: ReturnType<typeof suggestSpeakerNames>
}

function SpeakerNameField({ suggestions, ...picker }: SpeakerNameFieldProps) {
  const { t } = useLingui()
  const groups = [
    { key: 'participants', label: t`Participants`, names: suggestions.participants },
    { key: 'transcript', label: t`Speakers in this transcript`, names: suggestions.transcript },
  ]
  return (
    <Field name="speaker_name">
      <FieldLabel>{t`Who's speaking?`}</FieldLabel>
      <SpeakerNamePicker groups={groups} {...picker} />
    </Field>
  )
}
