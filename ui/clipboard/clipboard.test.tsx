/*
 * Tests copying in a real browser, with the clipboard's write methods replaced, so that neither
 * permission nor focus matters. Links and markdown are checked by what reaches the clipboard, and
 * the hook by its `copied` flag under fake timers. The tests share one set of spies, which is put
 * back in order before each of them.
 */
import { setupI18n, type MessageDescriptor } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { ToastManagerContext } from '../toast/toastManager.ts'
import { copyLink, copyMarkdown } from './clipboard.ts'
import { useCopy } from './useCopy.ts'

/**
 * With an empty catalog, messages come out in their English source text, which the expectations
 * compare.
 */
const i18n = setupI18n({ locale: 'en', messages: { en: {} } })
const translate = (message: MessageDescriptor) => i18n._(message)
const toasts = { add: vi.fn(), close: vi.fn() }
const writeText = vi.spyOn(navigator.clipboard, 'writeText')

// The last test leaves `writeText` rejecting, and the link test counts its toasts exactly, so both
// are reset.
beforeEach(() => {
  writeText.mockResolvedValue()
  toasts.add.mockClear()
})
// Done here rather than at the end of a test, so that it also happens after a failed expectation.
afterEach(() => vi.useRealTimers())

// `http-team/tasks/1` is the tricky case: it begins with "http" but has no scheme, so it must be
// treated as a path.
test.each([
  ['acme/tasks/1', new URL('acme/tasks/1', import.meta.env.WORKSPACE_APP_URL).href],
  ['/acme', new URL('/acme', import.meta.env.WORKSPACE_APP_URL).href],
  ['http-team/tasks/1', new URL('http-team/tasks/1', import.meta.env.WORKSPACE_APP_URL).href],
  ['https://tavrin.example/a?b=c', 'https://tavrin.example/a?b=c'],
])('the link %s is copied as %s', async (link, copied) => {
  await copyLink(link, translate, toasts)
  expect(writeText).toHaveBeenLastCalledWith(copied)
  expect(toasts.add).toHaveBeenCalledExactlyOnceWith({ title: 'Link copied', type: 'success' })
})

test('markdown is copied as it is written and as it looks', async () => {
  const write = vi.spyOn(navigator.clipboard, 'write').mockResolvedValue()
  // The link begins with a slash, so its HTML must get the web app's origin, and the table comes
  // out as one only with the GFM extension.
  const markdown = '**Ship** [it](/acme/tasks/1)\n\n| a |\n| - |\n| 1 |'
  await copyMarkdown(markdown, translate, toasts)
  const item = write.mock.lastCall![0][0]!
  expect(await (await item.getType('text/plain')).text()).toBe(markdown)
  const html = await (await item.getType('text/html')).text()
  const address = new URL('/acme/tasks/1', import.meta.env.WORKSPACE_APP_URL).href
  expect(html).toContain(`<p><strong>Ship</strong> <a href="${address}">it</a></p>`)
  expect(html).toContain('<td>1</td>')
})

test('a copy button shows for two seconds after its last success that it has copied', async () => {
  vi.useFakeTimers()
  const { result, act } = await renderHook(() => useCopy(), {
    wrapper: ({ children }) => (
      <I18nProvider i18n={i18n}>
        <ToastManagerContext value={toasts}>{children}</ToastManagerContext>
      </I18nProvider>
    ),
  })
  const copy = (text: string) => act(() => result.current.copy(text, { errorTitle: "Couldn't copy email" }))
  const pass = (time: number) => act(() => vi.advanceTimersByTime(time))
  // The first copy alone would end at 2000 ms. The second, at 1500, moves the end to 3500, so the
  // flag is still on at 3000. The failed copy at 3000 neither ends nor extends it, and 500 ms
  // later it is off.
  await copy('a')
  await pass(1500)
  await copy('b')
  await pass(1500)
  expect(result.current.copied).toBe(true)

  writeText.mockRejectedValue(new Error('Document is not focused.'))
  await copy('c')
  expect(result.current.copied).toBe(true)
  expect(toasts.add).toHaveBeenLastCalledWith({
    title: "Couldn't copy email",
    description: 'Document is not focused.',
    type: 'danger',
  })
  await pass(500)
  expect(result.current.copied).toBe(false)
})
