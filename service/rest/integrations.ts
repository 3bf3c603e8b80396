/*
 * Answers the catalog of integrations, starts connect sessions, and lists a user's drive accounts
 * with the files in them. Drive contents come from demo nodes chosen by the account's integration,
 * and are viewed with a verdict on whether each file can be selected. Accounts are narrowed to the
 * workspace and the user before one is looked up by its id.
 */
import type { DriveFileSelection, DriveItem } from '~/api/records.ts'
import { driveFileUrl, driveNodes, type DriveNode } from '../demo/drives.ts'
import { INTEGRATIONS } from '../integrationCatalog.ts'
import type { Handlers } from './handler.ts'
import { inWorkspace, matches } from './lists.ts'
import { business, find } from './refusal.ts'

type FileNode = Extract<DriveNode, { kind: 'file' }>

/** What no screen can do anything with. */
const UNSUPPORTED = new Set(['application/vnd.sqlite3'])

/**
 * A lock outweighs the type. A list of accepted types decides alone, even for a type that is
 * otherwise unsupported; with an empty list, everything but the unsupported types is available.
 */
function selectionOf({ id, mime_type, locked }: FileNode, accepted: string[]): DriveFileSelection {
  if (locked) return { status: 'unavailable' }
  const supported = accepted.length ? accepted.includes(mime_type) : !UNSUPPORTED.has(mime_type)
  return supported ? { status: 'available', reference: id } : { status: 'unsupported_type' }
}

function viewDriveNode(node: DriveNode, origin: string, accepted: string[]): DriveItem {
  if (node.kind === 'location') return { kind: node.kind, id: node.id, location: node.location }
  if (node.kind === 'folder') return { kind: node.kind, id: node.id, name: node.name }
  const { kind, id, name, mime_type, file_type, thumbnail } = node
  return {
    kind,
    id,
    name,
    mime_type,
    file_type,
    thumbnail_url: thumbnail ? `${origin}/media/${thumbnail}.svg` : null,
    web_url: driveFileUrl(node),
    selection: selectionOf(node, accepted),
  }
}

export const integrationsHandlers = {
  listIntegrationCatalog({ query }) {
    const category = query.get('category')
    // The category serves only to filter and is taken out of the answer.
    return INTEGRATIONS.filter((entry) => !category || entry.category === category).map(
      ({ category: _, ...entry }) => entry,
    )
  },

  createIntegrationConnectSession({ data, user, workspace, origin, body }) {
    // Called for its check alone: an unknown name stops the request before a session is stored.
    find(INTEGRATIONS, 'name', body.integration, 'integration')
    const id = crypto.randomUUID()
    // The body is spread first, so that the id, workspace and user set here win over fields of the
    // same name.
    data.connectSessions.push({ ...body, id, workspace_id: workspace.id, user_id: user.id })
    return { connect_link: `${origin}/connect/${id}` }
  },

  listDriveAccounts: ({ data, user, workspace }) => ({
    accounts: inWorkspace(data.driveAccounts, workspace)
      .filter(({ user_id }) => user_id === user.id)
      .map(({ id, integration_name, account_email, account_id, needs_reauthentication }) => ({
        integration_id: id,
        integration_name,
        account_email,
        account_id,
        needs_reauthentication,
      })),
  }),

  listDriveItems({ data, user, workspace, origin, path, query }) {
    const own = inWorkspace(data.driveAccounts, workspace).filter(({ user_id }) => user_id === user.id)
    const account = find(own, 'id', path.integration_id, 'integration')
    // Asking for a second page marks the stored account itself, so this request fails and so do
    // later ones, even for a first page.
    if (account.ends_after_first_page && query.get('cursor')) account.needs_reauthentication = true
    if (account.needs_reauthentication) throw business('integration_reauthentication_required')

    const nodes = driveNodes(account.integration_name)
    const folder = query.get('folder_id')
    if (folder) find(nodes, 'id', folder, 'file')
    const [search, fileType, accepted] = [query.get('q'), query.get('file_type'), query.getAll('accepted_mime_types')]
    // A search covers the whole drive at any depth and leaves out locations. Without one, only
    // direct children of the folder are listed, or the nodes without a parent. The file type
    // filter then spares folders and locations, which lead to files.
    return nodes
      .filter((node) =>
        search ? node.kind !== 'location' && matches(search, node.name) : node.parent_id === (folder ?? null),
      )
      .filter((node) => !fileType || node.kind !== 'file' || node.file_type === fileType)
      .map((node) => () => viewDriveNode(node, origin, accepted))
  },
} satisfies Handlers
