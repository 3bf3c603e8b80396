import { createContext, use, type ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled } from '../scales.ts'
import { sizes, spacing } from '../tokens.stylex'
import { avatarColorStyles } from './color.ts'
import {
  AVATAR_TYPE,
  avatarShapeStyles,
  avatarSizeStyles,
  avatarStyles,
  overlapStyles,
  type AvatarShape,
  type AvatarSize,
} from './look.ts'

const GroupContext = createContext<{ size: AvatarSize; shape: AvatarShape } | null>(null)

// Not an arrow function: the style compiler runs those of the same file when their result stands in a style list.
export function useAvatarGroup() {
  return use(GroupContext)
}

export type AvatarGroupProps = Styled<ComponentPropsWithRef<'div'>> & { size?: AvatarSize; shape?: AvatarShape }

/** Avatars that overlap. */
export function AvatarGroup({ size = 'md', shape = 'circle', style, ...others }: AvatarGroupProps) {
  return (
    <GroupContext value={{ size, shape }}>
      <div {...others} {...stylex.props(styles.group, style)} />
    </GroupContext>
  )
}

/** Ends a group with the number of those left out, such as +3. */
export function AvatarOverflow({ style, ...others }: Styled<ComponentPropsWithRef<'span'>>) {
  const group = useAvatarGroup()
  const size = group?.size ?? 'md'
  const shape = group?.shape ?? 'circle'
  return (
    <span
      {...others}
      {...stylex.props(
        typographyStyles[AVATAR_TYPE[size]],
        avatarStyles.avatar,
        avatarSizeStyles[size],
        avatarShapeStyles[shape],
        avatarColorStyles.gray,
        group && avatarStyles.grouped,
        group && overlapStyles[size],
        styles.overflow,
        minWidthStyles[size],
        style,
      )}
    />
  )
}

const styles = stylex.create({
  group: { display: 'flex', alignItems: 'center' },
  overflow: { boxSizing: 'content-box', width: 'auto', paddingInline: spacing.xs, whiteSpace: 'nowrap' },
})

/** With its padding it starts as a circle, or as a square. */
const minWidthStyles = stylex.create({
  sm: { minWidth: `calc(${sizes.avatarSm} - 2 * ${spacing.xs})` },
  md: { minWidth: `calc(${sizes.avatarMd} - 2 * ${spacing.xs})` },
  lg: { minWidth: `calc(${sizes.avatarLg} - 2 * ${spacing.xs})` },
  xl: { minWidth: `calc(${sizes.avatarXl} - 2 * ${spacing.xs})` },
  xl2: { minWidth: `calc(${sizes.avatarXl2} - 2 * ${spacing.xs})` },
})
