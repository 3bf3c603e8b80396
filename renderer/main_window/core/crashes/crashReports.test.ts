/*
 * Checks the path from a failure to the crash reporter: which errors are dropped, what is stripped
 * from those that pass, and when the kept traces are handed over. The client is mocked, so the
 * assertions read exactly what would be sent. One test feeds in several failures that must stay
 * silent before a single one that must not, and the exact list of calls at the end proves both at
 * once.
 */
import { expect, test, vi } from 'vitest'
import { addBreadcrumb, captureException } from './crashClient.ts'
import { addBreadcrumb as leaveTrace, reportError, watchUncaughtErrors } from './crashReports.ts'

vi.mock('./crashClient.ts', () => ({
  addBreadcrumb: vi.fn<typeof addBreadcrumb>(),
  captureException: vi.fn<typeof captureException>(),
}))

test('what only needs the user is no crash; a refusal is reported without what the user has typed', async () => {
  const page = new EventTarget()
  // The watcher calls the bare global, so its listeners land on this target. The binding keeps
  // `this` valid when the function is called without its object.
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page))
  watchUncaughtErrors()
  // With a null error the watcher would build one from the message. Its prefix `ResizeObserver
  // loop` stops that.
  page.dispatchEvent(
    Object.assign(new Event('error'), { message: 'ResizeObserver loop completed with …', error: null }),
  )
  const refusal = { message: 'linh@senna.example is taken' }
  reportError(new DOMException('The user aborted a request.', 'AbortError'))
  // The same code is dropped for `calendar` here and reported for `storage` below, so the category
  // decides.
  reportError({ ...refusal, code: 'integration_required', category: 'calendar' })
  reportError({ ...refusal, code: 'business', business_code: 'integration_reauthentication_required' })
  // Only buffered for now: the client gets it together with the next error that is reported.
  leaveTrace({ category: 'api', level: 'info', message: 'Before it', data: {} })
  reportError({ ...refusal, code: 'integration_required', category: 'storage' }, { operation: 'createFile' })

  // The client is imported dynamically, so the call comes some time after `reportError` has
  // returned.
  await vi.waitFor(() => expect(captureException).toHaveBeenCalled(), 10_000)
  expect(vi.mocked(captureException).mock.calls).toEqual([
    [
      expect.objectContaining({ name: 'integration_required', message: '[email] is taken' }),
      { tags: { operation: 'createFile' } },
    ],
  ])
  expect(addBreadcrumb).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ message: 'Before it' }))
})
