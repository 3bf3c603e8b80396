/** Where the operations of one workspace stand. */
export const workspace = '/api/workspaces/{workspace_id}'
