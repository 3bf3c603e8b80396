import { expect, test, vi } from 'vitest'
import { DeepLinkHandler } from './DeepLinkHandler.ts'

const scheme = 'com.tavrinhq.desktop'
const IGNORED = 'ignored'

test.each([
  ['//demo/tasks?view=board', '/demo/tasks?view=board'],
  ['//demo', '/demo'],
  ['//', undefined],
  ['//demo/tasks#part', IGNORED],
  ['//me:secret@demo/tasks', IGNORED],
  ['/x', IGNORED],
  ['///evil.example/x', IGNORED],
  ['//demo/a\\b', IGNORED],
])('the link %s leads to %s', (rest, target) => {
  const reveal = vi.fn()
  const links = new DeepLinkHandler({ scheme, windows: { reveal } })
  links.open(`${scheme}:${rest}`)
  if (target === IGNORED) expect(reveal).not.toHaveBeenCalled()
  else expect(reveal.mock.calls).toEqual([target === undefined ? [] : [target]])
})

test('finds the link among the arguments of a start', () => {
  const links = new DeepLinkHandler({ scheme, windows: { reveal: vi.fn() } })
  expect(links.findInArgv(['tavrin', '--flag', `${scheme}://a`, `${scheme}://b`])).toBe(`${scheme}://a`)
  expect(links.findInArgv(['tavrin', `https://${scheme}`])).toBeUndefined()
})
