/*
 * Lays out the pages shown outside a workspace: a centered column, a language menu below it and an
 * optional corner slot above. The header, the link home and the labeled separator are separate
 * pieces that a page places in the column itself, in the order it needs. They share the one set of
 * styles at the end, and the column's gap spaces them, so they carry no outer margins.
 */
import type { ReactNode } from 'react'
import { Trans } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Separator } from '~/ui/layout/Separator.tsx'
import { typographyStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import { LanguageMenu } from '../../../core/locale/LanguageMenu.tsx'
import { useLanguagePreference } from '../../../core/locale/languages.ts'
import { TitledWindow } from '../../../core/window/TitledWindow.tsx'
import { AppWordmark } from './AppWordmark.tsx'

/** A window without a workspace: one narrow column in its middle. */
export function CenteredPage({ topRight, children }: { topRight?: ReactNode; children: ReactNode }) {
  // The menu reads and changes the preference through this hook, so pages pass no language along.
  const { language, changeLanguage } = useLanguagePreference()
  return (
    <TitledWindow style={styles.page}>
      {topRight && <div {...stylex.props(styles.topRight)}>{topRight}</div>}
      <div {...stylex.props(styles.column)}>{children}</div>
      <LanguageMenu value={language} onValueChange={changeLanguage} />
    </TitledWindow>
  )
}

/**
 * The title becomes the page's h1, so a page should use this header once.
 */
export function CenteredHeader({ title, description }: { title: ReactNode; description: ReactNode }) {
  return (
    <header {...stylex.props(styles.header)}>
      <AppWordmark height={22} />
      <Text as="h1" variant="heading2" color="textPrimary" align="center">
        {title}
      </Text>
      <Text as="p" variant="body1" color="textTertiary" align="center">
        {description}
      </Text>
    </header>
  )
}

/** Loads the window anew: whoever has joined elsewhere meanwhile starts in that workspace. */
export const HomeLink = () => (
  <a href="/" {...stylex.props(typographyStyles.body2, styles.home)}>
    <Trans>Back to home</Trans>
  </a>
)

/**
 * The orientation is that of the line itself: a vertical separator stands between things placed
 * side by side.
 */
interface LabeledSeparatorProps {
  orientation?: 'horizontal' | 'vertical'
  children: ReactNode
}

/**
 * Places the label between two lines. To assistive technology the outer element is the one
 * separator; the two drawn lines are hidden, or they would be announced as well. The vertical
 * style only adds to the base style, turning the row into a column and stretching it to its
 * parent's height.
 */
export function LabeledSeparator({ orientation = 'horizontal', children }: LabeledSeparatorProps) {
  return (
    <div
      role="separator"
      aria-orientation={orientation}
      {...stylex.props(styles.separator, orientation === 'vertical' && styles.vertical)}
    >
      <Separator aria-hidden orientation={orientation} style={styles.line} />
      <Text variant="body3" color="textTertiary" style={styles.label}>
        {children}
      </Text>
      <Separator aria-hidden orientation={orientation} style={styles.line} />
    </div>
  )
}

/**
 * The column's width includes its padding, so the maximum adds the padding twice to leave 440px
 * for the content. The corner slot is positioned absolutely and takes no room, which keeps the
 * column centered with or without it. Both separator lines grow from a basis of 0 and so get equal
 * shares, which holds the label in the middle; the minimum of 1 keeps a line from vanishing when
 * space is short.
 */
const styles = stylex.create({
  page: { alignItems: 'center', paddingBottom: spacing.xl },
  topRight: { position: 'absolute', top: 48, insetInlineEnd: spacing.xl },
  column: {
    display: 'flex',
    flexDirection: 'column',
    justifyContent: 'center',
    flexGrow: 1,
    gap: spacing.xl4,
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: `calc(440px + 2 * ${spacing.xl})`,
    paddingInline: spacing.xl,
    paddingBlock: spacing.xl4,
  },
  header: { display: 'flex', flexDirection: 'column', alignItems: 'center', gap: spacing.md },
  home: {
    alignSelf: 'center',
    color: { default: colors.textTertiary, ':hover': colors.textPrimary },
    borderRadius: 2,
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: 2,
  },
  separator: { display: 'flex', alignItems: 'center', gap: spacing.lg },
  vertical: { flexDirection: 'column', alignSelf: 'stretch' },
  line: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 1 },
  label: { whiteSpace: 'nowrap' },
})
