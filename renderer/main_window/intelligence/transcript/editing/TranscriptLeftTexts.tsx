/*
 * Shows the texts that could not be kept, joined with a blank line between them. The same joined
 * string goes to the notice twice: as its `markdown` and as the text below the message. Long text
 * scrolls within 120 pixels and keeps its line breaks, which part the lines of a cut caption.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { spacing } from '~/ui/tokens.stylex'
import { RecoveryNotice } from '../../../documents/drafts/RecoveryNotice.tsx'

interface TranscriptLeftTextsProps {
  texts: readonly string[]
  onDiscard: () => void
}

/** Offers what was written into captions that somebody else has changed as well. */
export function TranscriptLeftTexts({ texts, onDiscard }: TranscriptLeftTextsProps) {
  const { t } = useLingui()
  const text = texts.join('\n\n')
  return (
    <RecoveryNotice markdown={text} onDiscard={onDiscard}>
      {t`Somebody else has changed the same captions. You can copy your text and paste it into the transcript.`}
      <span {...stylex.props(styles.text)}>{text}</span>
    </RecoveryNotice>
  )
}

const styles = stylex.create({
  text: { display: 'block', maxHeight: 120, marginTop: spacing.xs, overflowY: 'auto', whiteSpace: 'pre-wrap' },
})
