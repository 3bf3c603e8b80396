import { memo, type PointerEvent } from 'react'
import * as stylex from '@stylexjs/stylex'
import { colors, motion, radii } from '~/ui/tokens.stylex'
import { relationAnchor, type RelationSide } from './relationGeometry.ts'
import { useShownRange, useTimeline } from './timelineContext.ts'
import type { TimelineItem } from './timelineScale.ts'

export interface RelationAnchorButtonProps {
  item: TimelineItem
  row: number
  side: RelationSide
  visible: boolean
  enabled: boolean
  /** Without an event it was pressed by a key. */
  onPress: (itemId: string, side: RelationSide, event?: PointerEvent) => void
}

/** Begins or ends a relation at one end of a bar. There are two in every row, so none is drawn again without need. */
export const RelationAnchorButton = memo(function RelationAnchorButton(props: RelationAnchorButtonProps) {
  const { item, row, side, visible, enabled, onPress } = props
  const { days } = useTimeline()
  const { buttonX, y } = relationAnchor(days, useShownRange(item), row, side)
  return (
    <button
      type="button"
      // The same in every language.
      aria-label={`Create relation from ${item.title}`}
      disabled={!enabled}
      // Only the row in use shows its own. A task's page adds relations by keyboard.
      tabIndex={-1}
      onPointerDown={(event) => {
        if (event.button !== 0) return
        event.preventDefault()
        event.stopPropagation()
        onPress(item.id, side, event)
      }}
      onClick={(event) => {
        event.stopPropagation()
        if (event.detail === 0) onPress(item.id, side)
      }}
      {...stylex.props(styles.button, styles.at(buttonX, y), visible && styles.visible)}
    />
  )
})

const styles = stylex.create({
  button: {
    position: 'absolute',
    boxSizing: 'border-box',
    width: 12,
    height: 12,
    margin: -6,
    padding: 0,
    borderWidth: 0,
    borderRadius: radii.full,
    backgroundColor: { default: colors.brand, ':disabled': colors.borderStrong },
    boxShadow: `0 0 0 2px ${colors.bgBase}`,
    cursor: { default: 'crosshair', ':disabled': 'not-allowed' },
    touchAction: 'none',
    outline: { default: 'none', ':focus-visible': `2px solid ${colors.focusRing}` },
    outlineOffset: 3,
    opacity: 0,
    visibility: 'hidden',
    pointerEvents: 'none',
    transitionProperty: 'opacity, visibility',
    transitionDuration: motion.durationFast,
  },
  at: (left: number, top: number) => ({ left, top }),
  visible: { opacity: 1, visibility: 'visible', pointerEvents: 'auto' },
})
