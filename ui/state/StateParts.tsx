/*
 * The building blocks that the empty, error and loading views are put together from. Each part is
 * one element that passes its props through and merges its base styles with the caller's `style`.
 * The root centres its content, and the title picks its heading level from a context, so callers
 * needn't pass it down.
 */
import { createContext, use, type ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { colors } from '../tokens.stylex'
import { stateStyles } from './look.ts'

type PartProps<Tag extends 'div' | 'h2' | 'p'> = Styled<ComponentPropsWithRef<Tag>>

export type StateRootProps = PartProps<'div'> & {
  /** Covers the container, so that the content stands in its middle. */
  fill?: boolean
}

/**
 * Styles merge from left to right: `fill` adds the full size to the base, and the caller's `style`
 * comes last, which is how `LoadingState` drops the padding when inline.
 */
export function StateRoot({ fill, style, ...others }: StateRootProps) {
  return <div {...others} {...stylex.props(stateStyles.root, fill && stateStyles.fill, style)} />
}

export type StateMediaProps = PartProps<'div'> & { Icon: IconGlyph }

/**
 * The icon is hidden from screen readers, so the title or description has to carry the meaning.
 */
export function StateMedia({ Icon, style, ...others }: StateMediaProps) {
  return (
    <div {...others} {...stylex.props(stateStyles.media, style)}>
      <Icon aria-hidden {...stylex.props(iconSizeStyles.xl)} />
    </div>
  )
}

export function StateHeader({ style, ...others }: PartProps<'div'>) {
  return <div {...others} {...stylex.props(stateStyles.header, style)} />
}

/** True around a state that is all of its page, whose title it has then. */
export const WholePageContext = createContext(false)

/**
 * The tag changes with the context but the look doesn't: both levels share the same typography.
 */
export function StateTitle({ style, children, ...others }: PartProps<'h2'>) {
  const Heading = use(WholePageContext) ? 'h1' : 'h2'
  return (
    <Heading {...others} {...stylex.props(typographyStyles.label1, styles.title, style)}>
      {children}
    </Heading>
  )
}

export function StateDescription({ style, ...others }: PartProps<'p'>) {
  return <p {...others} {...stylex.props(typographyStyles.body2, styles.description, style)} />
}

export function StateContent({ style, ...others }: PartProps<'div'>) {
  return <div {...others} {...stylex.props(stateStyles.content, style)} />
}

const styles = stylex.create({
  title: { color: colors.textPrimary },
  description: { color: colors.textSecondary, textWrap: 'balance' },
})
