/*
 * Shows a paragraph's speaker name as a button and, once it is clicked, renders the speaker picker
 * in its place until that calls `onClose`. The open state lives here, and while it is set the
 * function from `HoldTranscriptContext` is in effect.
 */
import { use, useLayoutEffect, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import * as stylex from '@stylexjs/stylex'
import { iconSizeStyles, typographyStyles } from '~/ui/scales.ts'
import { truncateStyles } from '~/ui/text/truncate.ts'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { HoldTranscriptContext } from '../editing/StableCaret.tsx'
import { speakerNameStyles } from './speakerName.ts'
import { TranscriptSpeakerPicker, type TranscriptSpeakerPickerProps } from './TranscriptSpeakerPicker.tsx'

export type SpeakerChangeButtonProps = Omit<TranscriptSpeakerPickerProps, 'onClose'>

/** The name above a paragraph, in whose place the speakers open to choose from. */
export function SpeakerChangeButton(picker: SpeakerChangeButtonProps) {
  const { t } = useLingui()
  const hold = use(HoldTranscriptContext)
  const [isOpen, setOpen] = useState(false)
  // What `hold` returns is the effect's cleanup, so it runs when the picker closes and also when
  // this component is unmounted while open. A layout effect takes hold before the browser paints
  // the opened picker.
  useLayoutEffect(() => (isOpen ? hold() : undefined), [isOpen, hold])

  if (isOpen) return <TranscriptSpeakerPicker {...picker} onClose={() => setOpen(false)} />
  return (
    <button
      type="button"
      tabIndex={-1}
      onClick={() => setOpen(true)}
      {...stylex.props(typographyStyles.label2, speakerNameStyles.name, speakerNameStyles.button)}
    >
      <UnseenText>{t`Change speaker`}</UnseenText>
      <span {...stylex.props(truncateStyles.line)}>{picker.speakerName}</span>
      <CaretDownIcon aria-hidden {...stylex.props(iconSizeStyles.xs)} />
    </button>
  )
}
