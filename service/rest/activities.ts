/*
 * Lists the activities of an entity, a project or a task. Each handler first finds its subject
 * through the call; the shared helper then picks the rows with that subject's id, sorts them and
 * turns them into views, dropping those whose view is undefined. The sort is stable, so reversing
 * the rows first puts the later stored of two equal times on top.
 */
import type { EntityActivity, Id, ProjectActivity, TaskActivity } from '~/api/records.ts'
import { viewActivity } from '../views/activities.ts'
import type { Viewer } from '../views/viewer.ts'
import { findStored } from './entities.ts'
import type { Handlers } from './handler.ts'
import { findProject } from './projects.ts'
import { findTask } from './tasks.ts'

/** Newest first. */
const activitiesOf = <Activity extends EntityActivity | ProjectActivity | TaskActivity>(
  viewer: Viewer,
  { id }: { id: Id },
): Activity[] =>
  viewer.data.activities
    .filter(({ subject_id }) => subject_id === id)
    // What happened in the same millisecond stands in order too.
    .toReversed()
    .toSorted((a, b) => b.created_at.localeCompare(a.created_at))
    .map((row) => viewActivity<Activity>(viewer, row))
    .filter((activity) => activity !== undefined)

export const activityHandlers = {
  listEntityActivities: (call) => activitiesOf<EntityActivity>(call, findStored(call).row),
  listProjectActivities: (call) => activitiesOf<ProjectActivity>(call, findProject(call)),
  listTaskActivities: (call) => activitiesOf<TaskActivity>(call, findTask(call)),
} satisfies Handlers
