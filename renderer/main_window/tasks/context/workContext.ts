/** The most related items that a task or project can have. */
export const WORK_CONTEXT_MAX_COUNT = 40
