/*
 * Anchors a popover with a single button to the given table, and opens a dropdown of table actions
 * from that button. The popover is open for as long as the component is mounted, so the parent
 * decides when it shows. Neither showing it nor pressing its button takes the focus from the text,
 * and a chosen action runs through `editor.action`.
 */
import { useState } from 'react'
import { editorViewCtx, type Editor } from '@milkdown/core'
import { TableIcon } from '@phosphor-icons/react/Table'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../../button/Button.tsx'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '../../menu/DropdownMenu.tsx'
import { Popover, PopoverContent } from '../../popover/Popover.tsx'
import { spacing } from '../../tokens.stylex'
import type { BlockLabels } from '../blockLabels.ts'
import { toolsMark } from '../editor/toolKeys.ts'
import { DELETE_TABLE, TABLE_MENU_ITEMS } from './tableItems.ts'

type TableMenuProps = { editor: Editor; table: HTMLElement; labels: BlockLabels }

/** Stands above the table that holds the caret. */
export function TableMenu({ editor, table, labels }: TableMenuProps) {
  const [isOpen, setIsOpen] = useState(false)
  const view = editor.action((ctx) => ctx.get(editorViewCtx))
  // Opening leaves the focus to the dropdown; only closing gives it back to the editor.
  const changeOpen = (open: boolean) => {
    setIsOpen(open)
    // The dropdown's own return of focus is off through `finalFocus`, so the editor is focused
    // here, a frame later, when the closing has been handled.
    if (!open) requestAnimationFrame(() => view.focus())
  }
  return (
    <Popover open>
      <PopoverContent
        {...toolsMark}
        variant="list"
        side="top"
        align="end"
        anchor={table}
        initialFocus={false}
        finalFocus={false}
        style={styles.popup}
      >
        <DropdownMenu open={isOpen} onOpenChange={changeOpen}>
          <DropdownMenuTrigger
            render={
              <Button
                variant="ghost"
                size="xs"
                Icon={TableIcon}
                aria-label={labels.table}
                onMouseDown={(event) => event.preventDefault()}
              />
            }
          />
          <DropdownMenuContent align="end" finalFocus={false}>
            {[...TABLE_MENU_ITEMS, DELETE_TABLE].map((item) => (
              <DropdownMenuItem
                key={item.id}
                Icon={item.Icon}
                variant={item === DELETE_TABLE ? 'danger' : undefined}
                onClick={() => editor.action(item.run)}
              >
                {labels[item.id]}
              </DropdownMenuItem>
            ))}
          </DropdownMenuContent>
        </DropdownMenu>
      </PopoverContent>
    </Popover>
  )
}

/**
 * With no minimum width the popup can be as narrow as its one button.
 */
const styles = stylex.create({ popup: { minWidth: 0, padding: spacing.half, paddingBlock: spacing.half } })
