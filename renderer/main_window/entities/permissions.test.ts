/*
 * Checks the list helpers on plain data, with one saved list that holds a link grant, a person and
 * the workspace. The first test compares that list with its sent form, the second adds general
 * access levels and reads them back.
 */
import { expect, test } from 'vitest'
import type { Permission, SavedGrantee } from '~/api/index.ts'
import {
  generalAccessPermissions,
  permissionsEqual,
  removePermission,
  setGeneralAccess,
  setPermissionRole,
  toPermissionRequests,
} from './permissions.ts'

const saved: Permission<SavedGrantee>[] = [
  { grantee: { type: 'anyone' }, role: 'editor' },
  { grantee: { type: 'user', id: 'u1', name: 'Linh', avatar_url: null }, role: 'viewer' },
  { grantee: { type: 'workspace', id: 'w1' }, role: 'viewer' },
]

test('a list is the same as it is read and as it is sent, in any order', () => {
  const sent = toPermissionRequests(saved)
  expect(sent[1]).toEqual({ grantee: { type: 'user', user_id: 'u1' }, role: 'viewer' })
  expect(permissionsEqual(saved, sent.toReversed())).toBe(true)
  // One case differs by a role at equal length, the next by length alone.
  expect(permissionsEqual(saved, setPermissionRole(sent, 'user-u1', 'editor'))).toBe(false)
  expect(permissionsEqual(saved, removePermission(sent, 'user-u1'))).toBe(false)
})

test('general access is added beside what there is, and never twice', () => {
  // The link grant is an editor here, so asking for the level again must not reset it to the
  // default viewer.
  expect(setGeneralAccess(saved, 'anyone', 'w1')).toEqual(saved)
  expect(setGeneralAccess(saved, 'restricted', 'w1')).toEqual(saved)
  const [user] = saved.slice(1, 2)
  // The link is added first, yet the workspace is read back first.
  const open = setGeneralAccess(setGeneralAccess([user!], 'anyone', 'w1'), 'workspace', 'w1')
  expect(generalAccessPermissions(open)).toEqual([
    { grantee: { type: 'workspace', workspace_id: 'w1' }, role: 'editor' },
    { grantee: { type: 'anyone' }, role: 'viewer' },
  ])
})
