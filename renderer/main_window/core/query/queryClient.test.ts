/*
 * Checks how a client from `createQueryClient` treats failures: how often a read is repeated, what
 * is logged and reported, and what happens without a network. Real observers run a mocked request
 * function, so the number of its calls shows the retries. The log handler and `reportError` are
 * mocks shared by the tests and emptied before each one.
 */
import { MutationObserver, onlineManager, QueryObserver } from '@tanstack/react-query'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { Logger, type LogHandler } from '~/bridge/logger.ts'
import { reportError } from '../crashes/crashReports.ts'
import { createQueryClient } from './queryClient.ts'

vi.mock('../crashes/crashReports.ts', () => ({ reportError: vi.fn<typeof reportError>() }))

const log = vi.fn<LogHandler['log']>()
beforeEach(() => {
  vi.clearAllMocks()
  Logger.setHandler({ log }, { dev: false })
})

const busy = { code: 'pool', message: 'Busy' }
const gone = { code: 'not_found', message: 'Gone', resource: 'task' }

// Retries are allowed after failures 0, 1 and 2, so three `pool` errors still reach a fourth call,
// and a fourth error ends the read.
test.each([
  ['a busy service is asked four times', [busy, busy, busy], 'answer', 4, 0],
  ['and given up after that', [busy, busy, busy, busy], undefined, 4, 1],
  ['a refusal stands', [gone], undefined, 1, 1],
])('%s', async (_, failures, data, calls, logged) => {
  const answers = [...failures]
  const queryFn = vi.fn<() => Promise<string>>(async () => {
    const failure = answers.shift()
    if (failure) throw failure
    return 'answer'
  })
  const queryKey = [{ _id: 'fetchTask', baseUrl: '' }]
  const observer = new QueryObserver(createQueryClient(), { queryKey, queryFn, retryDelay: 0 })
  const result = await observer.refetch()
  expect(result.data).toBe(data)
  expect(queryFn).toHaveBeenCalledTimes(calls)
  // The cache's `onError` runs when the read is given up, not per try: four failed calls leave one
  // entry.
  expect(log.mock.calls).toEqual(
    Array(logged).fill(['ERROR', 'api', 'API query failed', expect.objectContaining({ operation: 'fetchTask' })]),
  )
  expect(vi.mocked(reportError)).toHaveBeenCalledTimes(logged)
})

test('offline an action fails at once and never happens later, and a read begins again with the network', async () => {
  const client = createQueryClient()
  // Mounting subscribes the client to `onlineManager`; without it the read wouldn't begin again.
  client.mount()
  onlineManager.setOnline(false)
  try {
    const request = vi.fn<() => Promise<string>>().mockRejectedValue(new TypeError('Failed to fetch'))
    await expect(new MutationObserver(client, { mutationFn: request }).mutate()).rejects.toThrow('Failed to fetch')

    const read = new QueryObserver(client, { queryKey: ['tasks'], queryFn: request })
    onTestFinished(read.subscribe(() => {}))
    await expect.poll(() => read.getCurrentResult().error).toBeInstanceOf(TypeError)
    request.mockResolvedValue('answer')
    onlineManager.setOnline(true)
    await expect.poll(() => read.getCurrentResult().data).toBe('answer')
    // The action once, the read offline, the read online: a repeated action would make four.
    expect(request).toHaveBeenCalledTimes(3)
  } finally {
    onlineManager.setOnline(true)
    client.unmount()
  }
})
