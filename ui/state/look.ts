/*
 * Layout styles shared by the state parts and by the wrappers that place them on a page.
 */
import * as stylex from '@stylexjs/stylex'
import { colors, radii, spacing } from '../tokens.stylex'

/**
 * `root` and `fill` go on the same element, while `page` goes on a wrapper around it. `page` grows
 * with a flex parent and is at least half the window high, so a short message still stands near
 * the middle. In `header`, long unbroken words such as file names wrap within 320px.
 */
export const stateStyles = stylex.create({
  root: {
    display: 'flex',
    flexDirection: 'column',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.lg,
    paddingBlock: spacing.xl4,
    paddingInline: spacing.xl,
    textAlign: 'center',
    color: colors.textSecondary,
  },
  fill: { width: '100%', height: '100%' },
  media: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    width: 48,
    height: 48,
    borderRadius: radii.full,
    backgroundColor: colors.bgMuted,
    color: colors.textTertiary,
  },
  header: {
    display: 'flex',
    flexDirection: 'column',
    alignItems: 'center',
    gap: spacing.xs,
    maxWidth: 320,
    overflowWrap: 'anywhere',
  },
  content: { display: 'flex', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center', gap: spacing.md },
  /** What fills a page around a state view. */
  page: { display: 'flex', flexDirection: 'column', flexGrow: 1, justifyContent: 'center', minHeight: '50vh' },
})
