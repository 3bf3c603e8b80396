import * as stylex from '@stylexjs/stylex'
import { colors, motion, radii, shadows, sizes, spacing } from '../tokens.stylex'

const dropTarget = ':is([data-drop-target])'
const outlineOfTarget = `1px solid ${colors.borderStrong}`

export const dndStyles = stylex.create({
  // What an item looks like is up to the element that draws it. Conditions win over its own plain styles.
  item: {
    outline: { default: null, ':focus-visible': `1px solid ${colors.brand}`, [dropTarget]: outlineOfTarget },
    outlineOffset: -1,
    borderRadius: { default: null, [dropTarget]: radii.md },
    backgroundColor: { default: null, [dropTarget]: colors.bgActive },
  },
  // A drag would begin by selecting its text.
  movable: { userSelect: 'none' },
  leftBehind: { opacity: { default: null, ':is([data-dragging])': 0.4, ':is([data-dropped])': 0.5 } },
  // Below the pointer, or it would cover a target of its own size.
  overlay: {
    transform: 'translate(12px, 24px)',
    overflow: 'hidden',
    // Whatever draws the item has the page's ground behind it, which doesn't come along.
    backgroundColor: colors.bgElevated,
    borderRadius: radii.md,
    boxShadow: shadows.shadowLg,
  },
  withLines: { position: 'relative' },
  // A drag finds it by its place alone, so it never comes between the pointer and the item.
  half: { position: 'absolute', insetInline: 0, height: '50%', pointerEvents: 'none' },
  anchor: { anchorName: '--dnd-list-line' },
  edge: {
    position: 'fixed',
    positionAnchor: '--dnd-list-line',
    inset: 'auto',
    left: 'anchor(left)',
    width: 'anchor-size(width)',
    height: 0,
    margin: 0,
    padding: 0,
    borderWidth: 0,
    overflow: 'visible',
    pointerEvents: 'none',
  },
  line: {
    position: 'absolute',
    top: -1,
    insetInline: spacing.xl,
    height: 2,
    borderRadius: radii.full,
    backgroundColor: colors.brandBorder,
  },
  handle: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    width: sizes.controlSm,
    height: sizes.controlSm,
    padding: 0,
    borderWidth: 0,
    borderRadius: radii.md,
    backgroundColor: { default: 'transparent', ':hover': { default: colors.bgHover, ':disabled': 'transparent' } },
    color: colors.textTertiary,
    cursor: { default: 'grab', ':active': 'grabbing', ':disabled': 'default' },
    touchAction: 'none',
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    transitionProperty: 'background-color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
})
