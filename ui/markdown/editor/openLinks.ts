import { Plugin } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { $prose } from '@milkdown/utils'
import type { ResolveUrl } from '../editorProps.ts'

/** While one writes in a text, its links open with Ctrl or Cmd; those to stored files always, but not as written. */
export const openLinks = (resolveUrl: ResolveUrl) =>
  $prose(() => {
    const addressToOpen = (view: EditorView, event: MouseEvent) => {
      const href = (event.target as Element).closest?.('a[href]')?.getAttribute('href')
      const address = href && !href.startsWith('#') && (resolveUrl(href) ?? href)
      const isAskedFor = view.editable && (!view.hasFocus() || event.ctrlKey || event.metaKey)
      return address && (address !== href || isAskedFor) ? address : null
    }
    return new Plugin({
      props: {
        // With these keys the editor would select the block.
        handleClick: (view, _, event) => addressToOpen(view, event) !== null,
        handleDOMEvents: {
          // Who presses a link doesn't begin to write: the next one opens, too.
          mousedown: (view, event) =>
            void (!view.hasFocus() && addressToOpen(view, event) !== null && event.preventDefault()),
          click: (view, event) => {
            const address = addressToOpen(view, event)
            if (address === null) return false
            event.preventDefault()
            window.open(address, '_blank', 'noopener')
            return true
          },
        },
      },
    })
  })
