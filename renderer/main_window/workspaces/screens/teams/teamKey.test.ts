/*
 * Pins the codes that deriveTeamKey suggests, down to a name without letters.
 */
import { expect, test } from 'vitest'
import { deriveTeamKey } from './teamKey.ts'

// "Design Ops" has the initials DO, and the third letter of "DesignOps" fills them up to DOS.
test.each([
  ['Engineering', 'ENG'],
  ['Product Design', 'PDO'],
  ['Design Ops', 'DOS'],
  ['Customer Success Team', 'CST'],
  ['Marketing & Sales EMEA', 'MSE'],
  ['R&D', 'RD'],
  ['Q3 Growth', 'QGR'],
  ['a', 'A'],
  ['2024', ''],
])('the team %s is called %s', (name, key) => {
  expect(deriveTeamKey(name)).toBe(key)
})
