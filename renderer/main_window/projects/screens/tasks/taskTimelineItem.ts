/*
 * Gives a task the shape that the timeline draws, its start and due date as the two ends, and
 * keeps the task along with it.
 */
import type { Task } from '~/api/index.ts'
import { readDate } from '~/ui/format/format.ts'
import { itemPerRecord, type TimelineItem } from '../timeline/timelineScale.ts'

export interface TaskTimelineItem extends TimelineItem {
  task: Task
}

export const toTaskTimelineItem = itemPerRecord((task: Task): TaskTimelineItem => ({
  id: task.id,
  title: task.title,
  startDate: readDate(task.start_date) ?? null,
  endDate: readDate(task.due_at) ?? null,
  task,
}))
