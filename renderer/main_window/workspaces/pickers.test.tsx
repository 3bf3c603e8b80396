/*
 * Tests the member and team pickers in a real browser against a fake service. `renderPickers`
 * mounts them with a searchable, paged list of members and returns the service, whose recorded
 * requests the tests count and whose answers they may swap. `Assignee` wraps a single-choice
 * picker with state of its own. The list of members is shared and changeable, so it is reset
 * before each test.
 */
import { useState } from 'react'
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { Id, Team, WorkspaceMember } from '~/api/index.ts'
import { createFakeDesktop } from '../core/testing/fakeDesktop.ts'
import { createFakeService, type ServiceRequest } from '../core/testing/fakeService.ts'
import { user } from '../core/testing/records.ts'
import { TestProviders } from '../core/testing/TestProviders.tsx'
import { MemberMultiSelect } from './MemberMultiSelect.tsx'
import { MemberSelect, type MemberSelectProps } from './MemberSelect.tsx'
import { TeamMultiSelect } from './TeamMultiSelect.tsx'

/**
 * The order matters, as the expected options follow it. "Ann" is also the start of "Anna", so one
 * search finds both.
 */
const everybody = ['Bao', 'Ann', 'Anna'].map((name): WorkspaceMember => {
  const id = name.toLowerCase()
  return { id: `m-${id}`, user_id: id, workspace_id: 'w1', is_admin: false, user: user(id, { name }) }
})
let members = everybody
// One test shortens the list; without this, later tests would see fewer members.
beforeEach(() => void (members = everybody))
/**
 * Not in `everybody`, so the fake service never returns this user.
 */
const OUTSIDER = user('zed', { name: 'Zed' })

const listed = <Item,>(items: Item[]) => ({ items, page: 1, page_size: 20, total: items.length, has_next: false })

async function renderPickers(children: React.ReactNode, pageSize = 20) {
  const service = createFakeService({
    listWorkspaceMembers({ query }: ServiceRequest) {
      const found = members.filter(({ user: { name } }) => name.toLowerCase().includes((query.q ?? '').toLowerCase()))
      // With a page size of 1, page 2 gives an `end` of 2, so the slice from 1 to 2 holds Ann
      // alone, and `has_next` is true because 2 is less than 3.
      const end = Number(query.page ?? 1) * pageSize
      return { ...listed(found.slice(end - pageSize, end)), page: end / pageSize, has_next: end < found.length }
    },
    listWorkspaceTeams: listed([{ id: 't1', name: 'Care', accessory: null } as Team]),
  })
  await render(
    <TestProviders host={createFakeDesktop()} client={service.client}>
      {children}
    </TestProviders>,
  )
  return service
}

/**
 * The props are spread last, so a test that passes `onValueChange` replaces the setter, and the
 * value then stays as it began.
 */
function Assignee({ initial = null, ...props }: Partial<MemberSelectProps> & { initial?: Id | null }) {
  const [value, setValue] = useState<Id | null>(initial)
  return (
    <MemberSelect
      workspaceId="w1"
      value={value}
      onValueChange={setValue}
      placeholder="Assign"
      unselectedLabel="No assignee"
      {...props}
    />
  )
}

const trigger = page.getByRole('combobox', { name: 'Assign' })
/**
 * A function, so that `expect.poll` reads the list afresh on each try.
 */
const options = () =>
  page
    .getByRole('option')
    .elements()
    .map((option) => option.textContent)

test('a name and Enter choose whom the service found, never who stands there anyway', async () => {
  const { answers } = await renderPickers(<Assignee extraUsers={[OUTSIDER]} />)
  await expect.element(trigger).toHaveTextContent('Assign')
  await trigger.click()
  // The text of an option begins with the first letter of the name once more, so Zed reads "ZZed".
  // Zed comes from `extraUsers` and stands ahead of those the service lists.
  await expect.poll(options).toEqual(['No assignee', 'ZZed', 'BBao', 'AAnn', 'AAnna'])

  // Keeps the original answer, so that the replacement can hold it back until `resolve` is called
  // and then give the same result.
  const search = answers.listWorkspaceMembers as (request: ServiceRequest) => unknown
  const { promise, resolve } = Promise.withResolvers<void>()
  answers.listWorkspaceMembers = async (request: ServiceRequest) => {
    await promise
    return search(request)
  }
  await userEvent.keyboard('ann')
  // The list is still that of no search.
  await userEvent.keyboard('{Enter}')
  // Enter came before the answer: the list must stay open and nobody may be chosen, although Zed
  // is on offer.
  await expect.element(page.getByPlaceholder('Search members')).toBeVisible()
  expect(trigger.element().textContent).toBe('Assign')
  // Once the answer is released, the Enter pressed earlier takes effect on Ann, the first one
  // found.
  resolve()
  await expect.element(trigger).toHaveTextContent('Ann')
})

test('a list of rows asks for the members once, and once more when the window comes back', async () => {
  const { requests } = await renderPickers(
    <>
      {['ann', 'bao', null].map((id) => (
        <Assignee key={id} initial={id} compact />
      ))}
    </>,
  )
  // Three pickers for the same workspace share one request.
  await expect.poll(() => requests.map(({ id }) => id)).toEqual(['listWorkspaceMembers'])
  await page.getByRole('combobox').last().click()
  await expect.poll(options).toEqual(['No assignee', 'BBao', 'AAnn', 'AAnna'])
  const asked = requests.length
  // Leaves Bao and Ann, so Anna's disappearance proves that the list was really read again.
  members = everybody.slice(0, 2)
  window.dispatchEvent(new Event('focus'))
  await expect.poll(options).toEqual(['No assignee', 'BBao', 'AAnn'])
  expect(requests).toHaveLength(asked + 1)
})

test('whoever is chosen keeps the name when the list is about others, and is looked for on all pages', async () => {
  const { requests } = await renderPickers(<Assignee initial="anna" />, 1)
  await expect.element(trigger).toHaveTextContent('Anna')
  // Pages of one member each put Anna on the third, so three requests are needed to find her name.
  expect(requests).toHaveLength(3)
  await trigger.click()
  await userEvent.keyboard('bao')
  // Anna doesn't match the search, but stays listed because she is the one chosen.
  await expect.poll(options).toEqual(['No assignee', 'AAnna', 'BBao'])
  await page.getByRole('option', { name: 'Bao' }).click()
  await trigger.click()
  // Selects the text in the search field first, so that the new search replaces it. No member
  // matches, which leaves the chosen Bao.
  await userEvent.keyboard('{Control>}a{/Control}zed')
  await expect.poll(options).toEqual(['No assignee', 'BBao'])
  await userEvent.keyboard('{Escape}')
  await expect.element(trigger).toHaveTextContent('Bao')
})

test('a filter tells apart anybody and nobody', async () => {
  const chosen: (Id | null)[] = []
  // The first picker starts with null, which means no filtering; the second starts with the value
  // that stands for nobody. The placeholders tell them apart by name.
  await renderPickers(
    <>
      <Assignee intent="filter" placeholder="Any" onValueChange={(value) => chosen.push(value)} />
      <Assignee intent="filter" placeholder="None" initial="" />
    </>,
  )
  await expect.element(page.getByRole('combobox', { name: 'Any' })).toHaveTextContent('Any assignee')
  await expect.element(page.getByRole('combobox', { name: 'None' })).toHaveTextContent('Unassigned')
  await page.getByRole('combobox', { name: 'Any' }).click()
  await page.getByRole('option', { name: 'Unassigned' }).click()
  expect(chosen).toEqual([''])
})

test('several are chosen one by one, and the last may have to stay', async () => {
  const chosen: Id[][] = []
  // The ids "gone" and "left" belong to no listed member, yet they must be counted and kept.
  await renderPickers(
    <>
      <MemberMultiSelect workspaceId="w1" value={['gone', 'left']} onValueChange={(ids) => chosen.push(ids)} />
      <TeamMultiSelect workspaceId="w1" value={['t1']} onValueChange={(ids) => chosen.push(ids)} minSelected={1} />
    </>,
  )
  const members = page.getByRole('combobox', { name: 'Select members' })
  await expect.element(members).toHaveTextContent('2')
  await members.click()
  await page.getByRole('option', { name: 'Bao' }).click()
  await userEvent.keyboard('{Escape}')
  const teams = page.getByRole('combobox', { name: 'Select teams' })
  await expect.element(teams).toHaveTextContent('Care')
  await teams.click()
  await page.getByRole('option', { name: 'Care' }).click()
  // Both pickers report into the same array. The single entry shows that Bao was added to the ids
  // already there, and that clicking the only chosen team reported nothing, because `minSelected`
  // is 1.
  expect(chosen).toEqual([['gone', 'left', 'bao']])
})
