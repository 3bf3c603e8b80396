/*
 * Shows a picture in a frame of fixed shape, or the fallback where there is no source or loading
 * it failed. The frame follows the fallback's proportions, never the picture's, so the layout
 * doesn't move when a picture arrives; `cover` crops what doesn't fit.
 */
import { useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import { colors, radii } from '~/ui/tokens.stylex'

export interface ThumbnailPicture {
  src: string
  width: number
  height: number
}

export interface ThumbnailProps {
  src: string | null | undefined
  /** Shown without a picture. All thumbnails of a kind have its shape. */
  fallback: ThumbnailPicture
  size?: keyof typeof landscapeStyles
}

export function Thumbnail({ src, fallback, size = 'md' }: ThumbnailProps) {
  // Keeps the address that failed, not just a flag, so a different `src` is tried without any
  // reset.
  const [failed, setFailed] = useState<string>()
  const isPortrait = fallback.height > fallback.width
  const shown = src && src !== failed ? src : undefined
  return (
    <div
      {...stylex.props(
        styles.frame,
        isPortrait ? portraitStyles[size] : landscapeStyles[size],
        styles.shape(fallback.width / fallback.height),
      )}
    >
      <img
        key={shown}
        src={shown ?? fallback.src}
        // The title beside it names the item.
        alt=""
        loading="lazy"
        decoding="async"
        draggable={false}
        onError={() => setFailed(shown)}
        {...stylex.props(styles.picture, shown !== undefined && isPortrait && styles.top)}
      />
    </div>
  )
}

const styles = stylex.create({
  frame: { flexShrink: 0, overflow: 'hidden', borderRadius: radii.sm, backgroundColor: colors.bgMuted },
  shape: (ratio: number) => ({ aspectRatio: ratio }),
  picture: { display: 'block', width: '100%', height: '100%', objectFit: 'cover', objectPosition: 'center' },
  top: { objectPosition: 'top' },
})

/**
 * Only heights are set, and `shape` yields the width: a fallback of 300 by 200 at `md` is 56 high
 * and 84 wide. A square one counts as landscape.
 */
const landscapeStyles = stylex.create({ sm: { height: 40 }, md: { height: 56 }, lg: { height: 120 } })
const portraitStyles = stylex.create({ sm: { height: 64 }, md: { height: 104 }, lg: { height: 200 } })
