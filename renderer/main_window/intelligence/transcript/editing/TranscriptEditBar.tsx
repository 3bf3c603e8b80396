/*
 * Offers undo, redo, cancel and save while the text of a transcript is edited. It keeps no state:
 * flags come in as props, and each click goes to the editor, which owns the draft and its history.
 */
import { memo } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowUUpLeftIcon } from '@phosphor-icons/react/ArrowUUpLeft'
import { ArrowUUpRightIcon } from '@phosphor-icons/react/ArrowUUpRight'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { writingGround } from '~/ui/floating/WritingGround.tsx'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import type { SaveTranscript, TranscriptEditor, TranscriptEditorState } from './TranscriptEditor.ts'

export interface TranscriptEditBarProps extends Pick<TranscriptEditorState, 'canUndo' | 'canRedo' | 'isSaving'> {
  editor: TranscriptEditor
  canSave: boolean
  send: SaveTranscript
}

/**
 * The memo spares a redraw at every typed letter, but only while editor and send stay the same
 * objects between renders.
 */
export const TranscriptEditBar = memo(function TranscriptEditBar({
  editor,
  canUndo,
  canRedo,
  isSaving,
  canSave,
  send,
}: TranscriptEditBarProps) {
  const { t } = useLingui()
  // Cancel drops the draft, its history and the left texts without asking. Save needs no handler
  // for failure here, because editor.save catches it and keeps the draft, and it ends editing by
  // itself on success.
  return (
    <div data-edit-bar="" {...stylex.props(styles.bar, writingGround)}>
      <IconButton Icon={ArrowUUpLeftIcon} label={t`Undo`} disabled={!canUndo || isSaving} onClick={editor.undo} />
      <IconButton Icon={ArrowUUpRightIcon} label={t`Redo`} disabled={!canRedo || isSaving} onClick={editor.redo} />
      <Button variant="ghost" size="sm" disabled={isSaving} onClick={() => editor.setEditing(false)}>
        {t`Cancel`}
      </Button>
      <Button variant="primary" size="sm" disabled={!canSave} loading={isSaving} onClick={() => void editor.save(send)}>
        {t`Save`}
      </Button>
    </div>
  )
})

const styles = stylex.create({
  bar: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.xs,
    padding: spacing.xs,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.xl,
    backgroundColor: colors.bgElevated,
    boxShadow: shadows.shadowLg,
  },
})
