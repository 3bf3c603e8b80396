/*
 * Draws the glyphs for levels of priority as small SVG bars, with one component for each number of
 * full bars.
 */
import type { GlyphProps } from '~/ui/icon.ts'

/**
 * The bars share a foot at 14: heights of 5, 8.5 and 12 start at 9, 5.5 and 2.
 */
const BARS = [
  { x: 1.5, height: 5 },
  { x: 6.5, height: 8.5 },
  { x: 11.5, height: 12 },
]

/** Three bars of growing height, of which the first few are full; without any they lie flat. */
function Bars({ full, weight: _, ...others }: GlyphProps & { full: number }) {
  return (
    <svg viewBox="0 0 16 16" fill="currentColor" {...others}>
      {BARS.map(({ x, height }, index) => (
        <rect
          key={x}
          x={x}
          y={full ? 14 - height : 7}
          width={3}
          height={full ? height : 2}
          rx={1}
          opacity={!full || index < full ? 1 : 0.3}
        />
      ))}
    </svg>
  )
}

export const HighBars = (props: GlyphProps) => <Bars full={3} {...props} />
/**
 * The first two bars are opaque and the third is faded to 0.3.
 */
export const MediumBars = (props: GlyphProps) => <Bars full={2} {...props} />
export const LowBars = (props: GlyphProps) => <Bars full={1} {...props} />
export const NoBars = (props: GlyphProps) => <Bars full={0} {...props} />
