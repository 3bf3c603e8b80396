/*
 * Draws a file's or folder's icon as a coloured shape. The kind, found from name and MIME type,
 * selects both the drawing and its tone. The drawing serves as a CSS mask over a plain background,
 * so the colour comes from the theme and not from the image.
 */
import * as stylex from '@stylexjs/stylex'
import { colors } from '~/ui/tokens.stylex'
import { FILE_KIND_ICONS } from './fileKindIcons.ts'
import { fileKindOf, type FileKind } from './fileKinds.ts'

export type FileTypeIconProps = {
  /** In pixels. */
  size?: number
  /**
   * Replaces the kind's own tone with the tertiary text colour; the drawing stays.
   */
  muted?: boolean
} & ({ folder: true } | { folder?: false; name: string; mimeType?: string | null })

/** A glyph that tells a file's kind at a glance. */
export function FileTypeIcon(props: FileTypeIconProps) {
  const { size = 16, muted = false } = props
  // Checking `folder` first also narrows the type: a name exists only on the other branch.
  const kind = props.folder ? 'folder' : fileKindOf(props.name, props.mimeType)
  const tone = muted ? 'textTertiary' : FILE_KIND_TONES[kind]
  const drawing = `url("data:image/svg+xml;base64,${FILE_KIND_ICONS[kind]}")`
  return <span aria-hidden {...stylex.props(styles.glyph(size, drawing), toneStyles[tone])} />
}

const toneStyles = stylex.create({
  textTertiary: { backgroundColor: colors.textTertiary },
  info: { backgroundColor: colors.info },
  success: { backgroundColor: colors.success },
  warning: { backgroundColor: colors.warning },
  danger: { backgroundColor: colors.danger },
  brand: { backgroundColor: colors.brand },
  ai: { backgroundColor: colors.ai },
})

/**
 * The `Record` makes the type checker demand a tone for every kind. For example, `pdf` gives
 * `danger`, which paints with `colors.danger`.
 */
const FILE_KIND_TONES: Record<FileKind, keyof typeof toneStyles> = {
  folder: 'textTertiary',
  file: 'textTertiary',
  document: 'info',
  spreadsheet: 'success',
  presentation: 'warning',
  pdf: 'danger',
  image: 'brand',
  audio: 'ai',
  video: 'info',
  archive: 'textTertiary',
  markdown: 'info',
}

const styles = stylex.create({
  // A function, because size and drawing are known only at render time, unlike the fixed tones
  // above.
  glyph: (size: number, drawing: string) => ({
    display: 'inline-block',
    flexShrink: 0,
    width: size,
    height: size,
    maskImage: drawing,
    maskPosition: 'center',
    maskRepeat: 'no-repeat',
    maskSize: 'contain',
  }),
})
