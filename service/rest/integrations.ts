import type { Handlers } from './handler.ts'

export const integrationsHandlers = {} satisfies Handlers
