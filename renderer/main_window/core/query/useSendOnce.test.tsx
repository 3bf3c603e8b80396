/*
 * Sends creations through their hooks to a demo service and breaks single requests, to see that
 * sending again after a failure neither stores a record twice nor returns an older lookalike. A
 * request with `close` leaves nothing stored, while one with `loseAnswer` is stored although the
 * caller gets no answer. The tests compare the ids that come back with the rows the service holds.
 * Where the list can't be read either, the change is rejected, and the next send has to find out.
 */
import { expect, test } from 'vitest'
import type { TaskCreateBody } from '~/api/index.ts'
import { createDemoService } from '../../testService.ts'
import { runHook } from '../../testHook.tsx'
import { useCreateContactMutation } from '../../directory/contactHooks.ts'
import { useCreateSummaryTemplateMutation } from '../../intelligence/templates/summaryTemplateHooks.ts'
import { useCreateTaskMutation } from '../../tasks/taskMutations.ts'
import { useCreateTeamMutation } from '../../workspaces/teamHooks.ts'

const path = { workspace_id: 'senna' }

test('a contact whose answer was lost is stored once, and an older one of the same name is never taken for it', async () => {
  const service = createDemoService()
  const body = { name: 'Ann Lee', email: 'ann@vela.example', linked_entity_ids: [] }
  const stored = () => service.data.contacts.filter(({ name }) => name === body.name)
  const { mutateAsync: send } = (await runHook(service, useCreateContactMutation)).result.current
  const first = await send({ path, body })
  // A creation that gets its answer costs no read of the list.
  expect(service.requestsOf('listContacts')).toEqual([])

  // It never arrives, so the older one isn't it.
  service.faults.add('createContact', { close: true })
  // The fault hits one request: the next send goes through though nothing has lifted it.
  await expect(send({ path, body })).rejects.toBeInstanceOf(TypeError)
  const second = await send({ path, body })
  expect(second.id).not.toBe(first.id)
  expect(stored()).toHaveLength(2)

  // It arrives, and for a while nobody can tell.
  const { promise: isCut, resolve: cut } = Promise.withResolvers<void>()
  service.faults.add('createContact', { loseAnswer: true, delay: isCut })
  // The rejection is turned into a value here, since it is awaited only after further steps and
  // would count as unhandled until then.
  const lost = send({ path, body }).catch((error: unknown) => error)
  // First, closed, second and this one make four. The answer is held back by `isCut`, so the list
  // can be broken before it is lost.
  await expect.poll(() => service.requestsOf('createContact')).toHaveLength(4)
  const repair = service.faults.add('listContacts', { close: true, times: 9 })
  cut()
  expect(await lost).toBeInstanceOf(TypeError)
  repair()
  const third = await send({ path, body })
  // Five sends leave three rows: `third` has the id of the row that the lost request stored. A new
  // creation would have made a fourth.
  expect(stored().map(({ id }) => id)).toEqual([first.id, second.id, third.id])
})

test('a contact or template of the same name that was there before isn’t taken for a new one that got lost', async () => {
  const service = createDemoService()
  const { result } = await runHook(
    service,
    () => [useCreateContactMutation(), useCreateSummaryTemplateMutation()] as const,
  )
  const [contact, template] = result.current
  const { name, email } = service.data.contacts[0]!
  service.faults.add('createContact', { close: true })
  // Name and email both match a stored contact, and the change still has to fail instead of
  // returning that one.
  await expect(contact.mutateAsync({ path, body: { name, email } })).rejects.toBeInstanceOf(TypeError)

  const known = service.data.summaryTemplates.find(({ user_id }) => user_id === 'linh')!
  const { title, visibility, category, language } = known
  const body = { title, visibility, category, language, sections: [{ title: 'Next', prompt: 'What comes next?' }] }
  service.faults.add('createSummaryTemplate', { close: true })
  await expect(template.mutateAsync({ path, body })).rejects.toBeInstanceOf(TypeError)
  service.faults.add('createSummaryTemplate', { loseAnswer: true })
  // Here the change succeeds despite the lost answer, with the id of the new template and not of
  // the one with the same title.
  expect((await template.mutateAsync({ path, body })).id).not.toBe(known.id)
  expect(service.data.summaryTemplates.filter((row) => row.title === title)).toHaveLength(2)
})

test('a task that another form has just created isn’t taken for the one that was lost', async () => {
  const service = createDemoService()
  const { team_id, status_id } = service.data.tasks.find(({ id }) => id === 'eng-1')!
  const body = { title: 'Call back', team_id, status_id, description: null } as TaskCreateBody
  const stored = () => service.data.tasks.filter(({ title }) => title === 'Call back')
  // Two instances of the same hook stand for two forms, and both send the same body.
  const { result } = await runHook(service, () => [useCreateTaskMutation(), useCreateTaskMutation()] as const)
  const [earlier, { mutateAsync: send }] = result.current
  await earlier.mutateAsync({ path, body })
  service.faults.add('createTask', { close: true })
  await expect(send({ path, body })).rejects.toBeInstanceOf(TypeError)
  await send({ path, body })
  // Had the earlier form's task been taken for the lost one, there would still be one row.
  expect(stored()).toHaveLength(2)
})

test('a team that is there already after a lost answer isn’t refused as taken', async () => {
  const service = createDemoService()
  const body = { name: 'Clinics', key: 'CLI', accessory: null, private: false }
  const { result } = await runHook(service, useCreateTeamMutation)
  service.faults.add('createTeam', { loseAnswer: true })
  const repair = service.faults.add('listWorkspaceTeams', { close: true, times: 9 })
  await expect(result.current.mutateAsync({ path, body })).rejects.toBeInstanceOf(TypeError)
  repair()
  // The first send has stored the key already, so this one must return that team instead of
  // failing or adding another.
  expect(await result.current.mutateAsync({ path, body })).toMatchObject({ key: 'CLI' })
  expect(service.data.teams.filter(({ key }) => key === 'CLI')).toHaveLength(1)
})
