/*
 * Lays avatars out in a row and provides their common size and shape through a context, so that
 * what stands inside can read them. AvatarOverflow reads the size from there for its least width
 * and hands its text to Avatar as the fallback.
 */
import { use, type ComponentPropsWithRef, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { sizes, spacing } from '../tokens.stylex'
import { Avatar, type AvatarProps } from './Avatar.tsx'
import { AvatarGroupContext } from './avatarGroupContext.ts'
import type { AvatarShape, AvatarSize } from './look.ts'

export type AvatarGroupProps = Styled<ComponentPropsWithRef<'div'>> & { size?: AvatarSize; shape?: AvatarShape }

/** Avatars that overlap. */
export function AvatarGroup({ size = 'md', shape = 'circle', style, ...others }: AvatarGroupProps) {
  return (
    <AvatarGroupContext value={{ size, shape }}>
      <div {...others} {...stylex.props(styles.group, style)} />
    </AvatarGroupContext>
  )
}

/**
 * Size and shape are left out since they belong to the group, and fallback since the children fill
 * it.
 */
export type AvatarOverflowProps = Omit<AvatarProps, 'size' | 'shape' | 'fallback'> & { children: ReactNode }

/** Ends a group with the number of those left out, such as +3. */
export function AvatarOverflow({ style, children, ...others }: AvatarOverflowProps) {
  // Outside a group the context is null, and md applies, which is also the group's own default.
  const size = use(AvatarGroupContext)?.size ?? 'md'
  return (
    <Avatar
      {...others}
      fallback={<span {...stylex.props(styles.count)}>{children}</span>}
      style={[styles.overflow, minWidthStyles[size], style]}
    />
  )
}

/**
 * Width auto lets a long count such as +128 grow beyond the least width.
 */
const styles = stylex.create({
  group: { display: 'flex', alignItems: 'center' },
  overflow: { width: 'auto' },
  count: { paddingInline: spacing.xs, whiteSpace: 'nowrap' },
})

/** The overflow starts as wide as an avatar. */
const minWidthStyles = stylex.create({
  sm: { minWidth: sizes.avatarSm },
  md: { minWidth: sizes.avatarMd },
  lg: { minWidth: sizes.avatarLg },
  xl: { minWidth: sizes.avatarXl },
  xl2: { minWidth: sizes.avatarXl2 },
})
