/*
 * Assembles the whole stored data of the demo from the parts that the other modules create. One
 * moment, `now`, is turned into a clock and handed to the parts that need times, so their dates
 * agree. The parts that depend on each other are made first and in order; the rest are simply
 * spread into the result.
 */
import type { ServiceData } from '../data.ts'
import { createAttachments } from './attachments.ts'
import { createCalendar, createCalendarAccounts } from './calendar.ts'
import { createChat } from './chat.ts'
import { clockFrom } from './clock.ts'
import { createDirectory } from './directory.ts'
import { createDiscussions } from './discussions.ts'
import { involveInsurer } from './insurer.ts'
import { createIntegrations } from './integrations.ts'
import { createIntelligence } from './intelligence.ts'
import { createFiles } from './library.ts'
import { createLive } from './live.ts'
import { createNotifications } from './notifications.ts'
import { newcomers, people } from './people.ts'
import { createPortalWork } from './portalWork.ts'
import { createProjects } from './projects.ts'
import { createRecordings } from './recordings.ts'
import { createStatuses } from './statuses.ts'
import { createTasks } from './tasks.ts'
import { createWorkspaces } from './workspaces.ts'
import { otherColleagues } from './year/colleagues.ts'

/**
 * A workspace that a real team could have, a small second one, and one to discover. Ids are words, and nothing is left
 * to chance: what was stored is thrown away when these rows aren't the same any more.
 */
export function createDemoData(now = new Date()): ServiceData {
  const at = clockFrom(now)
  const tasks = createTasks(at)
  const portal = createPortalWork(at)
  // Has to happen before the discussions are made: they go through all tasks, and would invent a
  // course for any whose activities are still missing.
  tasks.tasks.push(...portal.tasks)
  tasks.activities.push(...portal.activities)
  const projects = createProjects(at)
  const statuses = createStatuses()
  const discussions = createDiscussions(at, { ...tasks, ...statuses })
  const directory = createDirectory(at)
  // Changes the rows in place, and comes after the portal's tasks have joined the list so that
  // they count too.
  involveInsurer(tasks.tasks, projects.projects)
  // Later keys replace earlier ones. The merged `taskRelations` and `activities` must stay below
  // the spreads that bring lists of the same name, or a part of them is lost.
  return {
    password: 'tavrin-demo',
    users: structuredClone([...people, ...otherColleagues, ...newcomers]),
    sign_in_page: people.map(({ id }) => id),
    pushDevices: [],
    ...createWorkspaces(at),
    ...createNotifications(at),
    ...statuses,
    ...tasks,
    taskRelations: [...tasks.taskRelations, ...portal.taskRelations],
    taskComments: discussions.taskComments,
    ...projects,
    ...directory,
    activities: [...tasks.activities, ...discussions.activities, ...projects.activities, ...directory.activities],
    ...createRecordings(at),
    ...createFiles(at),
    ...createCalendar(now, at),
    ...createCalendarAccounts(at),
    ...createChat(at),
    ...createAttachments(),
    ...createIntegrations(),
    ...createIntelligence(at),
    ...createLive(at),
    release: {
      version: '1.0.0',
      notes: 'The first release.',
      published_at: at(-30),
      sha1: '0'.repeat(40),
      size: 0,
    },
  }
}
