/*
 * Holds the words shown for roles, access levels, entity kinds, library sections and work items,
 * and picks the title of a single item. The label tables hold message descriptors, not finished
 * text, so a caller translates them when it draws and they follow the current language. Tables
 * built with `closedSet` answer an unknown key with their neutral entry, while the plain ones give
 * undefined for it. The title functions build on one another: a context item is unwrapped to its
 * entity, and a file goes on to the fallback for an empty title.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type {
  ContextItem,
  EntityItem,
  EntityKind,
  EntityRole,
  FileRecord,
  GeneralAccess,
  Project,
  Task,
} from '~/api/records.ts'
import type { Translate } from '~/ui/format/format.ts'
import { closedSet } from './closedSet.ts'

export type ContextItemKind = EntityKind | 'inaccessible'
export type LinkableEntityKind = EntityKind
export type LibrarySection = 'workspace' | 'personal' | 'shared'
export type WorkItemKind = 'project' | 'task'

// Values in the order in which they are shown.
export const ENTITY_ROLES: readonly EntityRole[] = ['editor', 'viewer']
/**
 * `file` is a kind of this type too, but it isn't listed here, though it is among the linkable
 * kinds below.
 */
export const CONTEXT_ITEM_KINDS: readonly ContextItemKind[] = ['recording', 'contact', 'company', 'inaccessible']
export const LINKABLE_ENTITY_KINDS: readonly LinkableEntityKind[] = ['recording', 'contact', 'company', 'file']
export const LIBRARY_SECTIONS: readonly LibrarySection[] = ['workspace', 'personal', 'shared']

type Labels<Value extends string> = Record<Value, MessageDescriptor>

/**
 * An access level without an entry reads as the narrowest one: a value such as `team` would show
 * "Restricted".
 */
export const GENERAL_ACCESS_LABELS: Labels<GeneralAccess> = closedSet(
  {
    restricted: msg`Restricted`,
    workspace: msg`Workspace`,
    anyone: msg`Anyone`,
  },
  (known) => known.restricted,
)
export const NO_GENERAL_ACCESS_LABEL = msg`No general access`

/**
 * An unknown role reads as "Can view", the lesser of the two.
 */
export const ENTITY_ROLE_LABELS: Labels<EntityRole> = closedSet(
  {
    editor: msg`Can edit`,
    viewer: msg`Can view`,
  },
  (known) => known.viewer,
)

export const LIBRARY_SECTION_LABELS: Labels<LibrarySection> = {
  workspace: msg`Teamspace`,
  personal: msg`Personal`,
  shared: msg`Shared with me`,
}

export const LIBRARY_SECTION_EMPTY_TEXTS: Labels<LibrarySection> = {
  workspace: msg`Docs and recordings in Teamspace appear here.`,
  personal: msg`New recordings and personal docs appear here.`,
  shared: msg`Items shared with you appear here.`,
}

/**
 * `inaccessible` is part of this table because it is also the neutral entry: a kind without a
 * label shows as "Unavailable".
 */
export const ENTITY_KIND_LABELS: Labels<EntityKind | 'inaccessible'> = closedSet(
  {
    recording: msg`Recordings`,
    contact: msg`Contacts`,
    company: msg`Companies`,
    file: msg`Files`,
    inaccessible: msg`Unavailable`,
  },
  (known) => known.inaccessible,
)

/**
 * A plain record: a kind outside these four gives undefined here, where `ENTITY_KIND_LABELS` would
 * still give a label.
 */
export const SEARCH_ENTITY_LABELS: Labels<LinkableEntityKind> = {
  recording: msg`Search recordings`,
  contact: msg`Search contacts`,
  company: msg`Search companies`,
  file: msg`Search files`,
}

export const LINK_ENTITY_LABELS: Labels<LinkableEntityKind> = {
  recording: msg`Link recording`,
  contact: msg`Link contact`,
  company: msg`Link company`,
  file: msg`Link file`,
}

export const WORK_ITEM_KIND_LABELS: Labels<WorkItemKind> = {
  project: msg`Projects`,
  task: msg`Tasks`,
}

export const WORK_ITEM_SEARCH_LABELS: Labels<WorkItemKind> = {
  project: msg`Search projects`,
  task: msg`Search tasks`,
}

export const UNTITLED_LABEL = msg`Untitled`
export const UNAVAILABLE_ITEM_LABEL = msg`Unavailable item`

export function fileTitleOrUntitled(file: Pick<FileRecord, 'title'>, translate: Translate): string {
  // Only the empty string is replaced; a title made of blanks is returned as it is.
  return file.title === '' ? translate(UNTITLED_LABEL) : file.title
}

/**
 * There is no default case, so a kind added to `EntityItem` shows up as a type error here until it
 * gets a title.
 */
export function entityItemTitle(item: EntityItem, translate: Translate): string {
  switch (item.type) {
    case 'recording':
      return item.data.title
    case 'file':
      return fileTitleOrUntitled(item.data, translate)
    case 'contact':
    case 'company':
      return item.data.name
  }
}

/** An item that the user may not see has no title: show `UNAVAILABLE_ITEM_LABEL` in its place. */
export function contextItemTitle(item: ContextItem, translate: Translate): string | null {
  // The check comes first because the entity of the other items sits one level deeper, in
  // `data.item`.
  return item.type === 'inaccessible' ? null : entityItemTitle(item.data.item, translate)
}

export type WorkItem = { type: 'project'; data: Pick<Project, 'name'> } | { type: 'task'; data: Pick<Task, 'title'> }

export function workItemTitle(item: WorkItem): string {
  return item.type === 'project' ? item.data.name : item.data.title
}
