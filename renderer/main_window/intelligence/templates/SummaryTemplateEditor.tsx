/*
 * Lays out one summary template: its title and actions, its properties and its sections.
 * `useTemplateForm` holds the form and does the saving, while this component draws `form` and
 * routes the input. Typed text goes to `change`, with `save` when the field is left; a choice from
 * a select goes to `commit`. If the template can't be edited, the same layout becomes read-only
 * and may offer a copy instead.
 */
import { useLingui } from '@lingui/react/macro'
import { EyeIcon } from '@phosphor-icons/react/Eye'
import * as stylex from '@stylexjs/stylex'
import type { Id, SummaryTemplate, SummaryTemplateSection } from '~/api/index.ts'
import { BareInput } from '~/ui/field/BareInput.tsx'
import { leaveField } from '~/ui/focus/leaveField.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { AppLanguageSelect } from '../../core/locale/AppLanguageSelect.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { CloneSummaryTemplateButton } from './CloneSummaryTemplateButton.tsx'
import { SummaryTemplateActionsMenu } from './SummaryTemplateActionsMenu.tsx'
import { SummaryTemplateAuthor } from './SummaryTemplateAuthor.tsx'
import { SummaryTemplateCategorySelect } from './SummaryTemplateCategorySelect.tsx'
import { blankSummaryTemplateSection } from './summaryTemplateForm.ts'
import { SummaryTemplateSectionsEditor } from './SummaryTemplateSectionsEditor.tsx'
import { SummaryTemplateVisibilitySelect } from './SummaryTemplateVisibilitySelect.tsx'
import { useTemplateForm } from './useTemplateForm.ts'

export interface SummaryTemplateEditorProps {
  /** Null for a new one. Once that is saved, the editor is given what it has made. */
  template: SummaryTemplate | null
  /** As loaded. */
  sections: readonly SummaryTemplateSection[]
  /** A new template is on the service, or a copy that should be opened. */
  onCreated: (template: SummaryTemplate) => void
  /**
   * Called with the id after the editor has stopped saving.
   */
  onDeleted: (templateId: Id) => void
}

/** Edits a template, or shows one that the user may not change. There is no button to save: it happens by itself. */
export function SummaryTemplateEditor({ template, sections, onCreated, onDeleted }: SummaryTemplateEditorProps) {
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  // `canEdit` governs the title, the properties and the sections. The actions menu doesn't follow
  // it but checks the template's own right to be deleted, so it can appear on a template that is
  // otherwise read-only.
  const { form, canEdit, change, commit, save, stopSaving } = useTemplateForm({ template, sections, onCreated })
  // Shared by the language and the category select, so that both are disabled and lose their
  // chevron together, and read as plain values.
  const property = {
    disabled: !canEdit,
    hideChevron: !canEdit,
    size: 'sm',
    appearance: 'ghost',
    fullWidth: false,
  } as const
  // Null is treated differently by the two selects: an empty language is ignored, so the template
  // keeps the one it has, while an empty category is committed and removes it. To a reader the
  // category is shown just when there is one. Author and actions need a template on the service,
  // so a new one has neither. A blank section is added through `change`, like typed text, and not
  // through `commit`.
  return (
    <div {...stylex.props(styles.editor)}>
      <Row align="center" gap="sm">
        <BareInput
          variant="heading2"
          aria-label={t`Template title`}
          placeholder={t`Untitled template`}
          maxLength={FIELD_LIMITS.summaryTemplateTitle.field.maxLength}
          readOnly={!canEdit}
          // oxlint-disable-next-line jsx-a11y/no-autofocus -- a new template begins with its title
          autoFocus={template === null}
          value={form.title}
          onValueChange={(title) => change({ title })}
          onBlur={save}
          onKeyDown={({ key, nativeEvent, currentTarget }) => {
            // Enter leaves the title, and leaving it saves. While an input method is composing, as
            // for Japanese, Enter accepts the suggested characters and must not end the editing.
            if (key === 'Enter' && !nativeEvent.isComposing) leaveField(currentTarget)
          }}
        />
        {template && !canEdit && template.capabilities.can_clone && (
          <CloneSummaryTemplateButton {...{ template, sections, workspaceId, onCreated }} />
        )}
        {template && (
          <SummaryTemplateActionsMenu
            template={template}
            onDeleted={(id) => {
              // Comes before the owner is told: a save still due after the deletion would be sent
              // for a template that is gone.
              stopSaving()
              onDeleted(id)
            }}
          />
        )}
      </Row>
      <Row align="center" gap="xs" wrap>
        {template && <SummaryTemplateAuthor template={template} />}
        {canEdit ? (
          <SummaryTemplateVisibilitySelect
            value={form.visibility}
            onValueChange={(visibility) => commit({ visibility })}
          />
        ) : (
          <Row align="center" gap="xs" paddingInline="md">
            <EyeIcon aria-hidden {...stylex.props(iconSizeStyles.sm, styles.viewOnly)} />
            <Text variant="body3" color="textTertiary">{t`View only`}</Text>
          </Row>
        )}
        <AppLanguageSelect
          {...property}
          value={form.language}
          onValueChange={(language) => language && commit({ language })}
        />
        {(canEdit || form.category) && (
          <SummaryTemplateCategorySelect
            {...property}
            intent="select"
            value={form.category}
            onValueChange={(category) => commit({ category })}
          />
        )}
      </Row>
      <Column gap="half" style={styles.heading}>
        <Text as="h3" variant="label1" color="textPrimary">{t`Sections`}</Text>
        <Text variant="body3" color="textTertiary">{t`Define the summary's headings and what each should cover.`}</Text>
      </Column>
      <SummaryTemplateSectionsEditor
        sections={form.sections}
        disabled={!canEdit}
        onSectionsChange={(next) => change({ sections: next })}
        onSectionsCommit={(next) => commit({ sections: next })}
        onAddSection={() => change({ sections: [...form.sections, blankSummaryTemplateSection()] })}
        onSectionBlur={save}
      />
    </div>
  )
}

/**
 * `border-box` counts the padding within the 760 pixels, so the text column itself is narrower
 * than that.
 */
const styles = stylex.create({
  editor: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.lg,
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 760,
    marginInline: 'auto',
    paddingBlock: spacing.xl3,
    paddingInline: spacing.xl3,
  },
  viewOnly: { color: colors.textTertiary },
  heading: { marginTop: spacing.md },
})
