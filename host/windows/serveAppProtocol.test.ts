/*
 * Checks which file of the page folder an address leads to, if any.
 */
import path from 'node:path'
import { expect, test } from 'vitest'
import { findPageFile } from './serveAppProtocol.ts'

const folder = path.resolve('/pages')

// An escaped slash survives URL parsing, so `%2e%2e%2f` climbs out only once decoded; `%ff` is no
// UTF-8 and makes decoding throw.
test.each([
  ['app://tavrin/', 'index.html'],
  ['app://tavrin/workspace-x/tasks?view=board', 'index.html'],
  ['app://tavrin/assets/a%20b.js', 'assets/a b.js'],
  ['app://tavrin/overlay.html', 'overlay.html'],
  ['app://tavrin/%2e%2e%2fsecret.txt', null],
  ['app://tavrin/assets/..%2f..%2f..%2fetc/passwd', null],
  ['app://tavrin/%ff', null],
  ['app://elsewhere/index.html', null],
  ['app://me@tavrin/index.html', null],
  ['https://tavrin/index.html', null],
])('%s is answered with %s', (address, file) => {
  expect(findPageFile(folder, address)).toBe(file && path.join(folder, file))
})
