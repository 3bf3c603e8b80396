/*
 * Renders text in any element, a span by default, with its look picked by name from the shared
 * scales. Props that aren't about the look go on to the element.
 */
import type { ComponentPropsWithRef, ElementType, ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import {
  textAlignStyles,
  textColorStyles,
  typographyStyles,
  type Style,
  type TextAlign,
  type TextColor,
  type TypographyVariant,
} from '../scales.ts'
import { motion } from '../tokens.stylex'
import { truncateStyles } from './truncate.ts'

type OwnProps = {
  /** Without it the text keeps the type style around it. */
  variant?: TypographyVariant
  color?: TextColor
  align?: TextAlign
  /** One line, cut with an ellipsis. */
  truncate?: boolean
  /** Wraps, and is cut with an ellipsis after so many lines. */
  numberOfLines?: number
  /** Looks pressable. */
  interactive?: boolean
  style?: Style
  children?: ReactNode
}

/**
 * The element's own props of the same name give way, so `color` is a name from the scale and not
 * the HTML attribute. `className` is left out, as StyleX sets it.
 */
export type TextProps<Element extends ElementType = 'span'> = OwnProps & { as?: Element } & Omit<
    ComponentPropsWithRef<Element>,
    keyof OwnProps | 'as' | 'className'
  >

export function Text<Element extends ElementType = 'span'>(props: TextProps<Element>) {
  // The cast settles the open type parameter on the span's props, so that they can be taken apart.
  const { as, variant, color, align, truncate, numberOfLines, interactive, style, ...others } = props as TextProps
  const Tag: ElementType = as ?? 'span'
  // Later styles win: `numberOfLines` beats `truncate` where both are given, and `style` beats
  // them all.
  return (
    <Tag
      {...others}
      {...stylex.props(
        variant && typographyStyles[variant],
        color && textColorStyles[color],
        align && textAlignStyles[align],
        truncate && truncateStyles.line,
        numberOfLines !== undefined && truncateStyles.lines(numberOfLines),
        interactive && styles.interactive,
        style,
      )}
    />
  )
}

const styles = stylex.create({
  interactive: {
    cursor: 'pointer',
    opacity: { default: 1, ':hover': 0.72, ':active': 0.56 },
    transitionProperty: 'opacity',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
})
