import { use } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { DepthContext, useDropZone } from './context.ts'
import { dndStyles } from './look.ts'
import { CONTAINER } from './zones.ts'

export type DndListDropTargetProps = Styled<useRender.ComponentProps<'div'>> & {
  /** Also its identity: each group has one such target. */
  groupId: string
  /** Called when a dragged item has rested on it for half a second. */
  onDropHold?: () => void
}

/** A place for items that isn't a list. */
export function DndListDropTarget({ groupId, onDropHold, render, style, ref, ...others }: DndListDropTargetProps) {
  const id = `dnd-list-drop-target:${groupId}`
  const zone = useDropZone({ id, data: { type: CONTAINER, containerId: id, groupId }, onDropHold })
  const depth = use(DepthContext)
  const element = useRender({
    render,
    ref: [ref ?? null, zone.ref],
    props: mergeProps<'div'>(
      { ...(zone.isDropTarget && { 'data-drop-target': '' }), ...stylex.props(dndStyles.item, style) },
      others,
    ),
  })
  return <DepthContext value={depth + 1}>{element}</DepthContext>
}
