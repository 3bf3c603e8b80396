/*
 * Edits the text of a sent question in place. What is typed goes straight into the draft named by
 * the message's id, from which the text box is drawn again, so nothing is held in the component
 * itself. Saving offers the text to `onSubmit` and closes only when that accepts it; cancelling
 * and Escape close at once. Closing empties the draft and then tells the parent.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import { InfoIcon } from '@phosphor-icons/react/Info'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { EMPTY_DRAFT } from '../../core/drafts/Drafts.ts'
import { ChatTextBox } from '../composer/ChatTextBox.tsx'
import { useDraftAccess, useDraftPart } from '../composer/draftAccess.ts'

export interface UserMessageEditorProps {
  messageId: Id
  /**
   * Holds back saving only: writing and cancelling stay possible.
   */
  disabled: boolean
  /** Tells whether the change was accepted. */
  onSubmit: (text: string) => boolean
  onClose: () => void
}

/**
 * Shared with the message, which fills the draft and looks for it on mounting, so both must build
 * the key here. The id `7` gives `edit:7`.
 */
export const editDraftKey = (messageId: Id): string => `edit:${messageId}`

/** Changes a question. It waits for whoever leaves the chat and comes back. */
export function UserMessageEditor({ messageId, disabled, onSubmit, onClose }: UserMessageEditorProps) {
  const { t } = useLingui()
  const draft = useDraftAccess(editDraftKey(messageId))
  const text = useDraftPart(draft, (written) => written.text)
  // Blank text counts as empty: three spaces trim to nothing and can't be saved.
  const canSave = !disabled && text.trim() !== ''
  const close = () => {
    // Left in place, the text would make the message open its editor again the next time it
    // mounts.
    draft.change(() => EMPTY_DRAFT)
    onClose()
  }
  // The text box calls this too, without passing the disabled button, so the condition is checked
  // here again. After a refusal the editor stays open with its text.
  const save = () => {
    if (canSave && onSubmit(text)) close()
  }
  return (
    <Column
      gap="lg"
      onKeyDown={(event) => {
        // While an input method is composing, Escape belongs to it and must not throw the edit
        // away.
        if (event.key !== 'Escape' || event.nativeEvent.isComposing) return
        // The panel that may stand around it would close too.
        event.stopPropagation()
        close()
      }}
      style={styles.editor}
    >
      <ChatTextBox
        text={text}
        onChange={(next) => draft.change((latest) => ({ ...latest, text: next }))}
        onSend={save}
        // oxlint-disable-next-line jsx-a11y/no-autofocus -- who presses "Edit" comes to write
        autoFocus
        inline
      />
      <div {...stylex.props(styles.footer)}>
        <Text variant="body3" color="textSecondary" style={styles.hint}>
          <InfoIcon aria-hidden {...stylex.props(iconSizeStyles.sm, styles.icon)} />
          <Trans>Editing creates a new conversation branch.</Trans>
        </Text>
        <Button variant="outline" size="sm" onClick={close}>{t`Cancel`}</Button>
        <Button size="sm" data-tab-stop disabled={!canSave} onClick={save}>{t`Save`}</Button>
      </div>
    </Column>
  )
}

const styles = stylex.create({
  editor: {
    boxSizing: 'border-box',
    width: '100%',
    padding: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: { default: colors.border, ':focus-within': colors.borderStrong },
    borderRadius: radii.xl3,
    backgroundColor: colors.bgElevated,
  },
  footer: { display: 'flex', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'flex-end', gap: spacing.md },
  hint: { flexGrow: 1, display: 'flex', alignItems: 'center', gap: spacing.sm },
  icon: { flexShrink: 0 },
})
