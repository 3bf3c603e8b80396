/*
 * Lists what differs between the two states that a report carries, as rows of a label, the old
 * value and the new one. Each kind of value has its own test for a change, and the rows that pass
 * are drawn together as one description list.
 */
import { Fragment, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowRightIcon } from '@phosphor-icons/react/ArrowRight'
import * as stylex from '@stylexjs/stylex'
import type { ProjectUpdate } from '~/api/index.ts'
import { formatShortDate } from '~/ui/format/date.ts'
import { iconSizeStyles, typographyStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import { PriorityLabel, StatusLabel } from '../../../tasks/fields/ValueLabels.tsx'

/**
 * A scope of 0 counts as 1, so 0 of 0 gives 0 and not NaN. 3 of 8 is 37.5, which rounds to 38.
 */
const percentOf = (completed: number, scope: number) => Math.round((completed / (scope || 1)) * 100)

/** What has changed in the project since the report before. What was empty on either side isn't told. */
export function ProjectUpdateDiff({ update }: { update: ProjectUpdate }) {
  const { t, i18n } = useLingui()
  const { from_status, to_status, from_priority, to_priority } = update
  const rows: { label: string; from: ReactNode; to: ReactNode }[] = []

  const progress = [
    percentOf(update.from_completed, update.from_scope),
    percentOf(update.to_completed, update.to_scope),
  ] as const
  // The rounded numbers are compared, not the counts: going from 1 of 3 to 2 of 6 stays at 33% and
  // adds no row.
  if (progress[0] !== progress[1]) rows.push({ label: t`Progress`, from: `${progress[0]}%`, to: `${progress[1]}%` })
  // Statuses are objects and are compared by id, so one that only differs in other fields, such as
  // its name, adds no row. Priorities below are compared as plain values.
  if (from_status && to_status && from_status.id !== to_status.id) {
    rows.push({ label: t`Status`, from: <StatusLabel status={from_status} />, to: <StatusLabel status={to_status} /> })
  }
  if (from_priority && to_priority && from_priority !== to_priority) {
    rows.push({
      label: t`Priority`,
      from: <PriorityLabel priority={from_priority} />,
      to: <PriorityLabel priority={to_priority} />,
    })
  }
  // Compares the strings as they come and formats them only for display. A date that was set or
  // cleared since has null on one side and is passed over.
  const addDate = (label: string, from: string | null, to: string | null) => {
    if (from && to && from !== to) {
      rows.push({ label, from: formatShortDate(i18n, from), to: formatShortDate(i18n, to) })
    }
  }
  addDate(t`Start date`, update.from_start_date, update.to_start_date)
  addDate(t`End date`, update.from_end_date, update.to_end_date)

  // Without rows there is no list at all, not an empty one. Below, the label can serve as key
  // because each is pushed at most once.
  if (rows.length === 0) return null
  return (
    <dl {...stylex.props(typographyStyles.body2, styles.rows)}>
      {rows.map(({ label, from, to }) => (
        <Fragment key={label}>
          <Text as="dt" variant="label3" color="textSecondary">
            {label}
          </Text>
          <dd {...stylex.props(styles.change)}>
            {from}
            <ArrowRightIcon aria-hidden {...stylex.props(iconSizeStyles.xs)} />
            {to}
          </dd>
        </Fragment>
      ))}
    </dl>
  )
}

/**
 * The zero minimum lets the value column become narrower than its content, so that long values
 * wrap instead of widening the grid.
 */
const styles = stylex.create({
  rows: {
    display: 'grid',
    gridTemplateColumns: 'max-content minmax(0, 1fr)',
    alignItems: 'center',
    columnGap: spacing.lg,
    rowGap: spacing.xs,
    margin: 0,
    color: colors.textSecondary,
  },
  change: { display: 'flex', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm, margin: 0 },
})
