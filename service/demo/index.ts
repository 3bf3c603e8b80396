import type { ServiceData } from '../data.ts'
import { people } from './people.ts'
import { createWorkspaceRow } from './workspace.ts'

/** A workspace that a real team could have, and a small second one. */
export function createDemoData(): ServiceData {
  return {
    password: 'tavrin-demo',
    users: structuredClone(people),
    workspaces: [
      createWorkspaceRow({ id: 'senna', name: 'Senna Studio', url_key: 'senna' }),
      createWorkspaceRow({ id: 'garden', name: 'Community garden', url_key: 'garden', language: 'vi' }),
    ],
    members: [
      { id: 'senna-linh', workspace_id: 'senna', user_id: 'linh', is_admin: true },
      { id: 'senna-marcus', workspace_id: 'senna', user_id: 'marcus', is_admin: false },
      { id: 'garden-linh', workspace_id: 'garden', user_id: 'linh', is_admin: false },
    ],
    teams: [],
  }
}
