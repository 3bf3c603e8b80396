import type { Id, User, UserSummary, WorkspaceReference } from '~/api/records.ts'
import type { ServiceData } from '../data.ts'

export interface SignIn {
  user: User
  /** When the user last entered the password, if they did. */
  passwordAt: number | null
}

/** The data and who looks at it. */
export interface Viewer {
  data: ServiceData
  user: User
  /** The service's own address, under which its pictures are. */
  origin: string
}

/** Pictures are stored as paths, since the service's port may change. */
export const pictureUrl = ({ origin }: Viewer, path: string | null) => path && origin + path

export const byId = <Row extends { id: Id }>(rows: Row[], id: Id | null): Row | undefined =>
  id === null ? undefined : rows.find((row) => row.id === id)

export const viewUser = (viewer: Viewer, user: User): User => ({
  ...user,
  avatar_url: pictureUrl(viewer, user.avatar_url),
})

export function summarizeUser(viewer: Viewer, id: Id | null): UserSummary | null {
  const user = byId(viewer.data.users, id)
  return user ? pick(viewUser(viewer, user), 'id', 'name', 'email', 'avatar_url') : null
}

export const summarizeUsers = (viewer: Viewer, ids: Id[]): UserSummary[] =>
  ids.map((id) => summarizeUser(viewer, id)).filter((user) => user !== null)

export function referToWorkspace({ data }: Viewer, id: Id): WorkspaceReference {
  const { name, url_key } = byId(data.workspaces, id)!
  return { id, name, url_key }
}

export const pick = <Row, Key extends keyof Row>(row: Row, ...keys: Key[]) =>
  Object.fromEntries(keys.map((key) => [key, row[key]])) as Pick<Row, Key>
