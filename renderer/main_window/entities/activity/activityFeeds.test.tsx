/*
 * Checks in a browser what the feeds of entities, tasks and projects show for given activities.
 * Tables pair an expected sentence with the part of an activity that matters; helpers fill in the
 * rest and render the feed inside the test providers. The sentences are compared as plain text,
 * after what the avatar and the relative time add has been cut off.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { EntityActivity, ProjectActivity, TaskActivity } from '~/api/index.ts'
import { createFakeDesktop } from '../../core/testing/fakeDesktop.ts'
import { createFakeService } from '../../core/testing/fakeService.ts'
import { TestProviders } from '../../core/testing/TestProviders.tsx'
import { EntityActivityFeed } from './EntityActivityFeed.tsx'
import { ProjectActivityFeed } from '../../projects/screens/ProjectActivityFeed.tsx'
import { TaskActivityFeed } from '../../tasks/screens/activity/TaskActivityFeed.tsx'

/**
 * Distributes over the union, so that each type of activity keeps its own fields. A plain `Omit`
 * would keep only the fields that all of them share.
 */
type Detail<Activity> = Activity extends unknown ? Omit<Activity, 'id' | 'user' | 'is_ai' | 'created_at'> : never
const linh = { name: 'Linh', avatar_url: null }
/**
 * `fields` is spread last and may override the defaults, as the row with `user: null` and `is_ai:
 * true` does.
 */
const complete = <Activity,>(detail: Detail<Activity>, fields: object = {}) =>
  ({
    id: crypto.randomUUID(),
    user: linh,
    is_ai: false,
    created_at: new Date().toISOString(),
    ...detail,
    ...fields,
  }) as Activity

const paging = { hasNextPage: false, isFetchingNextPage: false, onLoadMore() {} }
const renderLink = (href: string) => <a href={href} />

const show = (feed: React.ReactNode) =>
  render(
    <TestProviders host={createFakeDesktop()} client={createFakeService({}).client}>
      {feed}
    </TestProviders>,
  )

/**
 * The cast lets any field name and value through, so the compiler doesn't catch a misspelled field
 * here.
 */
const changed = (field: string, from: unknown, to: unknown) =>
  ({ type: 'field_changed', change: { field, from, to } }) as Detail<EntityActivity>

test.each<[string, Detail<EntityActivity>, object?]>([
  ['Linh created the doc', { type: 'created' }],
  ['AI created the doc', { type: 'created' }, { user: null, is_ai: true }],
  ['Linh changed retranscription from off to on', changed('recording_retranscribe_after_live', false, true)],
  ['Linh set retranscription to on', changed('recording_retranscribe_after_live', null, true)],
  ['Linh cleared title', changed('recording_title', 'Plan', '')],
  ['Linh changed title from <b>a</b> to <0/>', changed('recording_title', '<b>a</b>', '<0/>')],
  ['Linh updated the description', changed('contact_description', null, 'Secret')],
  ['Linh removed the description', changed('contact_description', 'Secret', '')],
  ['Linh set industry to Healthcare', changed('company_industry', null, 'healthcare')],
  ['Linh unlinked an unavailable item', { type: 'link_removed', target: { type: 'inaccessible' } }],
])('the history of an entity says "%s"', async (sentence, detail, fields) => {
  // The second activity has a type that the feed doesn't know and must add nothing to the text.
  const activities = [
    complete<EntityActivity>(detail, fields),
    { ...complete<EntityActivity>(detail), type: 'newer' } as never,
  ]
  const { container } = await show(
    <EntityActivityFeed {...paging} {...{ activities, renderLink }} entityType="file" workspaceUrlKey="senna" />,
  )
  // Cuts off the time, then compares only as many characters from the end as the sentence has,
  // because an avatar's initial can stand before it. Extra text after the sentence fails the test;
  // text before it goes unnoticed.
  expect(container.textContent.replace(/(now|1 sec. ago)$/, '').slice(-sentence.length)).toBe(sentence)
})

test('a linked item leads to its page', async () => {
  const target = { type: 'file', data: { id: 'f1', title: '' } } as never
  const activities = [complete<EntityActivity>({ type: 'link_added', target })]
  await show(
    <EntityActivityFeed {...paging} {...{ activities, renderLink }} entityType="file" workspaceUrlKey="senna" />,
  )
  await expect.element(page.getByRole('link', { name: 'Untitled' })).toHaveAttribute('href', '/senna/files/f1')
})

const project = { id: 'p1', name: 'Portal', workspace: { url_key: 'senna' } }

// An estimate of 0 is a value and must not read as missing. Unlike in the entity feed, an unknown
// type still gets a sentence.
test.each<[string, Detail<TaskActivity>]>([
  ['Linh removed the priority', { type: 'priority_changed', from_priority: 'high', to_priority: 'none' }],
  ['Linh changed status to ', { type: 'status_changed', from_status: null, to_status: null }],
  ['Linh changed estimate from 0 to 3', { type: 'estimate_changed', from_estimate: 0, to_estimate: 3 }],
  ['Linh removed the task from Portal', { type: 'project_changed', from_project: project, to_project: null }],
  ['Linh updated the project', { type: 'project_changed', from_project: null, to_project: null }],
  ['Linh set the due date to Mar 4, 2020', { type: 'due_at_changed', from_due_at: null, to_due_at: '2020-03-04' }],
  ['Linh updated the task', { type: 'newer' } as never],
  ['', { type: 'comment_added', comment: null }],
])('the history of a task says "%s"', async (sentence, detail) => {
  const activities = [complete<TaskActivity>(detail)]
  const { container } = await show(
    <TaskActivityFeed {...paging} {...{ activities, renderLink }} renderComment={() => null} />,
  )
  // The whole text is compared here. The first `L` of `LLinh` comes from the avatar; the lookahead
  // leaves a plain `Linh` alone.
  expect(container.textContent.replace(/^\?|^L(?=Linh)/, '').replace(/(now|1 sec. ago)$/, '')).toBe(sentence)
})

test('a project’s history stands under its months, the newest first', async () => {
  const year = new Date().getFullYear()
  const on = (date: Date) => complete<ProjectActivity>({ type: 'created' }, { created_at: date.toISOString() })
  // Months count from 0, so these are 3 March, 20 March of the year before and 28 February. They
  // are out of order, so the expected headings need the feed to order them and keep the two
  // Marches apart.
  const activities = [new Date(year, 2, 3), new Date(year - 1, 2, 20), new Date(year, 1, 28)].map(on)
  await show(
    <ProjectActivityFeed
      {...paging}
      activities={activities}
      renderUpdate={() => null}
      renderRecordingLink={renderLink}
    />,
  )
  const headings = page.getByRole('heading').elements()
  expect(headings.map(({ textContent }) => textContent)).toEqual(['March', 'February', `March ${year - 1}`])
})
