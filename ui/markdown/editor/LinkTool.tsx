/*
 * Finds the link at the caret and offers a floating button that opens it, for those who use the
 * keyboard.
 */
import { Trans } from '@lingui/react/macro'
import type { EditorView } from '@milkdown/prose/view'
import { ArrowSquareOutIcon } from '@phosphor-icons/react/ArrowSquareOut'
import { Button } from '../../button/Button.tsx'
import { FloatingTools } from './FloatingTools.tsx'

/** The link in which the caret stands, or at whose edge. */
export function findLinkAtCaret(view: EditorView): HTMLElement | null {
  const { head } = view.state.selection
  // At the edge of a link the two sides lead to different nodes: after its last letter side -1
  // finds it, before its first letter side 1 does.
  const nodes = [-1, 1].map((side) => view.domAtPos(head, side).node)
  const links = nodes.map((node) =>
    (node instanceof Element ? node : node.parentElement)?.closest('a[href]:not([href^="#"])'),
  )
  // `closest` may climb out of the editor, so a link around the editor itself is dropped.
  return (links.find((link) => link && view.dom.contains(link)) as HTMLElement | undefined) ?? null
}

interface LinkToolProps {
  view: EditorView
  link: HTMLElement
  onLeave: () => void
}

/** What Ctrl or Cmd does for the mouse. */
export function LinkTool({ view, link, onLeave }: LinkToolProps) {
  const open = () => {
    // The click bubbles up from the link like a real one, so the listeners for Ctrl and click
    // handle it. Focusing the text afterwards blurs the button, which calls `onLeave`.
    link.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, ctrlKey: true }))
    view.focus()
  }
  return (
    <FloatingTools place={view.coordsAtPos(view.state.selection.head)}>
      <Button variant="ghost" size="xs" Icon={ArrowSquareOutIcon} onClick={open} onBlur={onLeave}>
        <Trans>Open link</Trans>
      </Button>
    </FloatingTools>
  )
}
