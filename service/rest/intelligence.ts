import type { Handlers } from './handler.ts'

export const intelligenceHandlers = {} satisfies Handlers
