/*
 * Frames a live panel: a header with the panel's name and the caller's actions, and the content
 * below, whose code is loaded separately. The label comes from LIVE_PANELS and not from the
 * content, so the header is complete and its actions can be used while the content still loads.
 * Only the content is inside Suspense. The import of LivePanelContentProps is a type import, which
 * leaves nothing at run time; a plain import of that module would pull its code in here.
 */
import { Suspense, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Style } from '~/ui/scales.ts'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, motion, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { lazySoon } from '../../core/page/lazySoon.ts'
import type { LivePanelContentProps } from './LivePanelContent.tsx'
import { LIVE_PANELS } from './livePanels.ts'

/** Chat, notes and templates are many times what the bar needs while no panel is open. */
const LivePanelContent = lazySoon(() => import('./LivePanelContent.tsx').then((module) => module.LivePanelContent))

interface LivePanelCardProps extends LivePanelContentProps {
  /** At the end of the header. */
  actions: ReactNode
  style?: Style
}

/**
 * The card sets no width, height or position. They come from the caller's style, which is applied
 * after the card's own and wins where both set a property. What remains of the props goes to the
 * content untouched.
 */
export function LivePanelCard({ actions, style, ...content }: LivePanelCardProps) {
  const { t } = useLingui()
  const label = t(LIVE_PANELS[content.type].label)
  return (
    <section aria-label={label} {...stylex.props(styles.card, style)}>
      <header {...stylex.props(styles.header)}>
        <Text variant="label2" truncate style={styles.label}>
          {label}
        </Text>
        {actions}
      </header>
      <Suspense fallback={<PageLoadingState />}>
        <LivePanelContent {...content} />
      </Suspense>
    </section>
  )
}

/**
 * Has no end state, so the animation runs to whatever opacity and transform the card has itself.
 * With reduced motion it is off and the card is there at once.
 */
const appear = stylex.keyframes({ from: { opacity: 0, transform: 'translateY(-8px)' } })

const styles = stylex.create({
  card: {
    display: 'flex',
    flexDirection: 'column',
    overflow: 'hidden',
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.xl,
    backgroundColor: colors.bgBase,
    color: colors.textPrimary,
    boxShadow: shadows.shadowLg,
    animationName: { default: appear, '@media (prefers-reduced-motion: reduce)': 'none' },
    animationDuration: motion.durationNormal,
    animationTimingFunction: motion.easingOut,
  },
  header: {
    display: 'flex',
    alignItems: 'center',
    flexShrink: 0,
    gap: spacing.xs,
    paddingBlock: spacing.sm,
    paddingInline: spacing.lg,
    borderBottomWidth: 1,
    borderBottomStyle: 'solid',
    borderBottomColor: colors.borderSubtle,
  },
  label: { flexGrow: 1 },
})
