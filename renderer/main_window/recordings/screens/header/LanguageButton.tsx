/*
 * Shows a recording's transcription language in the header, either as plain text or as a button
 * that opens a dialog, depending on the recording's capabilities. The open state lives here and is
 * handed to the dialog together with its setter, so the dialog can close itself.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { TranslateIcon } from '@phosphor-icons/react/Translate'
import * as stylex from '@stylexjs/stylex'
import type { Recording } from '~/api/index.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { ReprocessRecordingDialog } from '../../actions/ReprocessRecordingDialog.tsx'
import { getTranscriptionLanguage } from '../../recordingVocabulary.ts'
import { PropertyButton, PropertyText } from './Property.tsx'
import { TranscriptionSettingsDialog } from './TranscriptionSettingsDialog.tsx'

/** The language of the transcript, and the way to have it transcribed differently. */
export function LanguageButton({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const [open, setOpen] = useState(false)
  const { can_update_transcription_options, can_reprocess } = recording.capabilities
  const name = t(getTranscriptionLanguage(recording.language).name)
  // This return comes first, so without this capability no dialog can be reached, even when
  // can_reprocess is set.
  if (!can_update_transcription_options) {
    return (
      <PropertyText>
        <TranslateIcon aria-hidden {...stylex.props(iconSizeStyles.sm)} />
        {name}
      </PropertyText>
    )
  }
  // Both components are given the same three props, so a single element below serves either
  // choice.
  const SettingsDialog = can_reprocess ? ReprocessRecordingDialog : TranscriptionSettingsDialog
  return (
    <>
      <PropertyButton Icon={TranslateIcon} IconEnd={CaretDownIcon} aria-haspopup="dialog" onClick={() => setOpen(true)}>
        {name}
      </PropertyButton>
      <SettingsDialog recording={recording} open={open} onOpenChange={setOpen} />
    </>
  )
}
