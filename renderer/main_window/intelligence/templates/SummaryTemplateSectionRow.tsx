/*
 * Draws one section of a template: a drag handle, a title field above a growing prompt field, and
 * a remove button. The row holds no state. Both texts come from `section` and edits leave through
 * the callbacks, so the parent has to pass the changed section back in. The same markup also
 * serves as the copy that follows the pointer during a drag.
 */
import { useLingui } from '@lingui/react/macro'
import { DotsSixVerticalIcon } from '@phosphor-icons/react/DotsSixVertical'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { DndListItemHandle } from '~/ui/dnd-list/DndListItem.tsx'
import { BareInput } from '~/ui/field/BareInput.tsx'
import { Textarea } from '~/ui/field/Textarea.tsx'
import { leaveField } from '~/ui/focus/leaveField.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { colors, radii, sizes, spacing } from '~/ui/tokens.stylex'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import type { SummaryTemplateFormSection } from './summaryTemplateForm.ts'

export interface SummaryTemplateSectionRowProps {
  section: SummaryTemplateFormSection
  /**
   * Makes the two fields read-only instead of disabling them, so their text can still be focused
   * and copied.
   */
  disabled: boolean
  /** It follows the pointer. */
  overlay?: boolean
  /**
   * The callbacks are optional because the drag copy is drawn without them.
   */
  onTitleChange?: (title: string) => void
  onPromptChange?: (prompt: string) => void
  onRemove?: () => void
  /**
   * Shared by both fields, so it also fires when focus merely moves from the title to the prompt
   * of the same row.
   */
  onBlur?: () => void
}

/**
 * `overlay` wins over `disabled`. The drag copy shows a plain icon as its handle, as it isn't an
 * item of the list, and keeps the remove button so that it looks like the row it was lifted from.
 * A disabled row that isn't a copy has neither handle nor button.
 */
export function SummaryTemplateSectionRow({
  section,
  disabled,
  overlay = false,
  onTitleChange,
  onPromptChange,
  onRemove,
  onBlur,
}: SummaryTemplateSectionRowProps) {
  const { t } = useLingui()
  // One text is both label and placeholder: the placeholder disappears once something is typed,
  // the label stays for screen readers.
  const titleLabel = t`Section title`
  return (
    <div data-entry {...stylex.props(styles.row)}>
      {overlay ? (
        <span {...stylex.props(styles.handle)}>
          <DotsSixVerticalIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />
        </span>
      ) : (
        !disabled && <DndListItemHandle aria-label={t`Reorder section`} />
      )}
      <div {...stylex.props(styles.fields)}>
        <BareInput
          variant="label2"
          aria-label={titleLabel}
          placeholder={titleLabel}
          maxLength={FIELD_LIMITS.summaryTemplateSectionTitle.field.maxLength}
          readOnly={disabled}
          value={section.title}
          onValueChange={onTitleChange}
          onBlur={onBlur}
          onKeyDown={({ key, nativeEvent, currentTarget }) => {
            // While an input method is composing, Enter accepts the suggested characters, so focus
            // must stay in the field.
            if (key === 'Enter' && !nativeEvent.isComposing) leaveField(currentTarget)
          }}
        />
        <Textarea
          variant="transparent"
          autoResize
          rows={1}
          aria-label={t`Section prompt`}
          placeholder={t`What should this section cover?`}
          maxLength={FIELD_LIMITS.summaryTemplateSectionPrompt.field.maxLength}
          readOnly={disabled}
          value={section.prompt}
          onValueChange={onPromptChange}
          onBlur={onBlur}
          style={styles.prompt}
        />
      </div>
      {(!disabled || overlay) && (
        <IconButton Icon={TrashIcon} label={t`Remove section`} disabled={disabled} onClick={onRemove} />
      )}
    </div>
  )
}

/**
 * `minWidth: 0` on the fields lets them become narrower than their content; a flex item would
 * otherwise refuse to and push the remove button out.
 */
const styles = stylex.create({
  row: {
    display: 'flex',
    alignItems: 'flex-start',
    gap: spacing.md,
    width: '100%',
    paddingBlock: spacing.lg,
    paddingInline: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: { default: colors.borderSubtle, ':focus-within': colors.borderStrong },
    borderRadius: radii.lg,
    backgroundColor: colors.bgBase,
  },
  handle: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    width: sizes.controlSm,
    height: sizes.controlSm,
    color: colors.textTertiary,
  },
  fields: { display: 'flex', flexDirection: 'column', flexGrow: 1, gap: spacing.xs, minWidth: 0 },
  prompt: { color: colors.textSecondary },
})
