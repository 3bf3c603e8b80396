/*
 * Sets quoted content behind a line at its starting edge, with the name of its source above it.
 * The name is a link when the source passes `isWebAddress`, plain text when it doesn't, and left
 * out when there is nothing to show.
 */
import type { ReactNode } from 'react'
import { LinkSimpleIcon } from '@phosphor-icons/react/LinkSimple'
import * as stylex from '@stylexjs/stylex'
import type { SourcePart } from '~/api/index.ts'
import { iconSizeStyles, typographyStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { truncateStyles } from '~/ui/text/truncate.ts'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { isWebAddress } from '../../core/webAddress.ts'
import { sourceHostname } from '../citations.ts'

/** Content that is quoted from one source, with its name. */
export function ChatSourcePartFrame({ part: { source, title }, children }: { part: SourcePart; children: ReactNode }) {
  // An empty title falls back to the host name just as a missing one does, which `??` would not
  // do. The name can still end up empty, so the branch without a link tests it before drawing a
  // text.
  const name = title || sourceHostname(source ?? '')
  return (
    <div {...stylex.props(styles.frame)}>
      {isWebAddress(source) ? (
        <a href={source} target="_blank" rel="noreferrer" {...stylex.props(typographyStyles.label3, styles.link)}>
          <LinkSimpleIcon aria-hidden {...stylex.props(iconSizeStyles.sm, styles.icon)} />
          <span {...stylex.props(truncateStyles.line)}>{name}</span>
        </a>
      ) : (
        name && (
          <Text variant="label3" color="textTertiary" truncate>
            {name}
          </Text>
        )
      )}
      {children}
    </div>
  )
}

/**
 * `maxWidth` holds a long name inside the frame so that it is cut off, and `alignSelf` keeps the
 * clickable area as wide as the name instead of the whole column.
 */
const styles = stylex.create({
  frame: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.sm,
    minWidth: 0,
    paddingInlineStart: spacing.lg,
    borderInlineStartWidth: 2,
    borderInlineStartStyle: 'solid',
    borderInlineStartColor: colors.border,
  },
  link: {
    display: 'inline-flex',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: spacing.xs,
    maxWidth: '100%',
    borderRadius: radii.sm,
    color: { default: colors.textSecondary, ':hover': colors.textPrimary },
    textDecorationLine: 'none',
    outline: 'none',
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
  icon: { flexShrink: 0 },
})
