import type { ServiceData } from '../data.ts'
import { createCalendar, createCalendarAccounts } from './calendar.ts'
import { clockFrom } from './clock.ts'
import { createDirectory } from './directory.ts'
import { createFiles } from './library.ts'
import { createNotifications } from './notifications.ts'
import { people } from './people.ts'
import { createProjects } from './projects.ts'
import { createRecordings } from './recordings.ts'
import { createStatuses } from './statuses.ts'
import { createTasks } from './tasks.ts'
import { createWorkspaces } from './workspaces.ts'

/** A workspace that a real team could have, a small second one, and one to discover. */
export function createDemoData(now = new Date()): ServiceData {
  const at = clockFrom(now)
  return {
    password: 'tavrin-demo',
    users: structuredClone(people),
    ...createWorkspaces(at),
    ...createNotifications(at),
    ...createStatuses(),
    ...createTasks(at),
    ...createProjects(at),
    ...createRecordings(at),
    ...createFiles(at),
    ...createDirectory(at),
    ...createCalendar(now, at),
    ...createCalendarAccounts(),
    threads: [
      {
        id: 'thread-1',
        workspace_id: 'senna',
        user_id: 'linh',
        title: 'Questions for Praxis Nord',
        current_message_id: null,
        task_id: null,
        project_id: null,
        entity_id: null,
        updated_at: at(-1, '09:12'),
      },
    ],
    uploads: [],
    pushDevices: [],
    release: {
      version: '1.0.0',
      notes: 'The first release.',
      published_at: at(-30),
      sha1: '0'.repeat(40),
      size: 0,
    },
  }
}
