/*
 * Checks uploads, downloads and lasting data through HTTP requests to a service that each test
 * starts and closes itself. `announce` asks for an upload address, to which a test then sends the
 * bytes.
 */
import { createHash } from 'node:crypto'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { expect, test } from 'vitest'
import { api } from '~/api/endpoints.ts'
import { startService, type Service } from './index.ts'
import { clientOf, trustingFetch } from './testing.ts'

const announce = async (service: Service, file_size: number) => {
  const { data, error } = await api.createUserUpload({
    client: clientOf(service, 'linh'),
    path: { workspace_id: 'senna' },
    body: { file_name: 'talk.mp3', file_size, mime_type: 'audio/mpeg', purpose: 'recording' },
  })
  // The client returns an error instead of throwing it; throwing it here lets a test expect a
  // rejection.
  if (error) throw error
  return data!
}

test('a file is taken once, as it was announced', async () => {
  const service = await startService()
  const file = Buffer.alloc(3_000_000, 7)
  const { upload_url, storage_object_id } = await announce(service, file.length)
  const put = async (body: Buffer<ArrayBuffer>, type = 'audio/mpeg') =>
    (await trustingFetch(service)(upload_url, { method: 'PUT', headers: { 'content-type': type }, body })).status
  // Meant for the first request alone: the next ones reach the route's own checks, as their
  // different statuses show.
  service.faults.add('/storage', { error: { status: 403 } })
  expect(await put(file)).toBe(403)
  expect(await put(file, 'audio/wav')).toBe(415)
  // One byte short of the 3,000,000 announced. This refusal and the one for the type come before a
  // hash is stored, so the address still works for the next attempt.
  expect(await put(file.subarray(1))).toBe(400)
  expect(await put(file)).toBe(200)
  // The stored hash marks the upload as taken, and from then on its address is answered like an
  // unknown one.
  expect(await put(file)).toBe(403)
  const stored = service.data.uploads.find(({ id }) => id === storage_object_id)
  expect(stored!.sha256).toBe(createHash('sha256').update(file).digest('hex'))
  await expect(announce(service, 0)).rejects.toMatchObject({ business_code: 'file_empty' })
  await service.close()
})

test('attachments are downloaded by members who are signed in', async () => {
  const service = await startService()
  const download = async (user?: string) => {
    const headers = user ? { authorization: `Bearer ${service.tokens.issue(user).access_token}` } : undefined
    const answer = await trustingFetch(service)(`${service.url}/api/attachments/file-languages/download`, { headers })
    return [answer.status, answer.headers.get('content-disposition'), await answer.text()]
  }
  // The header carries the name percent-encoded as UTF-8, since it has letters outside ASCII.
  const name = encodeURIComponent('Ngôn ngữ của lễ tân.csv')
  const text = expect.stringContaining('An Bình,5,2,0')
  expect(await download('linh')).toEqual([200, `attachment; filename*=UTF-8''${name}`, text])
  expect((await download())[0]).toBe(401)
  // Minh is signed in but isn't a member, so he gets 404, where a request without a token gets
  // 401.
  expect((await download('minh'))[0]).toBe(404)
  await service.close()
})

test('sign-ins and changes outlive the service in its folder', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'service-test-'))
  const first = await startService({ folder })
  const { access_token } = first.tokens.issue('linh')
  const client = clientOf(first, 'linh')
  await api.updateTask({ client, path: { workspace_id: 'senna', task_id: 'pd-1' }, body: { title: 'Renamed' } })
  // Has to finish before the second service starts, which reads the folder only once, at its
  // start.
  await first.close()

  const second = await startService({ folder })
  expect(second.tokens.userOf(`Bearer ${access_token}`)).toBe('linh')
  expect(second.data.tasks[0]!.title).toBe('Renamed')
  await second.close()
  // A folder that was passed in outlives the service's closing, so the test removes it.
  rmSync(folder, { recursive: true })
})
