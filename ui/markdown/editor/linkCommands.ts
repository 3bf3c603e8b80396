import { TextSelection, type EditorState } from '@milkdown/prose/state'
import { $command, $ctx } from '@milkdown/utils'

/** Asks the user for an address; set by whoever can show a dialog. */
export const askForLink = $ctx<(current: string) => void, 'askForLink'>(() => {}, 'askForLink')

function linkAt({ selection: { $from }, schema }: EditorState): string | null {
  return schema.marks.link!.isInSet(($from.nodeAfter ?? $from.nodeBefore)?.marks ?? [])?.attrs.href ?? null
}

export const askForLinkCommand = $command('AskForLink', (ctx) => () => (state, dispatch) => {
  if (dispatch) ctx.get(askForLink.key)(linkAt(state) ?? '')
  return true
})

/** Links the selection, or unlinks it when it has that very link already. */
export const toggleLinkToCommand = $command('ToggleLinkTo', () => (address?: string) => (state, dispatch) => {
  const { from, to, empty } = state.selection
  const href = completeAddress(address ?? '')
  if (empty || href === '') return false
  const link = state.schema.marks.link!
  const tr = state.tr.removeMark(from, to, link)
  if (linkAt(state) !== href) tr.addMark(from, to, link.create({ href }))
  // The next letter would take the place of the words.
  dispatch?.(tr.setSelection(TextSelection.create(tr.doc, to)).scrollIntoView())
  return true
})

/** "tavrin.example/start" means that site, not a page beside this one. */
function completeAddress(address: string): string {
  const text = address.trim()
  if (/^[^\s@/]+@[^\s@/]+\.[^\s@/]+$/.test(text)) return `mailto:${text}`
  return /^[\p{L}\p{M}\p{N}_-]+(?:\.[\p{L}\p{M}\p{N}_-]+)+(?:[/?#:]|$)/u.test(text) ? `https://${text}` : text
}
