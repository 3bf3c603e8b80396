import type { Task } from '~/api/index.ts'
import { itemPerRecord, type TimelineItem } from '../timeline/timelineScale.ts'

export interface TaskTimelineItem extends TimelineItem {
  task: Task
}

export const toTaskTimelineItem = itemPerRecord((task: Task): TaskTimelineItem => ({
  id: task.id,
  title: task.title,
  startDate: task.start_date ? new Date(task.start_date) : null,
  endDate: task.due_at ? new Date(task.due_at) : null,
  task,
}))
