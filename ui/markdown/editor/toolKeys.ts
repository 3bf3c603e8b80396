import { NodeSelection, Plugin, TextSelection } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { $prose } from '@milkdown/utils'

/** Marks what floats beside the caret. The handle of its block has a mark of its own, since it comes last. */
export const toolsMark = { 'data-md-tools': '' } as const

/** A text that can be edited is one stop of the Tab key: Alt+F10 leads to the controls in it. */
export const controlTabIndex = ({ editable }: EditorView): number => (editable ? -1 : 0)

/** The controls of what is selected and of the blocks around it, from the innermost outwards. */
function controlsAt(view: EditorView): Element[] {
  const { selection } = view.state
  const { $head, from } = selection
  const find = (place: number, controls: string) => {
    const block = view.nodeDOM(place)
    return block instanceof Element ? [...block.querySelectorAll(controls)] : []
  }
  const places = Array.from({ length: $head.depth }, (_, level) => $head.before($head.depth - level))
  return [
    ...(selection instanceof NodeSelection ? ['input, a[href]', '[role=slider]'] : []).flatMap((controls) =>
      find(from, controls),
    ),
    ...places.flatMap((place) => find(place, ':scope > :is(button, input)')),
  ]
}

const rootOf = (view: EditorView) => view.dom.closest('[data-md-root]')!

const toolsAround = (view: EditorView) =>
  [
    ...document.querySelectorAll('[data-md-tools] [tabindex="0"]'),
    ...controlsAt(view),
    ...rootOf(view).querySelectorAll('[role=toolbar] [tabindex="0"]'),
    ...document.querySelectorAll('[data-md-block-tools] [tabindex="0"]'),
  ].filter(
    (tool): tool is HTMLElement => tool instanceof HTMLElement && tool.checkVisibility({ visibilityProperty: true }),
  )

/**
 * As in other editors, Alt+F10 leads from the text to what can be pressed around the caret, one after the other, and
 * Escape back.
 */
export function listenForToolKeys(view: EditorView, showTools: () => void): () => void {
  const handleKey = (event: KeyboardEvent) => {
    const { key, altKey, shiftKey } = event
    const target = event.target as HTMLElement
    const goesOn = altKey && key === 'F10'
    // What floats has no place in the order of the page.
    const isLeaving = key === 'Escape' || (key === 'Tab' && !rootOf(view).contains(target))
    if (!view.editable || !(goesOn || isLeaving)) return
    const { selection } = view.state
    // Who has selected words wants to format them.
    const hasWords = selection instanceof TextSelection && !selection.empty
    if (goesOn && view.dom.contains(target) && !hasWords) showTools()
    const tools = toolsAround(view)
    const place = tools.indexOf(target)
    if (place < 0 && !(goesOn && target === view.dom)) return
    event.preventDefault()
    event.stopPropagation()
    const next = key === 'Escape' ? undefined : tools[place + (shiftKey ? -1 : 1)]
    if (next) next.focus()
    else view.focus()
  }
  document.addEventListener('keydown', handleKey, { capture: true })
  return () => document.removeEventListener('keydown', handleKey, { capture: true })
}

/** Where Tab has a meaning in the text, Escape before it lets it leave. */
export const leaveByTab = $prose(() => {
  let isLeaving = false
  return new Plugin({
    props: {
      handleDOMEvents: {
        keydown(_, { key }) {
          const leaves = isLeaving && key === 'Tab'
          isLeaving = key === 'Escape' || (isLeaving && key === 'Shift')
          return leaves
        },
      },
    },
  })
})
