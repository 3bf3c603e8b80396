/**
 * Defines the callout tones, the kinds of block and the texts shown for them, with English
 * defaults. The tone type is derived from this list, and the label records are keyed by the tone
 * and block types. A new tone or block therefore fails to compile until the defaults have a text
 * for it.
 */
export const CALLOUT_TONES = ['note', 'tip', 'important', 'warning', 'caution'] as const
export type CalloutTone = (typeof CALLOUT_TONES)[number]

/**
 * These ids are also the keys under which the actions menu looks up the text of each entry.
 */
export type BlockId =
  | 'text'
  | 'h1'
  | 'h2'
  | 'h3'
  | 'bullet'
  | 'ordered'
  | 'todo'
  | 'quote'
  | 'callout'
  | 'toggle'
  | 'code'
  | 'divider'
  | 'table'
  | 'image'
  | 'file'

/** The texts of the block editor. Callers that show translated texts pass them all. */
export type BlockLabels = {
  blocks: Record<BlockId, string>
  tones: Record<CalloutTone, string>
  blockMenu: string
  addBlock: string
  blockActions: string
  turnInto: string
  duplicate: string
  delete: string
  table: string
  insertRow: string
  insertColumn: string
  deleteRow: string
  deleteColumn: string
  deleteTable: string
  caption: string
  expand: string
  collapse: string
}

/**
 * Used as a whole when no labels are passed; a caller's object replaces it and is not merged with
 * it.
 */
export const DEFAULT_BLOCK_LABELS: BlockLabels = {
  blocks: {
    text: 'Text',
    h1: 'Heading 1',
    h2: 'Heading 2',
    h3: 'Heading 3',
    bullet: 'Bulleted list',
    ordered: 'Numbered list',
    todo: 'To-do list',
    quote: 'Quote',
    callout: 'Callout',
    toggle: 'Toggle',
    code: 'Code',
    divider: 'Divider',
    table: 'Table',
    image: 'Image',
    file: 'File',
  },
  tones: { note: 'Note', tip: 'Tip', important: 'Important', warning: 'Warning', caution: 'Caution' },
  blockMenu: 'Blocks',
  addBlock: 'Add block',
  blockActions: 'Drag to move, click for actions',
  turnInto: 'Turn into',
  duplicate: 'Duplicate',
  delete: 'Delete',
  table: 'Table',
  insertRow: 'Insert row below',
  insertColumn: 'Insert column right',
  deleteRow: 'Delete row',
  deleteColumn: 'Delete column',
  deleteTable: 'Delete table',
  caption: 'Caption',
  expand: 'Expand',
  collapse: 'Collapse',
}
