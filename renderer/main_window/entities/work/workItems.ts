import type { Id, Project, Task } from '~/api/index.ts'
import { projectPath, taskPath } from '../../core/links.ts'

/** A project or task whose related items include an entity. */
export type WorkItem = { type: 'project'; data: Project } | { type: 'task'; data: Task }

export const workItemId = ({ data }: WorkItem): Id => data.id

export const workItemPath = (item: WorkItem): string =>
  item.type === 'project' ? projectPath(item.data) : taskPath(item.data)
