/*
 * Drives drag and drop in the sidebar through the rendered app with mouse events, against a demo
 * service that is made anew for each test. A drop that is taken opens a question first, so the
 * tests look at the service's records and requests, not just at the page, to tell a move that was
 * asked about from one that was made. The helpers read the shared `service`, so they can be called
 * once `beforeEach` has set it.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, type Locator } from 'vitest/browser'
import { forEveryone } from '~/service/rows.ts'
import { at, mouse } from '~/ui/kit/mouse.ts'
import { renderApp } from '../../testApp.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'

/**
 * Written without the `doc-` prefix: the filter below cuts it off before it compares, and `doc`
 * and `below` put it back.
 */
const DOCS = [
  'handbook',
  'first-week',
  'on-call',
  'on-call-vn',
  'portal-brief',
  'portal-research',
  'tone',
  'one-on-one',
]

let service: DemoService
beforeEach(async () => {
  await page.viewport(1280, 2400)
  service = createDemoService()
  const { data } = service
  // Few enough to all stand in the sidebar.
  data.files = data.files.filter(({ id }) => DOCS.includes(id.slice('doc-'.length)))
  for (const recording of data.recordings) recording.location = { type: 'personal' }
  // Gives the second test its read-only target, as everyone in the workspace may view this doc and
  // no more.
  doc('tone').permissions = [forEveryone('senna', 'viewer')]
})

const open = (path: string) => renderApp({ client: service.client, path: `/senna/${path}` })
/**
 * Looks the doc up at each call, so a polled expectation sees the record as it is then.
 */
const doc = (id: string) => service.data.files.find((file) => file.id === `doc-${id}`)!
const below = (id: string) => ({ type: 'parent', parent_id: `doc-${id}` })
const sidebar = page.getByRole('navigation', { name: 'Workspace' })
const link = (name: string) => sidebar.getByRole('link', { name, exact: true })
const question = page.getByRole('alertdialog')
const confirm = () => question.getByRole('button', { name: 'Move', exact: true }).click()

const frames = async (count = 4) => {
  for (let frame = 0; frame < count; frame += 1) await new Promise(requestAnimationFrame)
}

/**
 * The first moves go just 2, 4 and 6 pixels from the start, so that the drag is under way before
 * the pointer jumps to its target. The target is measured after that, as the list may have shifted
 * when the drag began.
 */
async function drag(item: Locator, target: Locator) {
  const from = at(item.element())
  await mouse('mousePressed', from)
  for (const by of [2, 4, 6]) await mouse('mouseMoved', { x: from.x + by, y: from.y + by })
  await frames()
  const to = at(target.element())
  await mouse('mouseMoved', to)
  await frames()
  await mouse('mouseReleased', to)
  await frames()
  await expect.poll(() => document.querySelector('[data-dnd-dragging]'), { timeout: 5000 }).toBe(null)
}

test('a doc is dragged onto another one of the sidebar, and stands below it once that is confirmed', async () => {
  await open('booking-pages')
  await expect.element(link('Patient portal brief')).toBeVisible()
  await drag(link('Patient portal brief'), link('Handbook'))
  await expect.element(question).toHaveAccessibleName('Move Patient portal brief?')
  // The question alone changes nothing; the location is still the old one until the answer.
  expect(doc('portal-brief').location).toEqual({ type: 'workspace' })
  await confirm()
  await expect.poll(() => doc('portal-brief').location).toEqual(below('handbook'))
  // The doc that took it unfolds.
  await expect.element(link('Your first week')).toBeVisible()
  // Climbs from the link to the list that holds it, then to the row around that list, whose first
  // link is the parent.
  await expect
    .poll(() => link('Patient portal brief').element().closest('ul')!.closest('li')!.querySelector('a')!.textContent)
    .toContain('Handbook')

  // Here the target is a section and not a doc. Cancelling must leave the doc below its parent.
  await drag(link('Your first week'), sidebar.getByRole('button', { name: 'Teamspace', exact: true }))
  await expect.element(question).toHaveAccessibleName('Move Your first week?')
  await question.getByRole('button', { name: 'Cancel' }).click()
  expect(doc('first-week').location).toEqual(below('handbook'))
})

test('what is dropped on a read-only doc or on its own parent stays where it is', async () => {
  await open('booking-pages')
  await sidebar.getByRole('button', { name: 'Expand Handbook' }).click()
  await expect.element(link('Your first week')).toBeVisible()
  for (const target of ['How we write', 'Handbook']) {
    await drag(link('Your first week'), link(target))
    await expect.element(question).not.toBeInTheDocument()
  }
  // An unchanged location wouldn't prove this, since a move that the service refused would leave
  // it unchanged too.
  expect(service.requestsOf('moveEntity')).toEqual([])
})
