import type { ReactNode } from 'react'
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import { FileIcon } from '@phosphor-icons/react/File'
import { FileTextIcon } from '@phosphor-icons/react/FileText'
import { KanbanIcon } from '@phosphor-icons/react/Kanban'
import { UserIcon } from '@phosphor-icons/react/User'
import { UsersThreeIcon } from '@phosphor-icons/react/UsersThree'
import { WaveformIcon } from '@phosphor-icons/react/Waveform'
import * as stylex from '@stylexjs/stylex'
import type { Accessory } from '~/api/index.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import type { Style } from '~/ui/scales.ts'
import { iconSizes } from '~/ui/tokens.stylex'
import { closedSet } from '../core/vocabulary/closedSet.ts'
import { ACCESSORY_EMOJI } from './accessoryEmoji.ts'

export type AccessoryVariant = 'project' | 'team' | 'contact' | 'company' | 'recording' | 'file' | 'doc'
export type AccessorySize = keyof typeof sizeStyles

/** What stands for an item that has no emoji of its own. */
export const ACCESSORY_KIND_ICONS: Record<AccessoryVariant, IconGlyph> = closedSet(
  {
    project: KanbanIcon,
    team: UsersThreeIcon,
    contact: UserIcon,
    company: BuildingsIcon,
    recording: WaveformIcon,
    file: FileIcon,
    doc: FileTextIcon,
  },
  (known) => known.file,
)

export interface AccessoryGlyphProps {
  accessory: Accessory | null
  variant: AccessoryVariant
  size?: AccessorySize
  style?: Style
  /** Shown without an emoji instead of the icon of its kind; null shows nothing. */
  fallback?: ReactNode
}

/** An item's icon. */
export function AccessoryGlyph({ accessory, variant, size = 'lg', style, fallback }: AccessoryGlyphProps) {
  const emoji = accessory && ACCESSORY_EMOJI.get(accessory.emoji)
  if (emoji) {
    return (
      <span aria-hidden {...stylex.props(styles.emoji, sizeStyles[size], style)}>
        {emoji}
      </span>
    )
  }
  if (fallback !== undefined) return fallback
  const Icon = ACCESSORY_KIND_ICONS[variant]
  return <Icon aria-hidden {...stylex.props(styles.icon, sizeStyles[size], style)} />
}

const styles = stylex.create({
  icon: { flexShrink: 0 },
  emoji: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    lineHeight: 1,
    fontFamily: '"Apple Color Emoji", "Segoe UI Emoji", "Noto Color Emoji", sans-serif',
  },
})

/** An emoji fills less of its font size than an icon of its box, so both look alike at the same measure. */
const sizeStyles = stylex.create({
  sm: { width: iconSizes.sm, height: iconSizes.sm, fontSize: '12px' },
  md: { width: iconSizes.md, height: iconSizes.md, fontSize: '14px' },
  lg: { width: iconSizes.lg, height: iconSizes.lg, fontSize: '16px' },
  xl: { width: iconSizes.xl, height: iconSizes.xl, fontSize: '20px' },
})
