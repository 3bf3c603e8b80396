/*
 * Holds the styles of an avatar in tables by size and by shape, with the extra border and the
 * overlap that apply in a group. The keys of the tables are also the source of the size and shape
 * types.
 */
import * as stylex from '@stylexjs/stylex'
import type { TypographyVariant } from '../scales.ts'
import { colors, radii, sizes } from '../tokens.stylex'

/**
 * A key added to avatarSizeStyles widens this type, and AVATAR_TYPE then fails to compile until it
 * has an entry too.
 */
export type AvatarSize = keyof typeof avatarSizeStyles
export type AvatarShape = keyof typeof avatarShapeStyles

/**
 * The 2 px border on both sides makes a grouped avatar 4 px wider overall, provided that grouped
 * is applied after avatar and so wins on boxSizing.
 */
export const avatarStyles = stylex.create({
  avatar: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    boxSizing: 'border-box',
    overflow: 'hidden',
    verticalAlign: 'middle',
    userSelect: 'none',
  },
  // The border comes on top, so that an avatar is as large in a group as alone.
  grouped: { boxSizing: 'content-box', borderWidth: 2, borderStyle: 'solid', borderColor: colors.bgBase },
})

export const avatarSizeStyles = stylex.create({
  sm: { width: sizes.avatarSm, height: sizes.avatarSm },
  md: { width: sizes.avatarMd, height: sizes.avatarMd },
  lg: { width: sizes.avatarLg, height: sizes.avatarLg },
  xl: { width: sizes.avatarXl, height: sizes.avatarXl },
  xl2: { width: sizes.avatarXl2, height: sizes.avatarXl2 },
})

export const avatarShapeStyles = stylex.create({
  circle: { borderRadius: radii.full },
  rounded: { borderRadius: radii.md },
})

/** How far an avatar of a group lies over the one before it. */
export const overlapStyles = stylex.create({
  sm: { marginInlineStart: { default: -6, ':first-child': 0 } },
  md: { marginInlineStart: { default: -8, ':first-child': 0 } },
  lg: { marginInlineStart: { default: -10, ':first-child': 0 } },
  xl: { marginInlineStart: { default: -14, ':first-child': 0 } },
  xl2: { marginInlineStart: { default: -18, ':first-child': 0 } },
})

/**
 * Two sizes, md and lg, share label3.
 */
export const AVATAR_TYPE: Record<AvatarSize, TypographyVariant> = {
  sm: 'caption',
  md: 'label3',
  lg: 'label3',
  xl: 'label1',
  xl2: 'heading3',
}
