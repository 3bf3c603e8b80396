/*
 * Draws the outer element of a list item, as a `div` or as whatever `render` gives, and puts its
 * look together from the variant, size and state. The styles are merged in a fixed order, in which
 * a later one replaces an earlier one property by property. The parts inside, such as title and
 * actions, are plain children and get nothing from here.
 */
import { useRender } from '@base-ui/react/use-render'
import { mergeProps } from '@base-ui/react/merge-props'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled } from '../scales.ts'
import { colors, motion, radii, shadows, spacing } from '../tokens.stylex'

export type ItemProps = Styled<useRender.ComponentProps<'div'>> & {
  variant?: 'row' | 'card'
  size?: 'sm' | 'md' | 'lg'
  orientation?: 'horizontal' | 'vertical'
  /** Cards only: stands out on hover and while a popup opened from it is open. */
  hoverable?: boolean
  selected?: boolean
}

/** A list row or a list card. Give `render` a link or a button to make all of it pressable. */
export function Item({
  variant = 'row',
  size = 'md',
  orientation = 'horizontal',
  hoverable,
  selected = false,
  render,
  style,
  ref,
  ...others
}: ItemProps) {
  // The order decides. `selected` comes after the variant, so its single background replaces the
  // row's whole set, hover and open popup included, and a selected row keeps its colour under the
  // pointer. The caller's `style` comes last and wins over all of them.
  const look = stylex.props(
    typographyStyles.body2,
    styles.base,
    styles[orientation],
    styles[variant],
    Boolean(render) && styles.interactive,
    hoverable && variant === 'card' && styles.hoverable,
    selected && styles.selected,
    variant === 'card' ? cardSizes[size] : rowSizes[size],
    style,
  )
  // `others` is merged last, so a caller can replace the role, while event handlers and class
  // names are combined. A `render` function gets `selected` as its state.
  return useRender({
    defaultTagName: 'div',
    render,
    ref,
    state: { selected },
    props: mergeProps<'div'>({ role: 'listitem', ...look }, others),
  })
}

/**
 * Matches an item that is itself the trigger of an open popup, or that has such a trigger inside.
 * One inside must also have `aria-expanded="true"`; `data-popup-open` alone doesn't count there.
 */
const popupOpen = ':is([data-popup-open], :has([data-popup-open][aria-expanded="true"]))'

/**
 * `hoverable` replaces the box shadow of `base` as a whole, so it has to name the focus shadow
 * again, also within `:hover`; otherwise a focused card would lose it under the pointer.
 */
const styles = stylex.create({
  base: {
    display: 'flex',
    gap: spacing.md,
    width: '100%',
    color: colors.textPrimary,
    textAlign: 'start',
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
    transitionProperty: 'background-color, border-color, box-shadow',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  horizontal: { flexDirection: 'row', alignItems: 'center' },
  vertical: { flexDirection: 'column', alignItems: 'stretch' },
  row: {
    borderWidth: 0,
    backgroundColor: {
      default: 'transparent',
      [popupOpen]: colors.bgSurfaceHover,
      ':hover': { default: colors.bgSurfaceHover, ':disabled': 'transparent' },
    },
  },
  card: {
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    backgroundColor: colors.bgBase,
  },
  interactive: { cursor: { default: 'pointer', ':disabled': 'default' }, textDecorationLine: 'none' },
  hoverable: {
    borderColor: { default: colors.borderSubtle, [popupOpen]: colors.borderStrong, ':hover': colors.borderStrong },
    boxShadow: {
      default: 'none',
      [popupOpen]: shadows.shadowSm,
      ':hover': { default: shadows.shadowSm, ':focus-visible': shadows.shadowFocus },
      ':focus-visible': shadows.shadowFocus,
    },
  },
  selected: { backgroundColor: colors.bgActive },
})

/**
 * Rows have a least height and grow with their content; cards below get theirs from content and
 * padding alone.
 */
const rowSizes = stylex.create({
  sm: { minHeight: 28, paddingBlock: spacing.xs, paddingInline: spacing.md, borderRadius: radii.sm },
  md: { minHeight: 32, paddingBlock: spacing.xs, paddingInline: spacing.md, borderRadius: radii.md },
  lg: { minHeight: 40, paddingBlock: spacing.sm, paddingInline: spacing.lg, borderRadius: radii.md },
})

/**
 * The inline padding is the same in all three, so the size of a card doesn't move its text
 * sideways.
 */
const cardSizes = stylex.create({
  sm: { paddingBlock: spacing.sm, paddingInline: spacing.lg, borderRadius: radii.md },
  md: { paddingBlock: spacing.md, paddingInline: spacing.lg, borderRadius: radii.lg },
  lg: { paddingBlock: spacing.lg, paddingInline: spacing.lg, borderRadius: radii.lg },
})
