import * as stylex from '@stylexjs/stylex'
import { colors } from '../tokens.stylex'

export const avatarColorStyles = stylex.create({
  red: { backgroundColor: colors.rainbowRedSubtle, color: colors.rainbowRed },
  orange: { backgroundColor: colors.rainbowOrangeSubtle, color: colors.rainbowOrange },
  amber: { backgroundColor: colors.rainbowAmberSubtle, color: colors.rainbowAmber },
  yellow: { backgroundColor: colors.rainbowYellowSubtle, color: colors.rainbowYellow },
  green: { backgroundColor: colors.rainbowGreenSubtle, color: colors.rainbowGreen },
  teal: { backgroundColor: colors.rainbowTealSubtle, color: colors.rainbowTeal },
  blue: { backgroundColor: colors.rainbowBlueSubtle, color: colors.rainbowBlue },
  indigo: { backgroundColor: colors.rainbowIndigoSubtle, color: colors.rainbowIndigo },
  purple: { backgroundColor: colors.rainbowPurpleSubtle, color: colors.rainbowPurple },
  pink: { backgroundColor: colors.rainbowPinkSubtle, color: colors.rainbowPink },
  gray: { backgroundColor: colors.rainbowGraySubtle, color: colors.rainbowGray },
})

export type AvatarColor = keyof typeof avatarColorStyles

/** Its order is fixed: the colour of a name is the same on every screen and every machine. */
const PALETTE = [
  'red',
  'orange',
  'amber',
  'yellow',
  'green',
  'teal',
  'blue',
  'indigo',
  'purple',
  'pink',
] as const satisfies AvatarColor[]

export function colorOfName(name: string | undefined): AvatarColor {
  if (!name) return 'gray'
  let hash = 0
  // By code unit, not by character, as every other client of the service counts.
  for (let index = 0; index < name.length; index++) hash = (Math.imul(hash, 31) + name.charCodeAt(index)) | 0
  return PALETTE[Math.abs(hash) % PALETTE.length]!
}

const characters = new Intl.Segmenter(undefined, { granularity: 'grapheme' })
/** Finding one is slow, and a transcript has a thousand pictures of five people. */
const initials = new Map<string, string>()

export function initialOf(name = ''): string {
  const known = initials.get(name)
  if (known) return known
  const [first] = characters.segment(name.trim())
  const initial = first ? first.segment.toUpperCase() : '?'
  initials.set(name, initial)
  return initial
}
