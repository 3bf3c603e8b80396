/*
 * Draws a picture of someone or something, or an initial on a colour where there is no picture.
 * Size and shape come from the avatar's own props, then from the surrounding `AvatarGroup`, then
 * from defaults. The group also changes how the avatar is heard: outside one it is hidden from
 * screen readers, inside one it is an image with the name as its label.
 */
import { use, type ReactNode } from 'react'
import { Avatar as BaseAvatar } from '@base-ui/react/avatar'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled } from '../scales.ts'
import { AvatarGroupContext } from './avatarGroupContext.ts'
import { avatarColorStyles, colorOfName, initialOf, type AvatarColor } from './color.ts'
import {
  AVATAR_TYPE,
  avatarShapeStyles,
  avatarSizeStyles,
  avatarStyles,
  overlapStyles,
  type AvatarShape,
  type AvatarSize,
} from './look.ts'

export type AvatarProps = Omit<Styled<BaseAvatar.Root.Props>, 'color' | 'children'> & {
  size?: AvatarSize
  shape?: AvatarShape
  src?: string | null
  /** Names the picture, and gives the initial and the automatic colour. */
  name?: string
  /** Shown without a picture instead of the initial. */
  fallback?: ReactNode
  /**
   * Wins over `autoColor`; with neither, the avatar is gray.
   */
  color?: AvatarColor
  /** The same name has the same colour everywhere. */
  autoColor?: boolean
}

/** It is heard once. */
const BESIDE_NAME = { 'aria-hidden': true } as const

/**
 * The picture's `alt` is empty because the root carries the label. In a group without a name
 * nothing is added. `others` follows these attributes, so a caller can override them, for instance
 * to have a lone avatar read out.
 */
export function Avatar({ src, name, fallback, color, autoColor, style, ...props }: AvatarProps) {
  const group = use(AvatarGroupContext)
  // Defaults apply only to `undefined`: in a group of `sm`, an avatar with `size="lg"` stays `lg`.
  // Both are taken out here so that they don't reach the DOM element.
  const { size = group?.size ?? 'md', shape = group?.shape ?? 'circle', ...others } = props
  return (
    <BaseAvatar.Root
      {...(group ? name && { role: 'img', 'aria-label': name } : BESIDE_NAME)}
      {...others}
      {...stylex.props(
        typographyStyles[AVATAR_TYPE[size]],
        avatarStyles.avatar,
        avatarSizeStyles[size],
        avatarShapeStyles[shape],
        avatarColorStyles[color ?? (autoColor ? colorOfName(name) : 'gray')],
        group && avatarStyles.grouped,
        group && overlapStyles[size],
        style,
      )}
    >
      {src && <BaseAvatar.Image src={src} alt="" draggable={false} {...stylex.props(styles.image)} />}
      <BaseAvatar.Fallback {...stylex.props(styles.fallback)}>{fallback ?? initialOf(name)}</BaseAvatar.Fallback>
    </BaseAvatar.Root>
  )
}

/**
 * Picture and initial each fill the root, and `cover` crops a picture that isn't square instead of
 * distorting it.
 */
const styles = stylex.create({
  image: { display: 'block', width: '100%', height: '100%', objectFit: 'cover' },
  fallback: { display: 'flex', alignItems: 'center', justifyContent: 'center', width: '100%', height: '100%' },
})
