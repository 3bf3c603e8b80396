/*
 * Cuts a status row to three fields, and counts canceled tasks as completed along with the
 * finished ones.
 */
import type { Id, Status } from '~/api/records.ts'
import { byId, pick } from './viewer.ts'

export const statusOf = (rows: (Status & { id: Id })[], id: Id): Status =>
  pick(byId(rows, id)!, 'id', 'name', 'category')

export const isCompleted = ({ category }: Pick<Status, 'category'>) =>
  category === 'completed' || category === 'canceled'
