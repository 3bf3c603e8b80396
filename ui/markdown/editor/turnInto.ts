import { autoJoin, setBlockType, wrapIn } from '@milkdown/prose/commands'
import { Fragment, type Attrs, type Node, type ResolvedPos } from '@milkdown/prose/model'
import { liftListItem } from '@milkdown/prose/schema-list'
import { TextSelection, type Command, type EditorState } from '@milkdown/prose/state'

export type ListKind = 'bullet' | 'ordered' | 'todo'

/** Runs commands one after another as one step. The last one decides whether anything happens. */
const together =
  (...commands: Command[]): Command =>
  (state, dispatch) => {
    const { tr } = state
    const current: EditorState = Object.create(state, {
      tr: { get: () => tr },
      doc: { get: () => tr.doc },
      selection: { get: () => tr.selection },
    })
    const results = commands.map((command) => command(current, () => {}))
    if (!results.at(-1)) return false
    dispatch?.(tr)
    return true
  }

/** The depth of the list item whose own text holds the position. */
function itemDepth($position: ResolvedPos): number | null {
  const depth = $position.depth - 1
  return depth > 0 && $position.node(depth).type.name === 'list_item' && $position.index(depth) === 0 ? depth : null
}

/** Makes text of the selected blocks; list items leave their list first. */
export const setTextblock =
  (type: string, attrs?: Attrs): Command =>
  (state, dispatch, view) => {
    const set = setBlockType(state.schema.nodes[type]!, attrs)
    if (itemDepth(state.selection.$from) === null) return set(state, dispatch, view)
    const lift = liftListItem(state.schema.nodes.list_item!)
    return (type === 'paragraph' ? lift : together(lift, set))(state, dispatch, view)
  }

export const wrapBlocks =
  (type: string, attrs?: Attrs): Command =>
  (state, dispatch, view) =>
    wrapIn(state.schema.nodes[type]!, attrs)(state, dispatch, view)

/** Makes a list of the selected blocks; an item of another list changes its kind and keeps what it holds. */
export const setList =
  (kind: ListKind): Command =>
  (state, dispatch, view) => {
    const depth = itemDepth(state.selection.$from)
    const wrap = kind === 'todo' ? wrapBlocks('list_item', { checked: false }) : wrapBlocks(listName(kind))
    const command = depth === null ? wrap : changeItem(kind, depth)
    return autoJoin(command, ['bullet_list', 'ordered_list'])(state, dispatch, view)
  }

const listName = (kind: ListKind) => (kind === 'ordered' ? 'ordered_list' : 'bullet_list')

const changeItem =
  (kind: ListKind, depth: number): Command =>
  (state, dispatch) => {
    const { $from, $to } = state.selection
    const list = $from.node(depth - 1)
    const item = $from.node(depth)
    const checked = kind === 'todo' ? (item.attrs.checked ?? false) : null
    if (list.type.name === listName(kind)) {
      dispatch?.(state.tr.setNodeAttribute($from.before(depth), 'checked', checked))
      return true
    }
    const index = $from.index(depth - 1)
    const items = list.children
    const part = (children: Node[]) => (children.length > 0 ? [list.copy(Fragment.from(children))] : [])
    const changed = item.type.create({ ...item.attrs, checked }, item.content)
    const middle = state.schema.nodes[listName(kind)]!.create(null, changed)
    const start = $from.before(depth - 1)
    const tr = state.tr.replaceWith(start, start + list.nodeSize, [
      ...part(items.slice(0, index)),
      middle,
      ...part(items.slice(index + 1)),
    ])
    // The list before the item now ends, and the item's own begins.
    const shift = index > 0 ? 2 : 0
    const end = $to.sameParent($from) ? $to.pos : $from.end()
    dispatch?.(tr.setSelection(TextSelection.create(tr.doc, $from.pos + shift, end + shift)).scrollIntoView())
    return true
  }
