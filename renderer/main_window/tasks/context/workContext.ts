import type { Attachment, ContextChange, WorkItemContextEntry } from '~/api/index.ts'

/** The most related items that a task or project can have. */
export const WORK_CONTEXT_MAX_COUNT = 40

/** What a change leaves of the files of a task or project. Those that it adds come with the answer. */
export const keptAttachments = (all: Attachment[], { unlinking_attachment_ids: gone = [] }: ContextChange) =>
  all.filter(({ id }) => !gone.includes(id))

/** The same for the related items. */
export const keptContext = (all: WorkItemContextEntry[], { unlinking_context: gone = [] }: ContextChange) =>
  all.filter(({ target }) => !gone.some(({ entity_id }) => entity_id === target.entity_id))
