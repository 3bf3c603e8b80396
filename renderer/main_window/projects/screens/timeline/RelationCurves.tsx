/*
 * Draws relations as SVG curves: finished ones between the anchors of two placed items, and a
 * pending one from an anchor to the pointer. An anchor follows from the range shown for an item,
 * its row and the side. Curve and arrow are given the same end point, so that they meet.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import { colors, motion } from '~/ui/tokens.stylex'
import {
  relationAnchor,
  relationArrow,
  relationCurve,
  type Point,
  type RelationSide,
  type TimelineRelation,
} from './relationGeometry.ts'
import { useShownRange, useTimeline } from './timelineContext.ts'
import type { TimelineItem } from './timelineScale.ts'

/** An item with the number of its row. */
export interface PlacedItem<Item extends TimelineItem = TimelineItem> {
  item: Item
  row: number
}

function useAnchor({ item, row }: PlacedItem, side: RelationSide) {
  const { days } = useTimeline()
  return relationAnchor(days, useShownRange(item), row, side)
}

interface RelationCurveProps {
  relation: TimelineRelation
  source: PlacedItem
  target: PlacedItem
  onOpen?: () => void
}

/**
 * With onOpen the curve is a focusable button within a list item, and its first path becomes a
 * wide transparent one that catches the pointer. Without it the shapes stand in a plain group that
 * takes neither focus nor clicks.
 */
export function RelationCurve({ relation, source, target, onOpen }: RelationCurveProps) {
  const from = useAnchor(source, relation.sourceSide)
  const to = useAnchor(target, relation.targetSide)
  const path = relationCurve(from, relation.sourceSide, to)
  const shapes = (
    <>
      <path d={path} {...stylex.props(styles.line, onOpen && styles.hitArea)} />
      <path d={path} {...stylex.props(styles.line)} />
      <path d={relationArrow(to)} {...stylex.props(styles.arrow)} />
    </>
  )
  // Of styles that set the same property the later wins, so danger replaces the neutral colour.
  // Line and arrow pick it up through currentColor.
  const look = stylex.props(styles.curve, relation.invalid && styles.invalid, onOpen && styles.clickable)
  if (!onOpen) return <g {...look}>{shapes}</g>
  return (
    <g role="listitem">
      <g
        role="button"
        tabIndex={0}
        aria-label={`${source.item.title} → ${target.item.title}`}
        onClick={onOpen}
        onKeyDown={(event) => {
          // An SVG group doesn't act on keys as a real button does. Other keys pass through, and
          // preventDefault keeps Space from scrolling.
          if (event.key !== 'Enter' && event.key !== ' ') return
          event.preventDefault()
          onOpen()
        }}
        {...look}
      >
        {shapes}
      </g>
    </g>
  )
}

interface PendingCurveProps {
  from: PlacedItem
  side: RelationSide
  /** Where a pointer is in the layer; nothing while it counts for nothing. */
  locate: (event: PointerEvent) => Point | null
}

/** Follows the pointer until the relation is drawn. */
export function PendingCurve({ from, side, locate }: PendingCurveProps) {
  const anchor = useAnchor(from, side)
  // Until the pointer first moves, the curve ends at the anchor it began from.
  const [end, setEnd] = useState<Point>(anchor)
  // Where locate gives null the last point stays, so the curve holds still instead of vanishing.
  // As an effect event it sees the latest locate, though the listener is added only once.
  const follow = useEffectEvent((event: PointerEvent) => setEnd((known) => locate(event) ?? known))
  useEffect(() => {
    const listener = (event: PointerEvent) => follow(event)
    // On the window, so that moves outside the layer are heard too.
    window.addEventListener('pointermove', listener)
    return () => window.removeEventListener('pointermove', listener)
  }, [])
  return (
    <g {...stylex.props(styles.curve, styles.pending)}>
      <path d={relationCurve(anchor, side, end)} {...stylex.props(styles.line, styles.dashed)} />
      <path d={relationArrow(end)} {...stylex.props(styles.arrow)} />
    </g>
  )
}

const styles = stylex.create({
  curve: { color: colors.textQuaternary },
  invalid: { color: colors.danger },
  pending: { color: colors.brand },
  clickable: {
    cursor: 'pointer',
    pointerEvents: 'stroke',
    outline: 'none',
    strokeWidth: { default: 1.5, ':hover': 2.5, ':focus-visible': 2.5 },
    transitionProperty: 'stroke-width',
    transitionDuration: motion.durationFast,
  },
  line: { fill: 'none', stroke: 'currentColor', strokeWidth: 'inherit' },
  // A line that thin is hard to hit.
  hitArea: { stroke: 'transparent', strokeWidth: 14 },
  dashed: { strokeDasharray: '4 4', strokeWidth: 1.5 },
  arrow: { fill: 'currentColor', stroke: 'none' },
})
