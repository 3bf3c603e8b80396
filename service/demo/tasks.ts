/*
 * Builds the tasks of the demo, their activities and the relations between them. The inner `task`
 * numbers the tasks of each team in the order of the calls and makes their ids from these numbers.
 * Parents and relations name such ids as plain strings, so the order of the list is part of the
 * data. Tasks from `createEarlierTasks` already come as rows and are added at the end.
 */
import type { ServiceData, TaskRow } from '../data.ts'
import { createTaskRow } from '../rows.ts'
import type { Clock } from './clock.ts'
import { choose, times } from './year/choose.ts'
import { clinicName } from './year/names.ts'
import { createEarlierTasks } from './year/tasks.ts'

export function createTasks(at: Clock) {
  // Holds the last number given out in each team. It lives inside the function, so each call of
  // `createTasks` starts again at 1 and gives the same ids.
  const counts: Record<string, number> = {}

  /** The status is named by its key in the team. */
  const task = (team_id: string, title: string, status: string, fields: Partial<TaskRow> = {}): TaskRow => {
    // A team's first task finds no count, takes 0 and becomes number 1. The assignment stores the
    // new count and returns it in one step.
    const number = (counts[team_id] = (counts[team_id] ?? 0) + 1)
    // The status key must be one that `createStatuses` makes for that team: `waiting` is extra in
    // `care`, and `v` has only `open`, `doing` and `done`. The date follows the number: `pd-1` is
    // from day -39 and `care-28` from day -12. Number 40 would fall on day 0 and later ones in the
    // future, unless `fields`, spread last, sets another date.
    return createTaskRow({
      id: `${team_id}-${number}`,
      workspace_id: team_id === 'v' ? 'garden' : 'senna',
      team_id,
      number,
      title,
      status_id: `${team_id}-${status}`,
      created_at: at(-40 + number, '10:00'),
      ...fields,
    })
  }

  // Called once, because its result feeds both `activities` and `tasks`. These tasks don't pass
  // through `task` and aren't counted, so their ids must differ from those made here.
  const earlier = createEarlierTasks(at)

  // Add a task after the others of its team, or the ids written out below shift. `eng-5`, the
  // failing import, is marked as a duplicate of `eng-4`, the import itself; a new `eng` task above
  // them would make that relation point at other tasks. `eng-8` is the calendar bookings task far
  // down the list, and the 25 training tasks take `care-3` to `care-27`, all under `care-1`.
  return {
    activities: earlier.activities,
    tasks: [
      task('pd', 'Reminder wording in English and Vietnamese', 'in-progress', {
        description: 'Two sentences at most. Say **who**, **when** and **how to move it**.',
        priority: 'high',
        assignee_id: 'linh',
        project_id: 'portal',
        estimate: 3,
        due_at: at(1, '17:00'),
        context_ids: ['portal-kickoff'],
        attachment_ids: ['file-languages', 'file-wireframe'],
      }),
      task('pd', 'Collect the languages that receptionists speak', 'done', {
        assignee_id: 'linh',
        parent_task_id: 'pd-1',
      }),
      task('pd', 'Check the length limits of SMS and Zalo', 'to-do', { assignee_id: 'jo', parent_task_id: 'pd-1' }),
      task('pd', 'Empty state of the appointment list', 'in-review', {
        priority: 'medium',
        assignee_id: 'aisha',
        project_id: 'portal',
        estimate: 2,
      }),
      task('pd', 'Interview five clinic owners about no-shows', 'to-do', {
        priority: 'medium',
        assignee_id: 'linh',
        project_id: 'insights',
        due_at: at(-2, '12:00'),
      }),
      task(
        'pd',
        'Decide whether patients may see the names of other practitioners in the same clinic before they have had their first appointment',
        'to-do',
        { priority: 'low', assignee_id: 'linh', project_id: 'portal' },
      ),
      task('pd', 'Bảng giá mới cho phòng khám nhỏ', 'backlog', { project_id: 'vietnam' }),
      task('eng', 'Moved instances drift across daylight saving', 'in-progress', {
        priority: 'urgent',
        assignee_id: 'bao',
        project_id: 'sync',
        estimate: 5,
        start_date: at(-3),
        due_at: at(0, '18:00'),
      }),
      task('eng', 'Sign-in link expires while the mail is on its way', 'in-review', {
        priority: 'high',
        assignee_id: 'priya',
        project_id: 'portal',
        estimate: 2,
      }),
      task('eng', 'Offline list of today’s appointments', 'to-do', {
        assignee_id: 'tomas',
        project_id: 'portal',
        estimate: 8,
        due_at: at(12, '17:00'),
      }),
      task('eng', 'Import patients from CSV', 'in-progress', {
        priority: 'high',
        assignee_id: 'marcus',
        project_id: 'vietnam',
        estimate: 5,
        due_at: at(4, '17:00'),
      }),
      task('eng', 'CSV import fails on names with tone marks', 'duplicate', { assignee_id: 'nam' }),
      task('eng', 'Upgrade the queue', 'done', { assignee_id: 'bao' }),
      task('eng', 'Flaky test: two bookings in the same minute', 'to-do', { priority: 'low' }),
      task('care', 'Lịch đào tạo lễ tân đợt một', 'in-progress', {
        priority: 'high',
        assignee_id: 'han',
        project_id: 'vietnam',
        due_at: at(3, '11:00'),
      }),
      task('care', 'Call Praxis Nord about the renewal', 'to-do', {
        priority: 'medium',
        assignee_id: 'linh',
        due_at: at(2, '10:00'),
        // The broker is someone whom Linh can't see.
        context_ids: ['praxis-nord', 'broker'],
      }),
      ...times(25, (index) =>
        task('care', `Đào tạo lễ tân: ${clinicName(index)}`, choose(['done', 'done', 'waiting', 'to-do'], index), {
          parent_task_id: 'care-1',
          assignee_id: index % 3 === 0 ? 'han' : null,
          // After all that is told one by one.
          position: 200 + index,
        }),
      ),
      task('care', 'Ask Harbour Physio for their opening hours', 'paused', { assignee_id: 'han' }),
      task('eng', 'Bookings from the phone’s calendar', 'paused', { priority: 'low' }),
      task('v', 'Mua đất và phân trùn quế', 'open', { assignee_id: 'linh', due_at: at(5) }),
      task('v', 'Sửa vòi tưới', 'done', { assignee_id: 'minh' }),
      ...earlier.tasks,
    ],
    taskRelations: [
      { id: 'relation-1', task_id: 'eng-5', related_task_id: 'eng-4', relation_type: 'duplicate' },
      { id: 'relation-2', task_id: 'eng-3', related_task_id: 'eng-2', relation_type: 'blocked_by' },
      // One task that is related in every way.
      { id: 'relation-3', task_id: 'eng-8', related_task_id: 'eng-3', relation_type: 'relates_to' },
      { id: 'relation-4', task_id: 'eng-8', related_task_id: 'eng-7', relation_type: 'blocked_by' },
      { id: 'relation-5', task_id: 'eng-8', related_task_id: 'care-2', relation_type: 'blocking' },
      { id: 'relation-6', task_id: 'eng-8', related_task_id: 'pd-7', relation_type: 'duplicate' },
      { id: 'relation-7', task_id: 'pd-4', related_task_id: 'eng-8', relation_type: 'duplicate' },
    ],
  } satisfies Partial<ServiceData>
}
