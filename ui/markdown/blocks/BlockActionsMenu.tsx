/*
 * Draws the grip button of a block and its menu for turning, duplicating and deleting it. Opening
 * asks the controller for the block at the handle, holds the handle still and records the block's
 * position in the editor's state. Each action then reads that recorded position again rather than
 * the one from opening. Arrow keys on the button move the block without opening the menu.
 */
import { useState } from 'react'
import { editorViewCtx, type Editor } from '@milkdown/core'
import type { Ctx } from '@milkdown/ctx'
import type { Node } from '@milkdown/prose/model'
import { TextSelection, type Transaction } from '@milkdown/prose/state'
import { ArrowsClockwiseIcon } from '@phosphor-icons/react/ArrowsClockwise'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import { DotsSixVerticalIcon } from '@phosphor-icons/react/DotsSixVertical'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import { Button } from '../../button/Button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSub,
  DropdownMenuSubContent,
  DropdownMenuSubTrigger,
  DropdownMenuTrigger,
} from '../../menu/DropdownMenu.tsx'
import type { BlockLabels } from '../blockLabels.ts'
import type { BlockController } from './BlockController.ts'
import { BLOCK_ITEMS } from './blockItems.ts'
import { getKept, keep } from './keptPositions.ts'
import { moveBlock } from './moveBlock.ts'

/**
 * A divider and a table are not offered as something to turn a block into.
 */
const TURN_INTO_ITEMS = BLOCK_ITEMS.filter(({ id }) => id !== 'divider' && id !== 'table')

/**
 * An image stands as the only child of its block, so it is recognised by that child and not by the
 * block's own type.
 */
function canTurn(block: Node) {
  const isImage = block.childCount === 1 && block.firstChild!.type.name === 'image'
  return !isImage && !['file', 'hr', 'table'].includes(block.type.name)
}

type BlockActionsMenuProps = { editor: Editor; controller: BlockController; labels: BlockLabels }

export function BlockActionsMenu({ editor, controller, labels }: BlockActionsMenuProps) {
  // Serves both as the open state and as the node by which the entries are chosen. It is a
  // snapshot from opening; changes go through `act`.
  const [block, setBlock] = useState<Node | null>(null)

  const open = (isOpen: boolean) =>
    editor.action((ctx) => {
      // If no block is at the handle, `active` is null: nothing is held and the menu stays closed.
      const active = isOpen ? controller.activeBlock() : null
      controller.handle.hold(active !== null)
      const view = ctx.get(editorViewCtx)
      keep(view, { block: active?.position ?? null })
      setBlock(active?.node ?? null)
      // The menu is told not to place focus itself on closing, so the text gets it back here, one
      // frame later.
      if (!isOpen) requestAnimationFrame(() => view.focus())
    })

  const move = (step: -1 | 1) => {
    const view = editor.action((ctx) => ctx.get(editorViewCtx))
    const active = controller.activeBlock()
    if (active) view.dispatch(moveBlock(view.state, active.position, step))
    // Finds the block at the caret again and puts the handle beside it, so the next key press acts
    // on that block.
    controller.handle.showAtCaret()
  }

  /** Works on the block where it stands by now; others may have written above it, or deleted it. */
  const act = (change: (tr: Transaction, position: number, node: Node) => Transaction, then?: (ctx: Ctx) => void) =>
    editor.action((ctx) => {
      const view = ctx.get(editorViewCtx)
      const position = getKept(view.state).block
      const node = position === null ? null : view.state.doc.nodeAt(position)
      // With the block gone there is no node, and the action quietly does nothing.
      if (node) {
        // The change is dispatched before `then` runs, so `then` sees the new state. Turning a
        // block relies on this: the first step puts the caret inside it, at `position + 1`, and
        // `run` then works on that selection. Duplicating inserts at the block's end: position 10
        // and size 6 give 16.
        view.dispatch(change(view.state.tr, position!, node))
        then?.(ctx)
      }
    })

  return (
    <DropdownMenu open={block !== null} onOpenChange={open}>
      <DropdownMenuTrigger
        // Pressing may be the start of a drag, so the menu waits for the release.
        onMouseDown={(event) => event.preventBaseUIHandler()}
        onClick={() => open(true)}
        // The keyboard's way to drag it.
        onKeyDown={(event) => {
          if (event.key !== 'ArrowUp' && event.key !== 'ArrowDown') return
          // Keeps the page from scrolling and, with the next line, the menu from answering the
          // same key.
          event.preventDefault()
          event.preventBaseUIHandler()
          move(event.key === 'ArrowUp' ? -1 : 1)
        }}
        render={<Button variant="ghost" size="xs" Icon={DotsSixVerticalIcon} aria-label={labels.blockActions} />}
      />
      <DropdownMenuContent finalFocus={false}>
        {block && canTurn(block) && (
          <DropdownMenuSub>
            <DropdownMenuSubTrigger Icon={ArrowsClockwiseIcon}>{labels.turnInto}</DropdownMenuSubTrigger>
            <DropdownMenuSubContent>
              {TURN_INTO_ITEMS.map(({ id, Icon, run }) => (
                <DropdownMenuItem
                  key={id}
                  Icon={Icon}
                  onClick={() =>
                    act((tr, position) => tr.setSelection(TextSelection.near(tr.doc.resolve(position + 1))), run)
                  }
                >
                  {labels.blocks[id]}
                </DropdownMenuItem>
              ))}
            </DropdownMenuSubContent>
          </DropdownMenuSub>
        )}
        <DropdownMenuItem
          Icon={CopyIcon}
          onClick={() => act((tr, position, node) => tr.insert(position + node.nodeSize, node))}
        >
          {labels.duplicate}
        </DropdownMenuItem>
        <DropdownMenuItem
          Icon={TrashIcon}
          variant="danger"
          onClick={() => act((tr, position, node) => tr.deleteRange(position, position + node.nodeSize))}
        >
          {labels.delete}
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
