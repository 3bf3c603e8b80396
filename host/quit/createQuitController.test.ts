/*
 * Drives the quit controller with mock actions and checks when a quit event is held back, when the
 * user is asked and when the quit action runs. The controller keeps state between calls, so
 * repeated calls within one test are part of what is checked.
 */
import { expect, test, vi } from 'vitest'
import { createQuitController, type QuitParticipant } from './createQuitController.ts'

const question = (message: string): ReturnType<QuitParticipant['confirmation']> => ({
  message,
  detail: `${message} detail`,
  buttons: ['Quit', 'Stay'],
})

/**
 * `answer` is the reply to each question. Every event gets its own `preventDefault` mock, which
 * tells which of several requests was held back.
 */
function setUp(participants: QuitParticipant[], answer = true) {
  const actions = { confirm: vi.fn(async () => answer), reveal: vi.fn(), quit: vi.fn(), reportFailure: vi.fn() }
  const quit = createQuitController(participants, actions)
  const event = () => ({ preventDefault: vi.fn() })
  return { actions, quit, event }
}

test('lets the quit proceed when there is nothing to ask or to wait for', async () => {
  const { quit, actions, event } = setUp([{ confirmation: () => null }])
  const request = event()
  await quit(request)
  expect(request.preventDefault).not.toHaveBeenCalled()
  expect(actions.quit).not.toHaveBeenCalled()

  // Without an event there is nothing to let through, so the controller has to run the given
  // action itself.
  const install = vi.fn()
  await quit(undefined, install)
  expect(install).toHaveBeenCalledOnce()
})

test('asks once for all, shuts down, and quits', async () => {
  const release = vi.fn(async () => {})
  const { quit, actions, event } = setUp([
    { confirmation: () => question('Recording'), release },
    { confirmation: () => null },
    { confirmation: () => question('Uploads') },
  ])
  const [first, second, last] = [event(), event(), event()]
  const quitting = quit(first)
  // The first call marks itself as in progress before it first waits, so this one is held back and
  // dropped without a second question.
  await quit(second)
  expect(first.preventDefault).toHaveBeenCalled()
  expect(second.preventDefault).toHaveBeenCalled()
  await quitting
  expect(actions.confirm).toHaveBeenCalledExactlyOnceWith([question('Recording'), question('Uploads')])
  expect(release).toHaveBeenCalledOnce()
  expect(actions.quit).toHaveBeenCalledOnce()

  // Once all is released, events pass. Otherwise the quit that the controller itself requests
  // would be held back again.
  await quit(last)
  expect(last.preventDefault).not.toHaveBeenCalled()
})

test('stays open when the user declines, and asks again the next time', async () => {
  const release = vi.fn(async () => {})
  const { quit, actions, event } = setUp([{ confirmation: () => question('Recording'), release }], false)
  await quit(event())
  // A refusal clears the in-progress mark, so this call starts from the beginning.
  await quit(event())
  expect(actions.confirm).toHaveBeenCalledTimes(2)
  expect(actions.reveal).toHaveBeenCalledTimes(2)
  expect(release).not.toHaveBeenCalled()
  expect(actions.quit).not.toHaveBeenCalled()
})

test('a part that fails to shut down, or never ends doing so, keeps nothing open', async () => {
  vi.useFakeTimers()
  const { quit, actions, event } = setUp([
    { confirmation: () => null, release: () => Promise.reject(new Error('disk')) },
    { confirmation: () => null, release: () => new Promise(() => {}) },
  ])
  const quitting = quit(event())
  // The limit is 10,000 ms. At 9,000 the release that never ends still holds the quit; 1,000 more
  // turn it into the second reported failure, after the rejected one.
  await vi.advanceTimersByTimeAsync(9_000)
  expect(actions.quit).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1_000)
  await quitting
  expect(actions.reportFailure).toHaveBeenCalledTimes(2)
  expect(actions.quit).toHaveBeenCalledOnce()
  vi.useRealTimers()
})
