import type { ComponentType, CSSProperties } from 'react'

export type IconWeight = 'thin' | 'light' | 'regular' | 'bold' | 'fill' | 'duotone'

/** What the kit passes to a glyph; the icon set's glyphs take it, and so can any drawing of our own. */
export type GlyphProps = {
  className?: string
  style?: CSSProperties
  weight?: IconWeight
  'aria-hidden'?: boolean
}

/** A glyph as components take it in `Icon` and `IconEnd`: the component itself, not an element. */
export type IconGlyph = ComponentType<GlyphProps>
