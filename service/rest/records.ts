import type { Id } from '~/api/records.ts'
import type { EntityRow } from '../data.ts'
import { canSee, capabilitiesOf } from '../views/access.ts'
import type { CallAt } from './handler.ts'
import { inWorkspace } from './lists.ts'
import { find, forbidden, notFound } from './refusal.ts'

/** The record that the path names, in the path's workspace. */
export const findRecord = <Parameter extends string, Row extends { id: Id; workspace_id: Id }>(
  { path }: CallAt<Parameter>,
  parameter: Parameter,
  rows: Row[],
  resource: string,
): Row => find(inWorkspace(rows, { id: path.workspace_id }), 'id', path[parameter], resource)

/** The same for what can be shared: only what the caller may see, and may do this with. */
export function findShared<Parameter extends string, Row extends EntityRow>(
  call: CallAt<Parameter>,
  parameter: Parameter,
  rows: Row[],
  resource: string,
  action?: 'update' | 'delete',
): Row {
  const row = findRecord(call, parameter, rows, resource)
  if (!canSee(call, row)) throw notFound(resource)
  if (action && !capabilitiesOf(call, row)[`can_${action}`]) throw forbidden(action, resource)
  return row
}
