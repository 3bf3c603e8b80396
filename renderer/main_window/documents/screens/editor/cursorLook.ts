/*
 * Draws where another person is in the text: a thin coloured caret with a name label, and a class
 * for the selected range. A client id becomes an index into `CURSOR_COLORS`, and the colour found
 * there selects both the caret and the selection style. The label is transparent until it is
 * pointed at or `showCaretName` animates it.
 */
import * as stylex from '@stylexjs/stylex'
import { typographyStyles } from '~/ui/scales.ts'
import { colors, motion, radii, spacing } from '~/ui/tokens.stylex'

/**
 * These keys define `CursorColor`, so a new colour needs an entry in the selection styles too.
 */
const caretStyles = stylex.create({
  red: { backgroundColor: colors.rainbowRed },
  orange: { backgroundColor: colors.rainbowOrange },
  green: { backgroundColor: colors.rainbowGreen },
  teal: { backgroundColor: colors.rainbowTeal },
})

const selectionStyles = stylex.create({
  red: { backgroundColor: colors.rainbowRedSubtle },
  orange: { backgroundColor: colors.rainbowOrangeSubtle },
  green: { backgroundColor: colors.rainbowGreenSubtle },
  teal: { backgroundColor: colors.rainbowTealSubtle },
})

/** How one person's caret and selection are drawn. */
export type CursorColor = keyof typeof caretStyles

/**
 * Order and length decide which colour an id gets. A colour left out here still compiles but is
 * not reached by index.
 */
export const CURSOR_COLORS = ['red', 'orange', 'green', 'teal'] as const satisfies CursorColor[]

/** The same editor always has the same colour. */
export function cursorColorIndex(clientId: string): number {
  let value = 0
  for (let index = 0; index < clientId.length; index++) {
    // Taking the remainder each time keeps the number small and the index in range: "ab" gives 97
    // % 4 = 1, then (31 + 98) % 4 = 1, which is orange. An empty id gives 0.
    value = (value * 31 + clientId.charCodeAt(index)) % CURSOR_COLORS.length
  }
  return value
}

/**
 * The caret's side margins of -1 cancel its width of 2, so it doesn't push the letters apart.
 */
const styles = stylex.create({
  caret: {
    position: 'relative',
    display: 'inline-block',
    width: 2,
    height: '1.2em',
    marginInline: -1,
    verticalAlign: 'text-bottom',
    borderRadius: radii.full,
    userSelect: 'none',
  },
  label: {
    position: 'absolute',
    insetBlockEnd: '100%',
    insetInlineStart: 0,
    paddingInline: spacing.xs,
    borderRadius: radii.sm,
    borderEndStartRadius: 0,
    color: colors.bgBase,
    whiteSpace: 'nowrap',
    pointerEvents: 'none',
    // For good it would hide the line above: it shows while its person moves, and to who points at it.
    opacity: { default: 0, ':is(:hover > *)': 1 },
    transitionProperty: 'opacity',
    transitionDuration: motion.durationFast,
  },
})

export function cursorCaretElement(color: CursorColor, name: string): HTMLElement {
  const caret = document.createElement('span')
  caret.className = stylex.props(styles.caret, caretStyles[color]).className!
  const label = document.createElement('span')
  label.className = stylex.props(typographyStyles.caption, styles.label, caretStyles[color]).className!
  label.textContent = name
  // The label has to stay the last element, because `showCaretName` finds it by that.
  caret.append(label)
  return caret
}

/** Shows for a moment whose caret it is. */
export const showCaretName = (caret: HTMLElement): void =>
  void caret.lastElementChild!.animate({ opacity: [1, 1, 0], offset: [0, 0.85, 1] }, 3000)

export const cursorSelectionClass = (color: CursorColor): string => stylex.props(selectionStyles[color]).className!
