/*
 * Handles what recordings, files, contacts and companies have in common: their views, notes,
 * permissions and links, all addressed by an entity id without its type. Handlers for a single
 * entity start with findStored, which checks that the caller can see it and, where asked, one
 * capability. It gives the stored row, so notes and permissions are written straight to it. New
 * permissions are also announced to those who have the file open and to users newly named in them.
 */
import type { GranteeRequest, Permission, PermissionRequest, SavedGrantee } from '~/api/records.ts'
import { changeEntity, recordActivity } from '../activities.ts'
import type { EntityRow } from '../data.ts'
import { notifyOthers } from '../notifications.ts'
import { canSee, capabilitiesOf, findEntity, type StoredEntity } from '../views/access.ts'
import { viewEntity, viewEntityItem } from '../views/entities.ts'
import { byId, summarizeUser, type Viewer } from '../views/viewer.ts'
import { fileChannel } from './docs.ts'
import type { CallAt, Handlers } from './handler.ts'
import { linkEntities, unlinkEntities } from './links.ts'
import { inWorkspace } from './lists.ts'
import { find, forbidden, notFound } from './refusal.ts'

export function findStored(call: CallAt<'entity_id'>, capability?: 'can_update' | 'can_manage_access'): StoredEntity {
  const stored = findEntity(call.data, call.path.entity_id)
  // An unknown id, another workspace and an entity that the caller can't see all get the same
  // answer, so it doesn't tell which was the case. Only someone who sees the entity learns that a
  // right is missing.
  if (stored?.row.workspace_id !== call.path.workspace_id || !canSee(call, stored.row)) throw notFound('entity')
  if (capability && !capabilitiesOf(call, stored.row)[capability]) throw forbidden('update', 'entity')
  return stored
}

/**
 * Adds the names that are shown to a stored grantee, looking them up on each view. The lookups
 * expect to succeed because checkGrantee refuses unknown users and teams before permissions are
 * replaced.
 */
function saveGrantee(viewer: Viewer, { grantee }: PermissionRequest): SavedGrantee {
  switch (grantee.type) {
    case 'user': {
      const { id, name, avatar_url } = summarizeUser(viewer, grantee.user_id)!
      return { type: 'user', id, name, avatar_url }
    }
    case 'team':
      return { type: 'team', id: grantee.team_id, name: byId(viewer.data.teams, grantee.team_id)!.name }
    case 'workspace':
      return { type: 'workspace', id: grantee.workspace_id }
    case 'email':
    case 'anyone':
      return grantee
    default:
      // Makes type checking fail when a new type of grantee is added without a case of its own.
      return grantee satisfies never
  }
}

/** Whom nobody knows can't be shown among those who have access. */
function checkGrantee({ data, path }: CallAt<'entity_id'>, grantee: GranteeRequest): void {
  // Users are looked up in the whole service, so someone outside the workspace can be named; a
  // team has to belong to the workspace in the path.
  if (grantee.type === 'user') find(data.users, 'id', grantee.user_id, 'user')
  if (grantee.type === 'team') find(inWorkspace(data.teams, { id: path.workspace_id }), 'id', grantee.team_id, 'team')
}

/**
 * Only users named directly are counted. A team or workspace isn't resolved into its members, so
 * they get no notification when it is given access.
 */
const usersIn = (permissions: PermissionRequest[]) =>
  permissions.flatMap(({ grantee }) => (grantee.type === 'user' ? [grantee.user_id] : []))

const viewPermissions = (viewer: Viewer, stored: StoredEntity) => ({
  entity: viewEntity(viewer, stored),
  permissions: stored.row.permissions.map((permission): Permission<SavedGrantee> => ({
    role: permission.role,
    grantee: saveGrantee(viewer, permission),
  })),
})

export const entityHandlers = {
  listEntities(call) {
    const { recordings, files, contacts, companies } = call.data
    // What the caller can see is settled now, but a view is built only when its function is
    // called. Each row is looked up again because viewEntity needs the entity's type along with
    // it.
    return inWorkspace<EntityRow>([...recordings, ...files, ...contacts, ...companies], call.workspace)
      .filter((row) => canSee(call, row))
      .map((row) => () => viewEntity(call, findEntity(call.data, row.id)!))
  },
  fetchEntity: (call) => viewEntity(call, findStored(call)),
  fetchEntityItem: (call) => viewEntityItem(call, findStored(call)),

  updateEntity(call) {
    const stored = findStored(call, 'can_update')
    changeEntity(call, stored, call.body)
    return viewEntity(call, stored)
  },

  fetchEntityNote: (call) => ({ content: findStored(call).row.note }),

  upsertEntityNote(call) {
    const { row } = findStored(call, 'can_update')
    // Compared before the note is overwritten, so saving the same text again adds nothing to the
    // history.
    if (row.note !== call.body.content) recordActivity(call, row, { type: 'note_changed' })
    row.note = call.body.content
    return { content: row.note }
  },

  listEntityPermissions: (call) => viewPermissions(call, findStored(call, 'can_manage_access')),

  replaceEntityPermissions(call) {
    const stored = findStored(call, 'can_manage_access')
    // All grantees are checked before any permission is replaced, so one unknown among several
    // leaves the old permissions in place.
    for (const { grantee } of call.body.permissions) checkGrantee(call, grantee)
    // Has to be read before the replacement, as it decides who is new. If a and b had access
    // before and b and c have it now, only c is passed on to be notified.
    const known = usersIn(stored.row.permissions)
    stored.row.permissions = call.body.permissions
    recordActivity(call, stored.row, { type: 'permissions_changed' })
    // Only files have a channel to follow. The event says that access has changed, but not how.
    if (stored.type === 'file') call.events.publish(fileChannel(stored.row.id), { data: { type: 'access_changed' } })
    notifyOthers(
      call,
      stored.row.workspace_id,
      usersIn(stored.row.permissions).filter((id) => !known.includes(id)),
      {
        type: 'entity_shared',
        entity_type: stored.type,
        entity_id: stored.row.id,
        entity_title: viewEntity(call, stored).title,
        shared_by_name: call.user.name,
      },
    )
    return viewPermissions(call, stored)
  },

  addEntityLinks(call) {
    linkEntities(call, findStored(call, 'can_update').row, call.body.entity_ids)
  },
  removeEntityLinks(call) {
    unlinkEntities(call, findStored(call, 'can_update').row, call.body.entity_ids)
  },

  listEntityLinks(call) {
    const { row } = findStored(call)
    return call.data.entityLinks
      .filter(({ ids }) => ids.includes(row.id))
      .map(({ ids: [a, b] }) => {
        // A link holds its two ids in no particular direction: for ids a and b, asking from a
        // gives b, and asking from b gives a.
        const linked_entity_id = a === row.id ? b : a
        const stored = findEntity(call.data, linked_entity_id)
        // A linked entity that no longer exists or that the caller can't see is still listed with
        // its id, but marked as inaccessible and without its content.
        const visible = stored && canSee(call, stored.row)
        return {
          linked_entity_id,
          target: visible ? { type: 'entity', data: { item: viewEntityItem(call, stored) } } : { type: 'inaccessible' },
        }
      })
  },
} satisfies Handlers
