/*
 * Draws a paragraph whose text is being edited, with each line as a plain text field or, once it
 * is cleared, as a struck-out button that restores it. Text, search marks and caret state enter a
 * field through useLineText and not as React children. The line that the editor holds stays a
 * field even when it is empty, so the caret doesn't lose its place while the user deletes and
 * retypes.
 */
import { Fragment } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles } from '~/ui/scales.ts'
import { colors, radii, shadows } from '~/ui/tokens.stylex'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { isCleared } from './transcriptDraft.ts'
import type { TranscriptLine } from '../transcriptLines.ts'
import type { LineMatch } from '../transcriptMatches.ts'
import { useTranscriptView } from '../TranscriptViewContext.ts'
import { useLineText } from './useLineText.ts'

export interface ParagraphTextProps {
  /**
   * Entry i of matches belongs to line i, so the two lists must keep the same order.
   */
  lines: readonly TranscriptLine[]
  /** What the search found in each line. */
  matches?: readonly (readonly LineMatch[] | undefined)[]
  activeMatch: number
}

/** The text of a paragraph, each line of which is a field of its own. */
export const EditableParagraph = ({
  lines,
  matches,
  activeMatch,
  heldKey,
}: ParagraphTextProps & { heldKey?: string }) =>
  lines.map((line, index) => (
    <Fragment key={line.key}>
      {index > 0 && ' '}
      {isCleared(line) && line.key !== heldKey ? (
        <DeletedCaptionButton line={line} />
      ) : (
        <EditableLine
          line={line}
          matches={matches?.[index]}
          activeMatch={activeMatch}
          hasCaret={line.key === heldKey}
        />
      )}
    </Fragment>
  ))

interface EditableLineProps {
  line: TranscriptLine
  matches?: readonly LineMatch[]
  activeMatch: number
  /**
   * The editor sets the held line together with a request for the caret, as in undo, so the line
   * is already a field when the caret is sent there.
   */
  hasCaret: boolean
}

/** `useLineEditing` hears what is typed into it. */
function EditableLine({ line, ...shown }: EditableLineProps) {
  const { t } = useLingui()
  // The span below has no children in JSX because the browser changes its content during typing,
  // and React would otherwise work on nodes that may be gone.
  const ref = useLineText({ text: line.text, ...shown })
  // The tabIndex of -1 lets code and clicks focus a line without making every line a tab stop. The
  // placeholder is drawn by CSS from the attribute, and only on an empty line, so it never becomes
  // part of the text.
  return (
    <span
      ref={ref}
      role="textbox"
      tabIndex={-1}
      aria-label={line.speaker_name}
      contentEditable="plaintext-only"
      data-line={line.key}
      data-placeholder={line.drafted ? t`Add caption` : undefined}
      {...stylex.props(styles.line, line.text === '' && styles.emptyLine)}
    />
  )
}

/**
 * Shows the text of the original caption, since the line's own text is what was cleared. Restoring
 * is an entry in the history like any other edit, so it can be undone.
 */
function DeletedCaptionButton({ line }: { line: TranscriptLine }) {
  const { t } = useLingui()
  const { editor } = useTranscriptView()
  return (
    <TooltipRoot>
      <TooltipTrigger
        render={
          <button
            type="button"
            tabIndex={-1}
            aria-label={t`Restore caption`}
            onClick={() => editor.restore(line)}
            {...stylex.props(typographyStyles.body1, styles.deleted)}
          />
        }
      >
        {line.caption.text}
      </TooltipTrigger>
      <TooltipPopup>{t`Restore caption`}</TooltipPopup>
    </TooltipRoot>
  )
}

/**
 * An empty inline element would have no width, hence the inline block of at least one character.
 * The transparent outline shows up in forced colours mode, where box shadows are not drawn.
 */
const styles = stylex.create({
  line: {
    borderRadius: radii.sm,
    // A blank at the end shows as it is typed.
    whiteSpace: 'pre-wrap',
    overflowWrap: 'anywhere',
    cursor: 'text',
    outline: 'none',
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover, ':focus': colors.bgMuted },
    boxShadow: { default: 'none', ':focus': `0 0 0 2px ${colors.bgMuted}` },
  },
  emptyLine: {
    display: 'inline-block',
    minWidth: '1ch',
    '::before': { content: 'attr(data-placeholder)', color: colors.textPlaceholder, pointerEvents: 'none' },
  },
  deleted: {
    display: 'inline',
    padding: 0,
    borderWidth: 0,
    borderRadius: radii.sm,
    textAlign: 'start',
    textDecorationLine: 'line-through',
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover },
    color: colors.textTertiary,
    cursor: 'pointer',
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
})
