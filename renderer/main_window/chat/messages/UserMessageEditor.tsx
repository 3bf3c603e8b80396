import { Trans, useLingui } from '@lingui/react/macro'
import { InfoIcon } from '@phosphor-icons/react/Info'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { ChatTextBox } from '../composer/ChatTextBox.tsx'

export interface UserMessageEditorProps {
  text: string
  onChange: (text: string) => void
  disabled: boolean
  onCancel: () => void
  onSubmit: () => void
}

export function UserMessageEditor({ text, onChange, disabled, onCancel, onSubmit }: UserMessageEditorProps) {
  const { t } = useLingui()
  const canSave = !disabled && text.trim() !== ''
  const save = () => {
    if (canSave) onSubmit()
  }
  return (
    <Column
      gap="lg"
      onKeyDown={(event) => {
        if (event.key !== 'Escape' || event.nativeEvent.isComposing) return
        // The panel that may stand around it would close too.
        event.stopPropagation()
        onCancel()
      }}
      style={styles.editor}
    >
      <ChatTextBox
        text={text}
        onChange={onChange}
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
        <Button variant="outline" size="sm" onClick={onCancel}>{t`Cancel`}</Button>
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
