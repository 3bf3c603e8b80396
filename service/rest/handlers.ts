import type { Handlers } from './handler.ts'
import { sessionHandlers } from './session.ts'
import { workspaceHandlers } from './workspaces.ts'

/** Every operation that is served; the others answer with an error that names them. */
export const handlers: Handlers = { ...sessionHandlers, ...workspaceHandlers }
