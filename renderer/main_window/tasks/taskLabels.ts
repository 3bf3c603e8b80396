/*
 * Holds the translatable names of priorities, status categories, relations and subtask actions,
 * and builds the text for subtask progress. The labels are message descriptors, so they are
 * translated where they are shown and follow the language in use there.
 */
import type { I18n, MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { Priority, StatusCategory, TaskRelationType } from '~/api/index.ts'
import type { Translate } from '~/ui/format/format.ts'
import { closedSet } from '../core/vocabulary/closedSet.ts'

/**
 * Asks for a label for each value of the union: a value added to the API types fails to compile
 * until it has one here.
 */
type Labels<Value extends string> = Record<Value, MessageDescriptor>

// Projects have the same priorities and categories.

export const PRIORITIES: readonly Priority[] = ['urgent', 'high', 'medium', 'low', 'none']

export const PRIORITY_LABELS: Labels<Priority> = closedSet(
  {
    urgent: msg`Urgent`,
    high: msg`High`,
    medium: msg`Medium`,
    low: msg`Low`,
    none: msg`No priority`,
  },
  (known) => known.none,
)

/** In the order of the settings; lists have another. */
export const STATUS_CATEGORY_LABELS: Labels<StatusCategory> = closedSet(
  {
    backlog: msg`Backlog`,
    unstarted: msg`Not started`,
    started: msg`In progress`,
    completed: msg`Completed`,
    canceled: msg`Canceled`,
  },
  (known) => known.unstarted,
)

/**
 * The label reads from the task whose relations are shown, so one link has two names: `blocked_by`
 * on one side, `blocking` on the other.
 */
export const TASK_RELATION_LABELS: Labels<TaskRelationType> = closedSet(
  {
    blocked_by: msg`Blocked by`,
    blocking: msg`Blocking`,
    relates_to: msg`Related to`,
    duplicate: msg`Duplicate of`,
    duplicated_by: msg`Duplicated by`,
  },
  (known) => known.relates_to,
)

export const SUBTASK_LABELS = {
  create: msg`Create subtask`,
  existing: msg`Add existing task`,
  existingError: msg`Couldn't add subtask`,
}

export function subtaskProgressLabel(
  translate: Translate,
  locale: I18n['locale'],
  progress: { completed: number; total: number },
): { count: string; label: string } {
  // Both numbers are formatted before they enter the texts, so the short count and the label
  // agree. In English, 3 of 1200 gives `3/1,200` and `Subtasks, 3 of 1,200 completed`.
  const format = new Intl.NumberFormat(locale)
  const completed = format.format(progress.completed)
  const total = format.format(progress.total)
  return { count: `${completed}/${total}`, label: translate(msg`Subtasks, ${completed} of ${total} completed`) }
}
