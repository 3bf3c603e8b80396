/*
 * Draws a short piece of fixed text in the type style that `CONTROL_TYPE` gives for a control's
 * size, `md` unless told otherwise.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled } from '../scales.ts'
import { spacing } from '../tokens.stylex'
import { CONTROL_TYPE, type ControlSize } from './controlSize.ts'

export type InputAffixProps = Styled<ComponentPropsWithRef<'span'>> & { size?: ControlSize }

/** Fixed text inside a `TextInput`'s add-on, such as the address in front of a key. */
export function InputAffix({ size = 'md', style, ...others }: InputAffixProps) {
  return <span {...others} {...stylex.props(typographyStyles[CONTROL_TYPE[size]], styles.affix, style)} />
}

/**
 * The colour is inherited, so it follows the add-on around it. The text neither wraps nor gets
 * selected along with what is typed.
 */
const styles = stylex.create({
  affix: {
    display: 'inline-flex',
    alignItems: 'center',
    gap: spacing.sm,
    color: 'inherit',
    whiteSpace: 'nowrap',
    userSelect: 'none',
  },
})
