import { Children, type ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled } from '../scales.ts'
import { truncateStyles } from '../text/truncate.ts'
import { colors, spacing } from '../tokens.stylex'

export type ItemTitleProps = Styled<ComponentPropsWithRef<'div'>> & {
  /** Lets the title wrap onto so many lines; without it, it is cut on one. */
  numberOfLines?: number
}

export function ItemTitle({ numberOfLines, style, children, ...others }: ItemTitleProps) {
  const clamped = numberOfLines !== undefined
  return (
    <div
      {...others}
      {...stylex.props(
        typographyStyles.label2,
        styles.title,
        clamped ? truncateStyles.lines(numberOfLines) : styles.line,
        style,
      )}
    >
      {/* Badges beside the text stay whole, since the text alone is cut. */}
      {Children.count(children) === 1 && !clamped ? (
        <span {...stylex.props(truncateStyles.line)}>{children}</span>
      ) : (
        children
      )}
    </div>
  )
}

const styles = stylex.create({
  title: { color: colors.textPrimary },
  line: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.sm,
    minWidth: 0,
    overflow: 'hidden',
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
  },
})
