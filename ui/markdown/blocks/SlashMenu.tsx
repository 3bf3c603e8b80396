/*
 * Shows the block items whose label contains the controller's filter text and runs the chosen one
 * on the editor. Focus stays in the text, so arrow keys, Enter and Escape are caught on the window
 * before the editor gets them, while the mouse works through the command list. Both ways share one
 * marked index and end in `choose`.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { editorViewCtx, type Editor } from '@milkdown/core'
import * as stylex from '@stylexjs/stylex'
import { Command, CommandItem, CommandList } from '../../command/Command.tsx'
import { plainLetters } from '../../format/plainLetters.ts'
import { Popover, PopoverContent } from '../../popover/Popover.tsx'
import type { BlockMenuItem } from '../editorProps.ts'
import type { BlockController, SlashMenuState } from './BlockController.ts'

type SlashMenuProps = {
  editor: Editor
  controller: BlockController
  menu: SlashMenuState
  items: BlockMenuItem[]
  label: string
}

export function SlashMenu({ editor, controller, menu, items, label }: SlashMenuProps) {
  const filter = plainLetters(menu.filter).trim()
  const shown = items.filter((item) => plainLetters(item.label).includes(filter))
  const [index, setIndex] = useState(0)
  // The index can outlast a list that shrinks as the filter grows: with index 5 and three items
  // left, the mark falls on 2.
  const marked = Math.min(index, Math.max(0, shown.length - 1))

  // A menu with `added` set is dismissed once nothing matches. Others just draw nothing, and show
  // again if the filter matches later.
  const isUseless = menu.added && shown.length === 0
  useEffect(() => {
    if (isUseless) controller.dismissMenu()
  }, [isUseless, controller])

  const choose = (item: BlockMenuItem) =>
    editor.action((ctx) => {
      controller.dismissMenu()
      const view = ctx.get(editorViewCtx)
      // Everything from the start of the text block to the end of the selection goes, so with
      // `/tab` typed in an empty paragraph all four characters are removed. This comes before
      // `item.run`, which then works on the text without the filter.
      const { $from, to } = view.state.selection
      view.dispatch(view.state.tr.delete($from.start(), to))
      item.run(ctx)
      view.focus()
    })

  // The window listener is added once, yet this still sees the `shown` and `marked` of the latest
  // render.
  const takeKey = useEffectEvent((event: KeyboardEvent) => {
    const { dom } = editor.action((ctx) => ctx.get(editorViewCtx))
    // Keys of an input method, and those for other controls, aren't the menu's.
    if (event.isComposing || !dom.contains(event.target as Node)) return
    if (event.key === 'Escape') {
      event.preventDefault()
      event.stopPropagation()
      controller.dismissMenu()
    } else if (shown.length > 0 && (event.key === 'ArrowDown' || event.key === 'ArrowUp')) {
      event.preventDefault()
      event.stopPropagation()
      // Adding the length keeps the sum from going negative: up from the first of three items
      // gives (0 - 1 + 3) % 3 = 2, the last one.
      setIndex((marked + (event.key === 'ArrowDown' ? 1 : -1) + shown.length) % shown.length)
    } else if (shown.length > 0 && event.key === 'Enter') {
      event.preventDefault()
      event.stopPropagation()
      choose(shown[marked]!)
    }
  })
  useEffect(() => {
    const listen = (event: KeyboardEvent) => takeKey(event)
    window.addEventListener('keydown', listen, { capture: true })
    return () => window.removeEventListener('keydown', listen, { capture: true })
  }, [])

  // This also guards the `shown[marked]!` below, which needs at least one item.
  if (shown.length === 0) return null
  return (
    <Popover open onOpenChange={(open) => !open && controller.dismissMenu()}>
      <PopoverContent
        variant="list"
        align="start"
        anchor={{ getBoundingClientRect: () => menu.caret }}
        initialFocus={false}
        finalFocus={false}
      >
        <Command
          shouldFilter={false}
          value={shown[marked]!.id}
          onValueChange={(id) => setIndex(shown.findIndex((item) => item.id === id))}
          label={label}
        >
          <CommandList label={label} style={styles.list}>
            {shown.map((item) => (
              <CommandItem
                key={item.id}
                value={item.id}
                Icon={item.Icon}
                onMouseDown={(event) => event.preventDefault()}
                onSelect={() => choose(item)}
              >
                {item.label}
              </CommandItem>
            ))}
          </CommandList>
        </Command>
      </PopoverContent>
    </Popover>
  )
}

/** The popover scrolls it. */
const styles = stylex.create({ list: { maxHeight: 'none', overflowY: 'visible' } })
