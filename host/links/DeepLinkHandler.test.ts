/*
 * Checks which links become paths in a window, which argument of a start counts as a link, and how
 * an unpackaged client registers itself. The handler gets a mock `reveal`, whose recorded calls
 * are the result.
 */
import { existsSync } from 'node:fs'
import { app } from 'electron'
import { expect, test, vi } from 'vitest'
import { DeepLinkHandler, registerLinkScheme } from './DeepLinkHandler.ts'

const scheme = 'com.tavrinhq.desktop'

test.each([
  ['//demo/tasks?view=board', [['/demo/tasks?view=board']]],
  ['//demo', [['/demo']]],
  ['//', [[]]],
  ['//demo/tasks#part', []],
  ['//me:secret@demo/tasks', []],
  ['/x', []],
  ['///evil.example/x', []],
  ['//demo/a\\b', []],
])('the link %s reveals %o', (rest, revealed) => {
  const reveal = vi.fn()
  const links = new DeepLinkHandler({ scheme, windows: { reveal } })
  // With `///evil.example/x` the host is empty and the path `/evil.example/x`, so the target would
  // start with two slashes and is dropped.
  links.open(`${scheme}:${rest}`)
  // `[[]]` is one call without a path, `[]` no call.
  expect(reveal.mock.calls).toEqual(revealed)
})

test('finds the link among the arguments of a start', () => {
  const links = new DeepLinkHandler({ scheme, windows: { reveal: vi.fn() } })
  expect(links.findInArgv(['tavrin', '--flag', `${scheme}://a`, `${scheme}://b`])).toBe(`${scheme}://a`)
  expect(links.findInArgv(['tavrin', `https://${scheme}`])).toBeUndefined()
})

test('a link starts an unpackaged client by its script', () => {
  const register = vi.spyOn(app, 'setAsDefaultProtocolClient')
  // The handler's own file isn't among these, so `indexOf` gives -1, the slice from 1 to 1 is
  // empty and the script remains the single argument.
  vi.spyOn(process, 'argv', 'get').mockReturnValue(['electron', '--require', 'first.cjs', 'host/main.js'])
  registerLinkScheme(scheme)
  const [, , args = []] = register.mock.lastCall!
  expect(args.filter((argument) => existsSync(argument))).toHaveLength(1)
})
