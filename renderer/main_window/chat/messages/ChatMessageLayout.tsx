import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '~/ui/scales.ts'
import { colors, radii, spacing } from '~/ui/tokens.stylex'

type BoxProps = Styled<ComponentPropsWithRef<'div'>>

/** The user's messages stand at the end, the assistant's over the whole width. */
export function ChatMessageFrame({ align = 'start', style, ...others }: BoxProps & { align?: 'start' | 'end' }) {
  return <div {...others} {...stylex.props(styles.frame, align === 'end' && styles.end, style)} />
}

export function ChatMessageBubble({ style, ...others }: BoxProps) {
  return <div {...others} {...stylex.props(styles.bubble, style)} />
}

export function ChatMessageFooter({ style, ...others }: BoxProps) {
  return <div {...others} {...stylex.props(styles.footer, style)} />
}

const styles = stylex.create({
  frame: { display: 'flex', flexDirection: 'column', alignItems: 'stretch', gap: spacing.sm, width: '100%' },
  end: { alignItems: 'flex-end' },
  bubble: {
    boxSizing: 'border-box',
    maxWidth: '85%',
    paddingBlock: spacing.md,
    paddingInline: spacing.xl,
    overflowWrap: 'anywhere',
    borderRadius: radii.xl3,
    backgroundColor: colors.bgMuted,
  },
  footer: { display: 'flex', alignItems: 'center', gap: spacing.half, minHeight: 24 },
})
