/*
 * Describes, for tasks, projects, contacts and companies, the fields in which a suggestion is
 * compared with its record and how each value is drawn. `changedFields` takes one of the tables
 * with both sets of values and keeps, in the table's order, the fields that the suggestion fills
 * with something else. A field is compared by its key but may be drawn from another one:
 * `status_id` tells whether the status differs, while `show` reads `status`. The descriptors that
 * several tables share are declared once, ahead of them.
 */
import type { ReactNode } from 'react'
import type { I18n, MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { CompanySuggestion, ContactSuggestion, ProjectSuggestion, TaskSuggestion } from '~/api/index.ts'
import { formatShortDate } from '~/ui/format/date.ts'
import { EMPLOYEE_RANGE_LABELS, INDUSTRY_LABELS } from '../../directory/directoryLabels.ts'
import { PriorityLabel, StatusLabel } from '../../tasks/fields/ValueLabels.tsx'
import { UserNameChip } from './ProposedChanges.tsx'
import { suggestedDate } from './suggestedDate.ts'

/** A field in which a suggestion may differ from its record. Both have the same names. */
export interface ReviewField<Values> {
  /**
   * The key that is compared. `show` may read a different one: for an assignee, `assignee_id` is
   * compared and `assignee` is drawn.
   */
  field: keyof Values & string
  /**
   * A descriptor and not a text, because the tables are built when the module loads, outside any
   * component. It has to be translated where it is rendered.
   */
  label: MessageDescriptor
  /**
   * May give null, undefined or an empty text if that side has no value, which is the case that
   * `absent` is for.
   */
  show: (values: Values, i18n: I18n) => ReactNode
  /** Said of a side that has nothing to show. */
  absent?: MessageDescriptor
  /** By default the old and the new value stand side by side. */
  layout?: 'name' | 'text'
}

/**
 * An empty proposal counts as no proposal, so a suggestion can't clear a field through this. The
 * comparison is by identity: it suits ids, numbers and texts, whereas two objects for the same
 * user would count as a change. Dates are compared as texts, so two spellings of one moment differ
 * as well.
 */
export const changedFields = <Values,>(
  fields: readonly ReviewField<Values>[],
  current: Values,
  proposed: Values,
): ReviewField<Values>[] =>
  fields.filter(({ field }) => {
    const value = proposed[field]
    // The three kinds of emptiness are spelled out because a zero must pass: a proposed estimate
    // of 0 against a current 3 is kept, where a plain test for truth would drop it.
    return value !== undefined && value !== null && value !== '' && value !== current[field]
  })

/**
 * Without a date, the null of `suggestedDate` is passed on unformatted, so that `absent` can take
 * its place.
 */
const dayOf = (date: string | null | undefined, i18n: I18n) => {
  const day = suggestedDate(date)
  return day && formatShortDate(i18n, day)
}

const none = msg`None`
/**
 * `as const` keeps `field` a literal; widened to `string`, it would no longer fit `keyof Values &
 * string`. `show` asks just for the part that it reads, so one object fits tables with different
 * values.
 */
const description = {
  field: 'description',
  label: msg`Description`,
  show: (values: { description?: string | null }) => values.description,
  layout: 'text',
} as const
const priority = {
  field: 'priority',
  label: msg`Priority`,
  show: (values: Pick<TaskSuggestion, 'priority'>) => values.priority && <PriorityLabel priority={values.priority} />,
} as const
const status = {
  field: 'status_id',
  label: msg`Status`,
  // The record's own is always known.
  absent: msg`Updated`,
  // The id and the object are separate values. Where a side has an id but no `status` object,
  // there is no label to draw.
  show: (values: Pick<TaskSuggestion, 'status'>) => values.status && <StatusLabel status={values.status} />,
} as const
const startDate = {
  field: 'start_date',
  label: msg`Start date`,
  absent: none,
  show: (values: Pick<TaskSuggestion, 'start_date'>, i18n: I18n) => dayOf(values.start_date, i18n),
} as const

/**
 * Holds the ids, which are compared, together with the objects behind them, which are drawn.
 * Whoever builds these values has to keep each pair in step.
 */
export type TaskValues = Pick<
  TaskSuggestion,
  | 'title'
  | 'status_id'
  | 'status'
  | 'priority'
  | 'assignee_id'
  | 'assignee'
  | 'start_date'
  | 'due_at'
  | 'estimate'
  | 'description'
>
export const TASK_FIELDS: readonly ReviewField<TaskValues>[] = [
  { field: 'title', label: msg`Title`, show: ({ title }) => title, layout: 'name' },
  status,
  priority,
  {
    field: 'assignee_id',
    label: msg`Assignee`,
    absent: msg`Unassigned`,
    show: ({ assignee }) => assignee && <UserNameChip user={assignee} />,
  },
  startDate,
  { field: 'due_at', label: msg`Due date`, absent: none, show: ({ due_at }, i18n) => dayOf(due_at, i18n) },
  // A zero is an estimate, too.
  { field: 'estimate', label: msg`Estimate`, absent: none, show: ({ estimate }) => estimate?.toString() },
  description,
]

export type ProjectValues = Pick<
  ProjectSuggestion,
  'name' | 'status_id' | 'status' | 'priority' | 'lead_id' | 'lead' | 'start_date' | 'end_date' | 'description'
>
export const PROJECT_FIELDS: readonly ReviewField<ProjectValues>[] = [
  { field: 'name', label: msg`Name`, show: ({ name }) => name, layout: 'name' },
  status,
  priority,
  {
    field: 'lead_id',
    label: msg`Lead`,
    absent: msg`No lead`,
    show: ({ lead }) => lead && <UserNameChip user={lead} />,
  },
  startDate,
  { field: 'end_date', label: msg`Target date`, absent: none, show: ({ end_date }, i18n) => dayOf(end_date, i18n) },
  description,
]

export type ContactValues = Pick<ContactSuggestion, 'name' | 'job_title' | 'email' | 'phone' | 'description'>
export const CONTACT_FIELDS: readonly ReviewField<ContactValues>[] = [
  { field: 'name', label: msg`Name`, show: ({ name }) => name, layout: 'name' },
  { field: 'job_title', label: msg`Job title`, absent: none, show: ({ job_title }) => job_title },
  { field: 'email', label: msg`Email`, absent: none, show: ({ email }) => email },
  { field: 'phone', label: msg`Phone`, absent: none, show: ({ phone }) => phone },
  description,
]

export type CompanyValues = Pick<CompanySuggestion, 'name' | 'domain' | 'industry' | 'employee_range' | 'description'>
export const COMPANY_FIELDS: readonly ReviewField<CompanyValues>[] = [
  { field: 'name', label: msg`Name`, show: ({ name }) => name, layout: 'name' },
  { field: 'domain', label: msg`Domain`, absent: none, show: ({ domain }) => domain },
  {
    field: 'industry',
    label: msg`Industry`,
    absent: none,
    // The value is a key into the label table, and `i18n._` turns the entry into text in the
    // active language. A missing industry ends before the lookup, as it has no entry.
    show: ({ industry }, i18n) => industry && i18n._(INDUSTRY_LABELS[industry]),
  },
  {
    field: 'employee_range',
    label: msg`Employees`,
    absent: none,
    show: ({ employee_range }, i18n) => employee_range && i18n._(EMPLOYEE_RANGE_LABELS[employee_range]),
  },
  description,
]
