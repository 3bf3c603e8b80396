/*
 * Floats a list of a text's sections over the end of the scroll area that holds the text. The slot
 * component hands its own overlay element down by context, and the navigation, rendered somewhere
 * inside the scrolling content, draws itself into that element through a portal, so it doesn't
 * scroll away. Pointer and focus share one `expanded` state, which swaps the thin bars for the
 * panel of labels. Which entry is marked, and where a click leads, comes from `sections.ts`.
 */
import { use, useState, type ComponentPropsWithRef, type FocusEvent } from 'react'
import { createPortal } from 'react-dom'
import { msg } from '@lingui/core/macro'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import * as stylex from '@stylexjs/stylex'
import { iconSizeStyles, typographyStyles, type Style, type Styled } from '../scales.ts'
import { truncateStyles } from '../text/truncate.ts'
import { useKitText } from '../useKitText.ts'
import { colors, layers, motion, radii, shadows, sizes, spacing } from '../tokens.stylex'
import { scrollToSection, SectionsSlotContext, useActiveSection, type SectionNavItem } from './sections.ts'

/** Stands around a scroll area, over whose end a `SectionsNav` in it floats. */
export function SectionsNavSlot({ style, children, ...others }: Styled<ComponentPropsWithRef<'div'>>) {
  // State and not a plain ref: the element exists only after the first commit, and setting it must
  // render the consumers of the context again. Until then they get null.
  const [slot, setSlot] = useState<HTMLElement | null>(null)
  return (
    <div {...others} {...stylex.props(styles.frame, style)}>
      <SectionsSlotContext value={slot}>{children}</SectionsSlotContext>
      <div ref={setSlot} {...stylex.props(styles.slot)} />
    </div>
  )
}

export interface SectionsNavProps {
  items: SectionNavItem[]
  label?: string
  /** The look of the panel with the labels. */
  style?: Style
}

/** One bar for each section of a long text, which open into the list of sections under the pointer or by keyboard. */
export function SectionsNav({ items, label, style }: SectionsNavProps) {
  const text = useKitText()
  const slot = use(SectionsSlotContext)
  // Before any section has been seen in the reading band, and again after the ids have changed,
  // there is no answer, and the first entry is marked. A new array with the same ids doesn't start
  // the observing anew.
  const current = useActiveSection(items) ?? 0
  const [expanded, setExpanded] = useState(false)
  // Stands below all hooks, since the slot is null in the first render and filled in a later one:
  // returning earlier would change the number of hooks between them. Outside of a
  // `SectionsNavSlot` nothing is ever shown.
  if (!slot || items.length < 2) return null

  // Blur bubbles in React, so this also runs as the focus goes from one entry to the next, which
  // keeps the panel open. When the focus goes to nothing, `relatedTarget` is null, `contains`
  // gives false and the panel closes.
  const collapseWhenLeft = ({ currentTarget, relatedTarget }: FocusEvent) => {
    if (!currentTarget.contains(relatedTarget)) setExpanded(false)
  }
  return createPortal(
    <div
      onPointerEnter={() => setExpanded(true)}
      onPointerLeave={() => setExpanded(false)}
      onFocus={() => setExpanded(true)}
      onBlur={collapseWhenLeft}
      {...stylex.props(styles.wrapper)}
    >
      <div aria-hidden {...stylex.props(styles.bars, expanded && styles.barsAway)}>
        {items.map((_, index) => (
          <span key={index} {...stylex.props(styles.bar, index === current && styles.currentBar)} />
        ))}
      </div>
      <nav
        aria-label={label ?? text(msg`Sections`)}
        {...stylex.props(styles.panel, expanded && styles.panelShown, style)}
      >
        {items.map((item, index) => (
          <button
            key={index}
            type="button"
            aria-current={index === current ? 'true' : undefined}
            onClick={() => scrollToSection(items, index)}
            {...stylex.props(typographyStyles.body3, styles.item, index === current && styles.currentItem)}
          >
            <CaretRightIcon aria-hidden {...stylex.props(iconSizeStyles.xs, index !== current && styles.unmarked)} />
            <span {...stylex.props(truncateStyles.line)}>{item.label}</span>
          </button>
        ))}
      </nav>
    </div>,
    slot,
  )
}

/**
 * Shared by the bars and the panel, so that one fades out at the same pace as the other fades in.
 */
const moving = {
  transitionProperty: 'opacity, transform',
  transitionDuration: { default: motion.durationNormal, '@media (prefers-reduced-motion: reduce)': '0s' },
  transitionTimingFunction: motion.easingOut,
} as const

/**
 * The slot spans the whole height and lets the pointer through to the text, and only the wrapper
 * takes it back. The hidden panel is transparent but still rendered, so Tab reaches its buttons
 * and their focus opens it. Each `transform` replaces the other as a whole, which is why both
 * states of the panel repeat the -50% that centres it.
 */
const styles = stylex.create({
  frame: {
    position: 'relative',
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    minWidth: 0,
    minHeight: 0,
  },
  slot: {
    position: 'absolute',
    insetBlock: 0,
    insetInlineEnd: 0,
    zIndex: layers.zIndexPanel,
    display: 'flex',
    flexDirection: 'column',
    alignItems: 'flex-end',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  // Beside the scroll bar.
  wrapper: { position: 'relative', paddingInlineEnd: spacing.xl, pointerEvents: 'auto' },
  bars: {
    display: 'flex',
    flexDirection: 'column',
    alignItems: 'flex-end',
    gap: 10,
    paddingBlock: spacing.md,
    ...moving,
  },
  barsAway: { opacity: 0, transform: 'translateX(-8px)' },
  bar: {
    width: 24,
    height: 2,
    borderRadius: radii.full,
    backgroundColor: colors.borderStrong,
    transitionProperty: 'background-color',
    transitionDuration: motion.durationNormal,
  },
  currentBar: { backgroundColor: colors.textPrimary },
  panel: {
    position: 'absolute',
    top: '50%',
    insetInlineEnd: spacing.md,
    boxSizing: 'border-box',
    width: 'max-content',
    maxWidth: 220,
    maxHeight: '70vh',
    overflowY: 'auto',
    padding: spacing.xs,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.lg,
    backgroundColor: colors.bgElevated,
    boxShadow: shadows.shadowLg,
    opacity: 0,
    transform: 'translate(6px, -50%)',
    pointerEvents: 'none',
    ...moving,
  },
  panelShown: { opacity: 1, transform: 'translate(0, -50%)', pointerEvents: 'auto' },
  item: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.xs,
    width: '100%',
    minHeight: sizes.controlSm,
    paddingBlock: 0,
    paddingInline: spacing.sm,
    borderWidth: 0,
    borderRadius: radii.md,
    textAlign: 'start',
    color: { default: colors.textTertiary, ':hover': colors.textPrimary },
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover },
    cursor: 'pointer',
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
  currentItem: { color: { default: colors.textPrimary, ':hover': colors.textPrimary } },
  unmarked: { opacity: 0 },
})
