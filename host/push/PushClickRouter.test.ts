/*
 * Checks where a push notification's link leads: into the application, to the browser or nowhere,
 * and that the link is found in both shapes of launch information. Window and browser are mocks,
 * so the cases compare recorded calls.
 */
import { shell } from 'electron'
import { expect, test, vi } from 'vitest'
import { findLaunchLink, PushClickRouter } from './PushClickRouter.ts'

const APP = 'https://app.example.com'

// An empty object means that neither target may be called. The link with the double slash has the
// application's own origin, but its path alone would be read as another host.
test.each([
  ['/senna/tasks/t1?view=board#c2', { path: '/senna/tasks/t1?view=board#c2' }],
  [`${APP}/senna`, { path: '/senna' }],
  ['https://cal.example.com/b/1', { outside: 'https://cal.example.com/b/1' }],
  [`${APP}//evil.example.com/`, {}],
  ['file:///etc/passwd', {}],
  ['com.tavrinhq.desktop://senna', {}],
  ['https://', {}],
])('%s', (link, opened: { path?: string; outside?: string }) => {
  const reveal = vi.fn<(path?: string) => void>()
  const openExternal = vi.spyOn(shell, 'openExternal').mockResolvedValue()
  new PushClickRouter({ windows: { reveal }, workspaceAppUrl: APP }).open(link)
  expect(reveal.mock.calls).toEqual(opened.path ? [[opened.path]] : [])
  expect(openExternal.mock.calls).toEqual(opened.outside ? [[opened.outside]] : [])
  openExternal.mockRestore()
})

test('finds the link in either form of the launch information', () => {
  const payload = { aps: {}, body: { delivery_id: 'd1', url: '/senna' } }
  expect(findLaunchLink(payload)).toBe('/senna')
  expect(findLaunchLink({ identifier: 'd1', userInfo: payload })).toBe('/senna')
  for (const other of [undefined, {}, { userInfo: {} }, { body: { url: 1 } }])
    expect(findLaunchLink(other)).toBeUndefined()
})
