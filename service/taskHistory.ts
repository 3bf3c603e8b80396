import type { Id, Status } from '~/api/records.ts'
import type { ServiceData, TaskRow } from './data.ts'
import { statusOf } from './views/statuses.ts'

type PastStatus = Pick<Status, 'name' | 'category'>

/** The statuses that a task has had, each with the moment from which it had it. */
export interface Stage {
  from: number
  status: PastStatus
}

/** Reads the history once for many tasks. */
export function readStages(data: ServiceData, tasks: TaskRow[]): Map<Id, Stage[]> {
  const stages = new Map<Id, Stage[]>(tasks.map(({ id }) => [id, []]))
  const first = new Map<Id, PastStatus | null>()
  for (const { subject_id, created_at, detail } of data.activities.toSorted((a, b) =>
    a.created_at.localeCompare(b.created_at),
  )) {
    if (detail.type !== 'status_changed' || !stages.has(subject_id)) continue
    if (!first.has(subject_id)) first.set(subject_id, detail.from_status)
    if (detail.to_status) stages.get(subject_id)!.push({ from: Date.parse(created_at), status: detail.to_status })
  }
  for (const { id, created_at, status_id } of tasks) {
    const status = first.get(id) ?? statusOf(data.taskStatuses, status_id)
    stages.get(id)!.unshift({ from: Date.parse(created_at), status })
  }
  return stages
}

/** When the task was completed for good; null while it isn't. */
export function completionOf(stages: Stage[]): number | null {
  if (stages.at(-1)?.status.category !== 'completed') return null
  const open = stages.findLastIndex(({ status }) => status.category !== 'completed')
  return stages[open + 1]!.from
}

/** When work on it began. */
export const startOf = (stages: Stage[]): number =>
  stages.find(({ status }) => status.category === 'started')?.from ?? stages[0]!.from
