import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Workspace, WorkspaceUpdate } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { formatMinutesOfDay } from '~/ui/format/format.ts'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import { TimeInput } from '~/ui/time-input/TimeInput.tsx'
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

const FIELDS = [
  'project_update_reminder_interval_weeks',
  'project_update_reminder_weekday',
  'project_update_reminder_minute_of_day',
] as const
type Reminder = Pick<Workspace, (typeof FIELDS)[number]>

export function ProjectUpdateRemindersForm({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  const [interval, setInterval] = useState(workspace.project_update_reminder_interval_weeks)
  const [weekday, setWeekday] = useState(workspace.project_update_reminder_weekday)
  const [time, setTime] = useState(() => formatMinutesOfDay(workspace.project_update_reminder_minute_of_day))
  const [changed, setChanged] = useState(false)
  // Not the workspace itself: it already shows what is being saved, and what colleagues have changed since.
  const [saved, setSaved] = useState<Reminder>(workspace)

  const change =
    <Value,>(set: (value: Value) => void) =>
    (value: Value) => {
      set(value)
      setChanged(true)
    }
  const minutes = readWholeTime(time)
  const draft: Reminder = {
    project_update_reminder_interval_weeks: interval,
    project_update_reminder_weekday: weekday,
    project_update_reminder_minute_of_day: minutes ?? saved.project_update_reminder_minute_of_day,
  }
  const readChanges = (): WorkspaceUpdate =>
    Object.fromEntries(FIELDS.filter((field) => draft[field] !== saved[field]).map((field) => [field, draft[field]]))

  return (
    <SettingsSection
      title={t`Reminders`}
      description={t`Set how often project updates are expected and when reminders go out.`}
    >
      <WorkspaceSettingsForm
        workspace={workspace}
        fields={FIELDS}
        canSave={changed && minutes !== null}
        readChanges={readChanges}
        onSaved={() => {
          setSaved(draft)
          setChanged(false)
        }}
      >
        {(disabled) => (
          <>
            <Field name="project_update_reminder_interval_weeks">
              <FieldLabel>{t`Frequency`}</FieldLabel>
              <OptionSelect
                placeholder={t`Select frequency`}
                items={REMINDER_INTERVAL_OPTIONS.map(({ value, label }) => ({ value, label: t(label) }))}
                value={interval}
                onValueChange={change(setInterval)}
                disabled={disabled}
              />
              <FieldError />
            </Field>
            <Field name="project_update_reminder_weekday">
              <FieldLabel>{t`Weekday`}</FieldLabel>
              <OptionSelect
                placeholder={t`Select weekday`}
                items={WEEKDAYS.map((value) => ({ value, label: t(WEEKDAY_LABELS[value]) }))}
                value={weekday as Weekday}
                onValueChange={change(setWeekday)}
                disabled={disabled || interval === 0}
              />
              <FieldError />
            </Field>
            <Field name="project_update_reminder_minute_of_day">
              <FieldLabel>{t`Time`}</FieldLabel>
              <TimeInput
                aria-label={t`Reminder time`}
                value={time}
                onValueChange={change(setTime)}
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
