const KEY = 'opened-workspace'

/** The key of the workspace opened last, by which a start can ask for it before the workspaces have been read. */
export const openedWorkspace = {
  get: () => localStorage.getItem(KEY),
  set: (workspaceKey: string) => localStorage.setItem(KEY, workspaceKey),
  forget: () => localStorage.removeItem(KEY),
}
