/*
 * Runs the upload queue and its transport on a file that is written to disk before every test,
 * while `ground.service` plays the other end and can be told to refuse, hold or drop a request.
 * Each test gets a fresh queue and transport, and the listeners added in `beforeEach` gather what
 * the queue announces into `created`, `failures` and `states`. A test gets its request from
 * `request()`, starts it, waits for a status and then compares those lists with the job and the
 * service's data.
 */
import { createHash, randomBytes } from 'node:crypto'
import { appendFileSync, truncateSync } from 'node:fs'
import { appendFile, truncate, unlink, writeFile } from 'node:fs/promises'
import { createServer, type IncomingHttpHeaders } from 'node:http'
import type { AddressInfo } from 'node:net'
import path from 'node:path'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { ApiError } from '~/api/errors.ts'
import type { CreatedRecording, UploadFailure, UploadJobState, UploadRequest } from '~/bridge/uploads.ts'
import { activateLanguage, loadMessages } from '../messages.ts'
import { prepareGround, workspaceOf } from '../recorder/testing.ts'
import { uploadPercentage } from './showUploadProgress.ts'
import { UploadQueue } from './UploadQueue.ts'
import { UploadTransport } from './UploadTransport.ts'

const ground = prepareGround()
/**
 * Three steps of 1,048,576 bytes and a last one of 354,272, so the end of the file never falls on
 * a full step. Random bytes make a swapped or repeated part show in the digest.
 */
const content = randomBytes(3_500_000)

let transport: UploadTransport
let uploads: UploadQueue
let file: string
let created: CreatedRecording[]
let failures: UploadFailure[]
/** Every state that the jobs went through. */
let states: UploadJobState[]

beforeAll(() => {
  loadMessages()
  activateLanguage('en')
})
beforeEach(async () => {
  transport = new UploadTransport()
  uploads = new UploadQueue({ client: ground.client, transport, source: 'desktop_upload' })
  created = []
  failures = []
  states = []
  uploads.onCreated((recording) => created.push(recording))
  uploads.onFailed((failure) => failures.push(failure))
  uploads.subscribe((jobs) => states.push(...jobs.map(({ state }) => state)))
  file = path.join(ground.folder, 'Interview.MP3')
  await writeFile(file, content)
})

/**
 * Adds the file to the current transport, which notes its size now. A test that wants the file to
 * differ from its request has to change it after this call.
 */
async function request(title = 'Interview'): Promise<UploadRequest> {
  return {
    workspaceId: workspaceOf(ground),
    source: await transport.add(file),
    recording: {
      title,
      projectId: null,
      language: 'auto',
      expectedSpeakerCount: null,
      transcriptionTerms: [],
      summaryTemplateId: null,
      permissions: [],
      recapRecipients: 'owner',
      participants: [],
      relatedItems: [],
      externalCalendarEvent: null,
    },
    location: '',
    draft: { any: 'thing' },
  }
}

const start = async () => uploads.start(await request())
/**
 * Read anew at every call. With an empty queue the access to its state throws, which `hasStatus`
 * takes as one more reason to wait.
 */
const job = () => uploads.getJobs()[0]!
/**
 * A status that is already there satisfies it at once, so it can't tell a second failure from the
 * first unless the job has left that status in between.
 */
const hasStatus = (status: UploadJobState['status']) =>
  vi.waitFor(() => expect(job().state.status).toBe(status), { timeout: 5000 })
/**
 * Both the body of the service's refusal and the error expected in the job, so the field errors
 * have to come through.
 */
const invalidTitle: ApiError = { code: 'invalid_argument', message: 'No', field_errors: { title: ['No'] } }

// The content is the same five bytes each time, so only the name can decide. An ending counts in
// capitals too, while a bare `mp3` without a dot is no ending.
test.each([
  ['Interview.MP3', 'audio/mpeg'],
  ['talk.webm', 'video/webm'],
  ['notes.flac', 'application/octet-stream'],
  ['mp3', 'application/octet-stream'],
])('%s is %s', async (name, mimeType) => {
  const chosen = path.join(ground.folder, name)
  await writeFile(chosen, 'sound')
  expect(await transport.add(chosen)).toMatchObject({ name, mimeType, size: 5 })
})

test('a file arrives whole, tells its progress, and becomes a recording', async () => {
  await start()
  await hasStatus('complete')
  expect(states.flatMap((state) => (state.status === 'uploading' ? state.uploadedBytes : []))).toEqual([
    0, 1_048_576, 2_097_152, 3_145_728, 3_500_000,
  ])
  expect(created).toMatchObject([{ recording: { title: 'Interview' }, input: { source: 'desktop_upload' } }])
  expect(ground.service.data.uploads.at(-1)!.sha256).toBe(createHash('sha256').update(content).digest('hex'))
})

test('the address alone lets a file in: it carries no token', async () => {
  // A server of its own shows the raw headers. It has to read the body to its end, since only then
  // does it answer and let the transfer finish.
  const headers = await new Promise<IncomingHttpHeaders>((resolve) => {
    const server = createServer((incoming, response) => {
      resolve(incoming.headers)
      incoming.resume().on('end', () => response.end())
    }).listen(0, '127.0.0.1', async () => {
      const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`
      await transport.transfer(await transport.add(file), url, {
        onProgress: () => {},
        signal: new AbortController().signal,
      })
      server.close()
    })
  })
  expect(headers).toMatchObject({ 'content-type': 'audio/mpeg', 'content-length': '3500000' })
  expect(headers).not.toHaveProperty('authorization')
})

/**
 * Shared by the failures that lie with the file itself, whether found before sending or on the
 * way.
 */
const CHANGED = /was moved or changed/
test.each([
  ['was cut short', () => truncate(file, 2_000_000), CHANGED],
  ['has grown', () => appendFile(file, 'more'), CHANGED],
  ['is gone', () => unlink(file), CHANGED],
  [
    'is refused',
    async () => void ground.service.faults.add('/storage', { error: { status: 403 } }),
    /^Upload failed with status 403$/,
  ],
  [
    'loses its line',
    async () => void ground.service.faults.add('/storage', { close: true }),
    /^Check your internet connection/,
  ],
])('a file that %s fails, and is sent once more', async (_, spoil, message) => {
  // The order matters: the request notes 3,500,000 bytes, and only then is the file cut,
  // lengthened or deleted, or the service told to fail.
  const chosen = await request()
  await spoil()
  uploads.start(chosen)
  await hasStatus('failed')
  const error = { code: 'upload_failed', message: expect.stringMatching(message) }
  expect(job().state).toEqual({ status: 'failed', stage: 'upload', storageObjectId: null, error })
  expect(failures).toEqual([{ request: chosen, stage: 'upload', error }])

  // The kept request still names the old size, so the original content has to be back before the
  // retry. Where only the service failed, this changes nothing.
  await writeFile(file, content)
  uploads.retry(job().id)
  await hasStatus('complete')
  expect(uploads.getJobs()).toHaveLength(1)
})

test.each([
  ['shrinks', () => truncateSync(file, 1_500_000)],
  ['grows', () => appendFileSync(file, 'more')],
])('a file that %s on its way fails', async (_, change) => {
  // Waits for the first progress above zero, 1,048,576 bytes, and changes the file within that
  // very call, hence the synchronous functions. The cut at 1,500,000 then falls inside the second
  // step. Unsubscribing first keeps the change from happening twice.
  const stop = uploads.subscribe(([first]) => {
    if (first?.state.status !== 'uploading' || !first.state.uploadedBytes) return
    stop()
    change()
  })
  await start()
  await hasStatus('failed')
  expect(job().state).toMatchObject({ stage: 'upload', error: { message: expect.stringMatching(CHANGED) } })
})

test('a refused recording is submitted again without sending the file twice', async () => {
  const { faults, data } = ground.service
  faults.add('createRecording', { error: { status: 422, body: invalidTitle } })
  await start()
  await hasStatus('failed')
  expect(job().state).toMatchObject({ stage: 'request', error: invalidTitle })
  // Retrying does nothing for a request that the service found invalid: the job is still failed
  // right after the call. It takes a start with the same job id and a corrected request.
  uploads.retry(job().id)
  expect(job().state.status).toBe('failed')

  const sent = data.uploads.length
  // Holding the second attempt open shows the job midway: its bytes count as sent in full. The
  // start with the old title meanwhile is ignored, so only "Better" is created.
  const held = faults.hold('createRecording')
  const { id, request: first } = job()
  uploads.start({ ...first, recording: { ...first.recording, title: 'Better' } }, id)
  await held.arrived
  uploads.start(first, id)
  expect(job()).toMatchObject({ id, state: { status: 'uploading', uploadedBytes: content.length } })
  held.release()
  await hasStatus('complete')
  expect(created.map(({ recording }) => recording.title)).toEqual(['Better'])
  expect(data.uploads).toHaveLength(sent)
})

test('a recording whose answer was lost is found again, and never made twice', async () => {
  const { faults, data } = ground.service
  const titles = () => data.recordings.map(({ title }) => title).filter((title) => title.startsWith('Lost'))
  faults.add('createRecording', { loseAnswer: true })
  uploads.start(await request('Lost once'))
  await hasStatus('complete')
  expect(titles()).toEqual(['Lost once'])
  // Empties the queue so that `job()` means the next upload.
  uploads.clear()

  faults.add('createRecording', { loseAnswer: true })
  // The recording exists after the first attempt, but looking for it fails in that attempt and in
  // the next. The third finds it. Had the second created one instead, the title would be there
  // twice.
  faults.add('listRecordings', { close: true, times: 2 })
  uploads.start(await request('Lost twice'))
  await hasStatus('failed')
  expect(job().state).toMatchObject({ error: { message: expect.stringMatching(/^Check your internet connection/) } })
  const { id, request: again } = job()
  uploads.start(again, id)
  await hasStatus('failed')
  uploads.start(again, id)
  await hasStatus('complete')
  expect(titles()).toEqual(['Lost once', 'Lost twice'])
  expect(created).toHaveLength(2)
})

test('a removed job ends without a word, unless its recording is already being made', async () => {
  const { faults } = ground.service
  // Held so that the removal comes while the file is under way; the release afterwards must
  // neither create a recording nor report a failure.
  const transfer = faults.hold('/storage')
  await start()
  await transfer.arrived
  uploads.remove(job().id)
  transfer.release()

  const creation = faults.hold('createRecording')
  await start()
  await creation.arrived
  // By now the service has the request to create the recording, so clearing only empties the list
  // and the creation is still announced. One entry in `created` also proves that the first job
  // made none.
  uploads.clear()
  expect(uploads.getJobs()).toEqual([])
  creation.release()
  await vi.waitFor(() => expect(created).toHaveLength(1), 10_000)
  expect(failures).toEqual([])
  expect(uploads.getJobs()).toEqual([])
})

test('the dock shows the whole percentage of what is being sent', async () => {
  const { source, ...rest } = await request()
  const running = (size: number, uploadedBytes: number) => ({
    id: '',
    request: { ...rest, source: { ...source, size } },
    state: { status: 'uploading' as const, uploadedBytes },
  })
  // Bytes are added up before dividing: 150 of 400 is 37.5, rounded down to 37. The mean of both
  // percentages would be about 41.
  expect(uploadPercentage([running(100, 50), running(300, 100)])).toBe(37)
  expect(uploadPercentage([])).toBeNull()
})
