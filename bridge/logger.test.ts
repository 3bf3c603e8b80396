/*
 * Checks the redaction of free text and what `Logger` hands on, with mocks as the handler and the
 * breadcrumb sink. Info entries are expected at both; error entries reach the handler alone, with
 * the error's own details merged into the caller's fields.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { Logger, redactLogText, type LogHandler } from './logger.ts'

const log = vi.fn<LogHandler['log']>()
const addBreadcrumb = vi.fn()

beforeEach(() => {
  vi.clearAllMocks()
  // The handler is set on the class, so the loggers that the tests create all report to these
  // mocks.
  Logger.setHandler({ log }, { dev: false, addBreadcrumb })
})

const TOKEN = 'eyJhbGciOi.eyJzdWIiOi_-.c2lnbmF0dXJl'

test.each([
  ['open https://a.example/x?y=1 now', 'open [url] now'],
  ['HTTP://a.example/me@b.example and on', '[url] and on'],
  ['from linh@tavrin.example, sent', 'from [email] sent'],
  ['a@b is no address', 'a@b is no address'],
  [`before ${TOKEN} after`, 'before [token] after'],
  ['header bearer  abc.def rest', 'header Bearer [redacted] rest'],
  ['a forbearer here', 'a forbearer here'],
  ['x'.repeat(600), 'x'.repeat(512)],
])('takes what is private out of "%s"', (text, clean) => {
  expect(redactLogText(text)).toBe(clean)
  // The host cleans again what a page has cleaned.
  expect(redactLogText(clean)).toBe(clean)
})

test('a long text without a single space is cleaned in no time', () => {
  const start = performance.now()
  // The closing `@` has no domain after it; a pattern that tried again from each letter would need
  // time quadratic in the 200,000 characters.
  redactLogText(`${'a'.repeat(200_000)}@`)
  expect(performance.now() - start).toBeLessThan(500)
})

test('drops private fields at any depth and keeps the rest', () => {
  new Logger('upload').info('Started', {
    job_id: 'j1',
    file_name: 'secret.mp3',
    FileName: 'secret.mp3',
    level: 'mine',
    missing: undefined,
    request: { source: { name: 'secret.mp3', size: 3, note: 'see https://a.example' }, tags: ['linh@tavrin.example'] },
  })
  // The nested `name` goes while its neighbour `size` stays, the caller's `level` is not passed
  // on, and text is redacted even inside an array.
  const fields = { job_id: 'j1', request: { source: { size: 3, note: 'see [url]' }, tags: ['[email]'] } }
  expect(log).toHaveBeenCalledExactlyOnceWith('INFO', 'upload', 'Started', fields)
  expect(addBreadcrumb).toHaveBeenCalledExactlyOnceWith({
    category: 'upload',
    level: 'info',
    message: 'Started',
    data: fields,
  })
})

test('a field that refers to itself fails no one', () => {
  const circle: Record<string, unknown> = {}
  circle.self = circle
  new Logger('upload').info('Started', { circle, big: 1n, job_id: 'j1' })
  // JSON can hold neither a circle nor a BigInt. Each costs only its own field, and `job_id` still
  // arrives.
  expect(log.mock.lastCall![3]).toEqual({ circle: '[unreadable]', big: '[unreadable]', job_id: 'j1' })
})

test.each([
  [
    Object.assign(new TypeError('No https://a.example'), { code: 404, status: 500 }),
    {
      error: 'TypeError',
      error_message: 'No [url]',
      error_code: 404,
      http_status: 500,
      error_stack: expect.any(String),
    },
  ],
  [
    { code: 'business', message: 'Refused', business_code: 'quota' },
    { error_message: 'Refused', error_code: 'business', business_code: 'quota' },
  ],
  ['boom', { error_message: 'boom' }],
])('records what an error says', (error, fields) => {
  new Logger('auth').error(error, 'Failed', { stage: 'upload' })
  expect(log).toHaveBeenCalledExactlyOnceWith('ERROR', 'auth', 'Failed', { ...fields, stage: 'upload' })
  expect(addBreadcrumb).not.toHaveBeenCalled()
})
