import type { GeneralAccess } from './access.ts'
import type { Accessory, Id, Timestamp, WorkspaceReference } from './base.ts'
import type { EntityTreePath, MoveScope } from './entity.ts'
import type { UserSummary } from './people.ts'

export interface FileRecord {
  id: Id
  workspace_id: Id
  workspace: WorkspaceReference
  /** May be empty. */
  title: string
  kind: 'doc'
  accessory: Accessory | null
  revision: number
  updated_at: Timestamp
  general_access: GeneralAccess
  capabilities: {
    can_update: boolean
    can_delete: boolean
    can_manage_access: boolean
    move_scope: MoveScope
    can_receive_workspace_moves: boolean
  }
}

export type DocMark = 'bold' | 'italic' | 'strike' | 'code' | 'highlight' | { link: string }

export interface TextRun {
  t: string
  marks?: DocMark[]
}

export type CalloutTone = 'note' | 'tip' | 'important' | 'warning' | 'caution'

type BlockContent =
  | { type: 'paragraph'; text: TextRun[] }
  | { type: 'heading'; level: number; text: TextRun[] }
  | {
      type: 'list_item'
      /** `checked` is that of a to-do. */
      list: { kind: 'numbered' | 'bullet' | 'todo'; checked?: boolean }
      text: TextRun[]
      children: DocBlock[]
    }
  | { type: 'quote'; children: DocBlock[] }
  | { type: 'callout'; tone: CalloutTone; children: DocBlock[] }
  | { type: 'toggle'; text: TextRun[]; children: DocBlock[] }
  | { type: 'code'; language: string | null; code: string }
  /** The first row is the header. */
  | { type: 'table'; rows: { text: TextRun[] }[][] }
  | { type: 'divider' }
  | {
      type: 'attachment'
      attachment_id: Id
      /** Shown as a picture, else as a file card. */
      image: boolean
      name: string
      /** Percent of the text's width. */
      width: number | null
      caption: string | null
    }

/** A block of a document. Its id stays; its hash names its present content. */
export type DocBlock = { id: Id; hash: string } & BlockContent
export type DocBlockType = DocBlock['type']

export interface DocResponse {
  file: FileRecord
  blocks: DocBlock[]
  tree_path: EntityTreePath
  /** What an earlier revision changed, when one was asked for. */
  changed_block_ids?: Id[]
}

export type DocEditOperation =
  | {
      type: 'insert'
      anchor: { type: 'block'; block_id: Id } | { type: 'end' }
      side: 'before' | 'after'
      markdown: string
    }
  /** `seen` is the hash that the sender last saw of the block. */
  | { type: 'replace_block'; block_id: Id; seen: string; markdown: string }
  | { type: 'delete'; block_id: Id; seen: string }

/** Numbers the saves of one editor, so that one sent twice counts once. */
export interface DocSave {
  client_id: Id
  sequence: number
}

export interface DocEditRequest {
  operations: DocEditOperation[]
  save: DocSave
}

/** The blocks that the edits replaced or created. */
export interface DocEditResult {
  blocks: Pick<DocBlock, 'id' | 'hash'>[]
}

export interface FileRevision {
  revision: number
  updated_at: Timestamp
  authors: { user: Pick<UserSummary, 'name'>; is_ai: boolean }[]
}

/** A selection in a saved block, counted from just before it. */
export interface DocCursor {
  client_id: Id
  block_id: Id
  anchor: number
  head: number
}

export type FileViewer = Omit<UserSummary, 'email'>

/** What happens to an open document. */
export type FileEvent =
  | { type: 'access_changed' }
  | ({ type: 'cursor'; user_id: Id } & DocCursor)
  | { type: 'viewers'; users: FileViewer[] }
  | { type: 'deleted'; user: Pick<UserSummary, 'id' | 'name'> }
  | { type: 'revision'; revision: number }
