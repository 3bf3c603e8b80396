/*
 * Plays one story against a started service with three users: a template is created as private,
 * shared with the workspace and finally deleted. The steps depend on their order, since later ones
 * use the id and the visibility set before.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { ApiClient, SummaryTemplatePayload } from '~/api/index.ts'
import { api } from '~/api/endpoints.ts'
import { startService, type Service } from '../index.ts'
import { clientOf } from '../testing.ts'

let service: Service
beforeAll(async () => {
  service = await startService()
})
afterAll(() => service.close())

const path = { workspace_id: 'senna' }
const body: SummaryTemplatePayload = {
  title: 'Mine',
  visibility: 'private',
  category: null,
  language: 'en',
  sections: [{ title: 'One', prompt: 'All of it' }],
}

test('a private template is its author’s alone, and a shared one is changed by its author and admins', async () => {
  const [priya, nam, linh] = ['priya', 'nam', 'linh'].map((user) => clientOf(service, user)) as ApiClient[]
  const { data: made } = await api.createSummaryTemplate({
    client: priya,
    path,
    body,
    throwOnError: true,
  })
  const template = { ...path, template_id: made.id }
  // To a user who can't see it, the template looks missing, not forbidden.
  expect((await api.fetchSummaryTemplate({ client: nam, path: template })).error).toMatchObject({ code: 'not_found' })

  const shared: SummaryTemplatePayload = { ...body, visibility: 'workspace' }
  await api.updateSummaryTemplate({ client: priya, path: template, body: shared, throwOnError: true })
  const seen = await api.fetchSummaryTemplate({ client: nam, path: template, throwOnError: true })
  expect(seen.data.capabilities).toEqual({ can_update: false, can_delete: false, can_clone: true })
  const refused = await api.updateSummaryTemplate({ client: nam, path: template, body: shared })
  // Now that nam can see the template, the refusal is about the action.
  expect(refused.error).toMatchObject({ code: 'forbidden_action' })
  // linh isn't the author, so this passes by other rights; throwOnError turns a refusal into a
  // failed test.
  await api.deleteSummaryTemplate({ client: linh, path: template, throwOnError: true })
})
