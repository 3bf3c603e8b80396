/*
 * Edits when project update reminders go out: how often, on which weekday and at what time. The
 * form works on a copy of the workspace values in which the time is text, and readChanges turns
 * the edits back into the fields of a workspace update. Saving waits until something was touched
 * and the time can be read.
 */
import { useLingui } from '@lingui/react/macro'
import type { Workspace, WorkspaceUpdate } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { formatMinutesOfDay } from '~/ui/format/format.ts'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import { TimeInput } from '~/ui/time-input/TimeInput.tsx'
import { usePageEdits } from '../../../core/edits/useEdits.ts'
import { SettingsPage, SettingsSection } from '../../../core/page/SettingsPage.tsx'
import { useWorkspace } from '../../../core/session/session.ts'
import { WorkspaceSettingsForm } from '../../../workspaces/WorkspaceSettingsForm.tsx'
import { REMINDER_INTERVAL_OPTIONS, WEEKDAY_LABELS, WEEKDAYS, type Weekday } from '../../settingsOptions.ts'
import { readWholeTime } from './wholeTime.ts'

function ProjectUpdatesSettingsPage() {
  const { t } = useLingui()
  return (
    <SettingsPage title={t`Project updates`}>
      <ProjectUpdateRemindersForm workspace={useWorkspace()} />
    </SettingsPage>
  )
}

/**
 * These are the names in the workspace update, and they match the names of the fields below. The
 * form state differs in one: it holds the time as text under its own key.
 */
const FIELDS = [
  'project_update_reminder_interval_weeks',
  'project_update_reminder_weekday',
  'project_update_reminder_minute_of_day',
] as const

export function ProjectUpdateRemindersForm({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  const { project_update_reminder_interval_weeks, project_update_reminder_weekday } = workspace
  // The stored minute of the day becomes text here because the time input edits text.
  const edits = usePageEdits('reminders', {
    project_update_reminder_interval_weeks,
    project_update_reminder_weekday,
    time: formatMinutesOfDay(workspace.project_update_reminder_minute_of_day),
  })
  const { from, values, changes, set } = edits
  // Null means that the text gives no usable time, and it blocks saving.
  const minutes = readWholeTime(values.time)
  // An interval of 0 disables the weekday and the time. Their values stay in the form.
  const interval = values.project_update_reminder_interval_weeks

  // Builds the body to save from the changed values only.
  function readChanges(): WorkspaceUpdate {
    // The time key exists only in the form, so it is taken out; the other keys already have the
    // names of the update.
    const { time, ...body } = changes
    // Compares minutes and not text, so a time written differently but read as the same minute is
    // no change. If the old text reads as 540 and the new one as 570, the body gets 570.
    const isOther = time !== undefined && minutes !== null && minutes !== readWholeTime(from.time)
    // Spreading false adds no key, which leaves the minute out when it is unchanged.
    return { ...body, ...(isOther && { project_update_reminder_minute_of_day: minutes }) }
  }

  return (
    <SettingsSection
      title={t`Reminders`}
      description={t`Set how often project updates are expected and when reminders go out.`}
    >
      <WorkspaceSettingsForm
        workspace={workspace}
        edits={edits}
        fields={FIELDS}
        canSave={edits.isTouched && minutes !== null}
        readChanges={readChanges}
      >
        {(disabled) => (
          <>
            <Field name="project_update_reminder_interval_weeks">
              <FieldLabel>{t`Frequency`}</FieldLabel>
              <OptionSelect
                placeholder={t`Select frequency`}
                items={REMINDER_INTERVAL_OPTIONS.map(({ value, label }) => ({ value, label: t(label) }))}
                value={interval}
                onValueChange={(weeks) => set({ project_update_reminder_interval_weeks: weeks })}
                disabled={disabled}
              />
              <FieldError />
            </Field>
            <Field name="project_update_reminder_weekday">
              <FieldLabel>{t`Weekday`}</FieldLabel>
              <OptionSelect
                placeholder={t`Select weekday`}
                items={WEEKDAYS.map((value) => ({ value, label: t(WEEKDAY_LABELS[value]) }))}
                value={values.project_update_reminder_weekday as Weekday}
                onValueChange={(weekday) => set({ project_update_reminder_weekday: weekday })}
                disabled={disabled || interval === 0}
              />
              <FieldError />
            </Field>
            <Field name="project_update_reminder_minute_of_day">
              <FieldLabel>{t`Time`}</FieldLabel>
              <TimeInput
                aria-label={t`Reminder time`}
                value={values.time}
                onValueChange={(time) => set({ time })}
                disabled={disabled || interval === 0}
              />
              <FieldError />
            </Field>
          </>
        )}
      </WorkspaceSettingsForm>
    </SettingsSection>
  )
}

export { ProjectUpdatesSettingsPage as component }
