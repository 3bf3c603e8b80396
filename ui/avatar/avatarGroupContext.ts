/*
 * Carries a group's size and shape down; null means no group.
 */
import { createContext } from 'react'
import type { AvatarShape, AvatarSize } from './look.ts'

export const AvatarGroupContext = createContext<{ size: AvatarSize; shape: AvatarShape } | null>(null)
