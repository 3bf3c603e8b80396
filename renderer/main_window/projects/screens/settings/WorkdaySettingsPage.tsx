/*
 * Edits the working days and hours of a workspace. The stored schedule lists working days, while
 * the form works on one row per weekday, so workdayRowsFromSchedule and workdayRowsToSchedule
 * convert on the way in and out. The rows live in usePageEdits; each WorkdayFields gets one row
 * and reports a changed copy, which replaces the row of the same day. On saving, readChanges reads
 * the workspace again and merges the edited rows into what is stored by then.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Workspace, WorkspaceUpdate } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Switch } from '~/ui/switch/Switch.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { TimeInput } from '~/ui/time-input/TimeInput.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { mergeLists } from '../../../core/edits/mergeLists.ts'
import { usePageEdits } from '../../../core/edits/useEdits.ts'
import { SettingsPage, SettingsSection } from '../../../core/page/SettingsPage.tsx'
import { useReadNow } from '../../../core/query/useReadNow.ts'
import { useWorkspace } from '../../../core/session/session.ts'
import { WorkspaceSettingsForm } from '../../../workspaces/WorkspaceSettingsForm.tsx'
import { WEEKDAY_LABELS } from '../../settingsOptions.ts'
import {
  isWorkdayRangeValid,
  workdayRowsFromSchedule,
  workdayRowsToSchedule,
  type WorkdayRow,
} from './workdaySchedule.ts'

function WorkdaySettingsPage() {
  const { t } = useLingui()
  return (
    <SettingsPage title={t`Workday schedule`}>
      <WorkdayScheduleForm workspace={useWorkspace()} />
    </SettingsPage>
  )
}

/**
 * The schedule is a single field of the workspace, however many days were edited. The const
 * assertion keeps the literal name in the type instead of widening it to string.
 */
const FIELDS = ['workday_schedule'] as const

export function WorkdayScheduleForm({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  const readNow = useReadNow()
  const edits = usePageEdits('workday', { rows: workdayRowsFromSchedule(workspace.workday_schedule) })
  const { from, values, set } = edits
  const { rows } = values
  // Rows that are switched off are not checked, so an unfinished time on a free day does not block
  // saving. A single bad row among the enabled ones does.
  const invalid = rows.some(({ enabled, start, end }) => enabled && !isWorkdayRangeValid(start, end))

  // The schedule is sent whole, so sending the rows on screen would overwrite days that were
  // changed elsewhere since the page was loaded. The merge therefore gets three lists, matched by
  // day: the rows the edits started from, the rows as edited, and the rows as stored now. It has
  // to run at the time of saving, because an earlier read could be out of date again.
  async function readChanges(): Promise<WorkspaceUpdate> {
    const stored = await readNow('fetchWorkspace', { path: { workspace_id: workspace.id } })
    const [before, after, current] = [from.rows, rows, workdayRowsFromSchedule(stored.workday_schedule)]
    return { workday_schedule: workdayRowsToSchedule(mergeLists(before, after, current, ({ day }) => day)) }
  }

  return (
    <SettingsSection
      title={t`Workday schedule`}
      description={t`Select working days. Disabled days are excluded from planning.`}
    >
      <WorkspaceSettingsForm
        workspace={workspace}
        edits={edits}
        fields={FIELDS}
        canSave={edits.isTouched && !invalid}
        readChanges={readChanges}
      >
        {(disabled) => (
          <Column gap="md">
            {rows.map((row) => (
              <WorkdayFields
                key={row.day}
                row={row}
                onChange={(changed) => set({ rows: rows.map((each) => (each.day === changed.day ? changed : each)) })}
                disabled={disabled}
              />
            ))}
            {invalid && (
              <Text variant="body3" color="danger" role="alert">
                {t`Start time must be earlier than end time.`}
              </Text>
            )}
          </Column>
        )}
      </WorkspaceSettingsForm>
    </SettingsSection>
  )
}

interface WorkdayFieldsProps {
  row: WorkdayRow
  onChange: (row: WorkdayRow) => void
  disabled: boolean
}

/**
 * Keeps no copy of the row: each handler passes on the whole row with one property replaced, so
 * switching a day off and on again brings its times back.
 */
function WorkdayFields({ row, onChange, disabled }: WorkdayFieldsProps) {
  const { t } = useLingui()
  const labelId = `workday-label-${row.day}`
  const invalid = row.enabled && !isWorkdayRangeValid(row.start, row.end)
  // Shared by both inputs, so they are disabled and marked invalid together. The switch takes the
  // plain disabled flag instead; with this one, a day that is off could not be switched on again.
  const time = { disabled: disabled || !row.enabled, invalid, size: 'sm' } as const
  return (
    <div role="group" aria-labelledby={labelId} {...stylex.props(styles.row)}>
      <label {...stylex.props(styles.row, styles.day)}>
        <Switch
          aria-labelledby={labelId}
          checked={row.enabled}
          onCheckedChange={(enabled) => onChange({ ...row, enabled })}
          disabled={disabled}
        />
        <Text id={labelId} variant="label2" color={row.enabled ? 'textPrimary' : 'textTertiary'}>
          {t(WEEKDAY_LABELS[row.day])}
        </Text>
      </label>
      <TimeInput
        aria-label={t`Start time`}
        value={row.start}
        onValueChange={(start) => onChange({ ...row, start })}
        {...time}
      />
      <Text color="textTertiary">–</Text>
      <TimeInput
        aria-label={t`End time`}
        value={row.end}
        onValueChange={(end) => onChange({ ...row, end })}
        {...time}
      />
    </div>
  )
}

/**
 * The automatic end margin of the day takes up the free space and pushes both time inputs to the
 * end of the row.
 */
const styles = stylex.create({
  row: { display: 'flex', alignItems: 'center', gap: spacing.lg },
  day: { minWidth: 0, marginInlineEnd: 'auto' },
})

export { WorkdaySettingsPage as component }
