/*
 * Edits how the live insights of one recording are made: an instruction, an interval and the
 * access to attached resources. The form holds no values itself. What it shows is the stored
 * customization with the unsaved changes laid over it, and each edit goes up through onChange as a
 * partial change that comes back in the props. Saving reads the stored values again, merges the
 * changes into them and replaces the whole, then closes.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { LiveAssistCustomization, Recording } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { useUnsentDialog } from '~/ui/dialog/unsentDialog.ts'
import { Field, FieldDescription, FieldLabel } from '~/ui/field/Field.tsx'
import { Form } from '~/ui/field/Form.tsx'
import { MarkdownEditor } from '~/ui/markdown/MarkdownEditor.tsx'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { useReadNow } from '../../core/query/useReadNow.ts'
import { useReplaceLiveAssistCustomization } from '../liveHooks.ts'

/**
 * Null is a choice of its own and is sent as such. It is also what the reset stores.
 */
const INSIGHT_INTERVAL_OPTIONS: { value: number | null; label: MessageDescriptor }[] = [
  { value: null, label: msg`Default` },
  { value: 15, label: msg`15 seconds` },
  { value: 30, label: msg`30 seconds` },
  { value: 60, label: msg`60 seconds` },
]

/**
 * The select works with text, so the form gives it 'null', 'true' and 'false' and finds the value
 * again by comparing String(value). No two values may read the same as text.
 */
const RESOURCE_ACCESS_OPTIONS: { value: boolean | null; label: MessageDescriptor }[] = [
  { value: null, label: msg`Default` },
  { value: true, label: msg`Allow` },
  { value: false, label: msg`Disallow` },
]

const { maxLength } = FIELD_LIMITS.liveAssistCustomInstruction.field

export interface LiveInsightsCustomizationFormProps {
  recording: Recording
  customization: LiveAssistCustomization
  /** What isn't saved yet. */
  changes: Partial<LiveAssistCustomization>
  /**
   * Gets only the field that was edited. The owner has to merge it into the earlier changes, or
   * they are lost.
   */
  onChange: (change: Partial<LiveAssistCustomization>) => void
  onRequestReset: () => void
  onClose: () => void
}

export function LiveInsightsCustomizationForm(props: LiveInsightsCustomizationFormProps) {
  const { recording, customization, changes, onChange, onRequestReset, onClose } = props
  const { t } = useLingui()
  const readNow = useReadNow()
  const { mutateAsync } = useReplaceLiveAssistCustomization()
  // A key in changes wins even when its value is null: with 30 stored and insight_interval_seconds
  // changed to null, interval is null and the select shows the default.
  const {
    custom_instruction,
    insight_interval_seconds: interval,
    use_entity_context: access,
  } = { ...customization, ...changes }
  // Trimmed for the comparison and the length check only. The editor gets the text as it was
  // written, so that a space at the end isn't taken away while somebody types.
  const instruction = custom_instruction?.trim() ?? ''

  // Compares the values and not whether changes has keys: whoever picks 60 and then goes back to
  // the stored 30 has changed nothing. Blanks around the instruction don't count either, and null
  // equals an empty text.
  const isChanged =
    instruction !== (customization.custom_instruction?.trim() ?? '') ||
    interval !== customization.insight_interval_seconds ||
    access !== customization.use_entity_context
  useUnsentDialog(isChanged)
  // Only the upper limit is checked, and on the trimmed text. An emptied instruction can be saved,
  // and send turns it into null.
  const canSave = isChanged && instruction.length <= maxLength

  /** The request replaces all three: what the user hasn't changed goes as it is by now. */
  async function send() {
    const path = { workspace_id: recording.workspace_id, recording_id: recording.id }
    // Say the form was opened at 15 seconds, somebody else has stored 60 since, and only the
    // instruction was edited here. This read brings the 60, while customization may still hold 15
    // and would write it back. If the read fails, send rejects before anything is replaced.
    const stored = await readNow('fetchRecordingLiveAssistCustomization', { path })
    const next = { ...stored.customization, ...changes }
    return mutateAsync({
      path,
      body: {
        custom_instruction: next.custom_instruction?.trim() || null,
        insight_interval_seconds: next.insight_interval_seconds,
        use_entity_context: next.use_entity_context,
      },
    })
  }

  // In LiveInsightsCustomizeButton onClose also forgets the changes, so it may run only once they
  // are stored.
  const { submit, isPending } = useDialogRequest({
    send,
    failureTitle: t`Couldn't save customization`,
    onSuccess: onClose,
  })

  // The submit handler checks canSave itself and doesn't rely on the disabled button. The editor
  // takes its text as a default value, which includes unsaved changes, so a form that is mounted
  // again goes on from what was written before.
  return (
    <Form sending={isPending} onFormSubmit={() => void (canSave && submit())} style={styles.form}>
      <MarkdownEditor
        aria-label={t`Customize live insights`}
        variant="prose"
        toolbar
        // oxlint-disable-next-line jsx-a11y/no-autofocus -- else the popover begins at a button of the toolbar
        autoFocus
        defaultValue={custom_instruction ?? ''}
        onChange={(text) => onChange({ custom_instruction: text })}
        placeholder={t`e.g. highlight unanswered questions and suggest next steps`}
      />
      <Field>
        <FieldLabel>{t`Insight interval`}</FieldLabel>
        <FieldDescription>{t`How often AI checks for new insights.`}</FieldDescription>
        <OptionSelect
          items={INSIGHT_INTERVAL_OPTIONS.map(({ value, label }) => ({ value, label: t(label) }))}
          value={interval}
          onValueChange={(next) => onChange({ insight_interval_seconds: next })}
        />
      </Field>
      <Field>
        <FieldLabel>{t`Use attached resources`}</FieldLabel>
        <OptionSelect
          items={RESOURCE_ACCESS_OPTIONS.map(({ value, label }) => ({ value: String(value), label: t(label) }))}
          value={String(access)}
          onValueChange={(next) =>
            onChange({
              use_entity_context: RESOURCE_ACCESS_OPTIONS.find(({ value }) => String(value) === next)!.value,
            })
          }
        />
      </Field>
      <div {...stylex.props(styles.footer)}>
        <Button variant="ghost" disabled={isPending} onClick={onRequestReset} style={styles.reset}>
          {t`Reset to default`}
        </Button>
        <Button variant="outline" disabled={isPending} onClick={onClose}>
          {t`Cancel`}
        </Button>
        <Button type="submit" variant="primary" loading={isPending} disabled={!canSave}>
          {t`Save`}
        </Button>
      </div>
    </Form>
  )
}

const styles = stylex.create({
  form: { display: 'flex', flexDirection: 'column', gap: spacing.lg },
  footer: { display: 'flex', justifyContent: 'flex-end', gap: spacing.md },
  reset: { marginInlineEnd: 'auto' },
})
