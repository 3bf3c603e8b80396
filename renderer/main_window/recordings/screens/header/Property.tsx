import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Button, type ButtonProps } from '~/ui/button/Button.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { colors, sizes, spacing } from '~/ui/tokens.stylex'

/** Lines of properties with dots between them. The dot before the first one of each line lies outside of what shows. */
export const PropertyRow = ({ children }: { children: ReactNode }) => (
  <div {...stylex.props(styles.row)}>{children}</div>
)

interface PropertyProps {
  /** The content has no space of its own around it. */
  tight?: boolean
  children: ReactNode
}

/** Shows nothing, not even its dot, while it has no content. */
export const Property = ({ tight = false, children }: PropertyProps) => (
  <div {...stylex.props(styles.property, tight && styles.tight)}>{children}</div>
)

export const PropertyDot = () => (
  <span aria-hidden {...stylex.props(styles.dot)}>
    ·
  </span>
)

export interface PropertyButtonProps extends Omit<ButtonProps, 'variant' | 'size' | 'style'> {
  /** For screen readers, before a value that doesn't say what it is. */
  name?: string
}

/** Opens what changes the property. */
export const PropertyButton = ({ name, children, ...props }: PropertyButtonProps) => (
  <Button variant="ghost" size="xs" style={styles.button} {...props}>
    {name && <UnseenText>{name}</UnseenText>}
    {children}
  </Button>
)

/** The same for those who may not change it. */
export const PropertyText = ({ children }: { children: ReactNode }) => (
  <Text variant="label3" color="textTertiary" style={styles.text}>
    {children}
  </Text>
)

/** Keeps the usual room of a button while nobody knows yet what it says: lines that come later would move the page. */
export const PropertyRoom = () => <span aria-hidden {...stylex.props(styles.room)} />

/** A name in either of them, which is cut where it would take the line for itself. */
export const PropertyName = ({ children }: { children: ReactNode }) => (
  <Text truncate style={styles.name}>
    {children}
  </Text>
)

const DOT = 4
const GAP = 6

const styles = stylex.create({
  row: {
    display: 'flex',
    flexWrap: 'wrap',
    alignItems: 'center',
    // The text of the first property lines up with the title.
    marginInlineStart: `calc(-${GAP}px - ${spacing.sm})`,
    clipPath: `inset(-${DOT}px -${DOT}px -${DOT}px ${DOT}px)`,
  },
  property: {
    position: 'relative',
    display: { default: 'flex', ':empty': 'none' },
    alignItems: 'center',
    minWidth: 0,
    maxWidth: '100%',
    paddingInlineStart: GAP,
  },
  tight: { paddingInlineStart: `calc(${GAP}px + ${spacing.sm})`, paddingInlineEnd: spacing.sm },
  dot: {
    position: 'absolute',
    insetInlineStart: 0,
    width: DOT,
    textAlign: 'center',
    color: colors.textTertiary,
    userSelect: 'none',
  },
  button: {
    flexShrink: 1,
    minWidth: 0,
    maxWidth: '100%',
    color: { default: colors.textTertiary, ':hover': colors.textPrimary, ':is([data-popup-open])': colors.textPrimary },
  },
  text: {
    display: 'inline-flex',
    alignItems: 'center',
    gap: spacing.sm,
    boxSizing: 'border-box',
    minWidth: 0,
    height: sizes.controlXs,
    paddingInline: spacing.sm,
  },
  room: { width: 112, height: sizes.controlXs },
  name: { maxWidth: 200 },
})
