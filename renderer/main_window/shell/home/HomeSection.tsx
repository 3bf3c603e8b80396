/*
 * Lays out the pieces that sections of the home page share: a titled frame, a message in place of
 * a list, a failure with a button to act on it, a link for more, and placeholder rows. A failure
 * is a message whose text is made from the error, so the two look alike. The frame puts its
 * children inside a row boundary, while the title and the action stand outside it.
 */
import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { useErrorText } from '~/ui/errorText.ts'
import { Button } from '~/ui/button/Button.tsx'
import { RowBoundary } from '~/ui/long-list/RowBoundary.tsx'
import { Skeleton, SkeletonList } from '~/ui/skeleton/Skeleton.tsx'
import { RetryButton } from '~/ui/state/ErrorState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { AppLink } from '../../core/navigation/AppLink.tsx'

interface HomeSectionProps {
  title: ReactNode
  action?: ReactNode
  children: ReactNode
}

/**
 * The h3 and the section element around it are what home.test.tsx finds a section by.
 */
export const HomeSection = ({ title, action, children }: HomeSectionProps) => (
  <section {...stylex.props(styles.section)}>
    <div {...stylex.props(styles.header)}>
      <Text as="h3" variant="label2" color="textPrimary">
        {title}
      </Text>
      {action}
    </div>
    <RowBoundary>{children}</RowBoundary>
  </section>
)

/** In place of a list: why there is none, and what to do about it. */
export const HomeSectionMessage = ({ action, children }: { action?: ReactNode; children: ReactNode }) => (
  <div {...stylex.props(styles.message)}>
    <Text variant="body2" color="textTertiary" style={styles.text}>
      {children}
    </Text>
    {action}
  </div>
)

interface HomeSectionFailureProps {
  error: unknown
  /** What must come before another try. */
  action?: ReactNode
}

/**
 * The retry button stands in only for an undefined action. Passing null leaves the message without
 * any button.
 */
export const HomeSectionFailure = ({ error, action = <RetryButton variant="ghost" /> }: HomeSectionFailureProps) => (
  <HomeSectionMessage action={action}>{useErrorText()(error)}</HomeSectionMessage>
)

export const ViewAllLink = ({ href, children }: { href: string; children: ReactNode }) => (
  <Button variant="ghost" size="sm" nativeButton={false} render={<AppLink href={href} />}>
    {children}
  </Button>
)

interface PlaceholderRowsProps {
  /** In per cent of the row. */
  width: number
  /** A bar in front, for a time. */
  withTime?: boolean
}

/**
 * Each bar is 6 per cent of the row narrower than the one above: a width of 45 gives 45%, 39% and
 * 33%. A width of 12 or less would leave nothing of the last bar.
 */
export const PlaceholderRows = ({ width, withTime = false }: PlaceholderRowsProps) => (
  <SkeletonList style={styles.placeholders}>
    {[0, 1, 2].map((row) => (
      <div key={row} {...stylex.props(styles.placeholder)}>
        {withTime && <Skeleton style={styles.time} />}
        <Skeleton style={styles.bar(`${width - row * 6}%`)} />
      </div>
    ))}
  </SkeletonList>
)

const styles = stylex.create({
  section: { display: 'flex', flexDirection: 'column', gap: spacing.sm, minWidth: 0 },
  header: { display: 'flex', alignItems: 'center', justifyContent: 'space-between', minHeight: 28 },
  message: { display: 'flex', alignItems: 'center', gap: spacing.md, minHeight: 36 },
  text: { flexGrow: 1 },
  placeholders: { display: 'flex', flexDirection: 'column', gap: spacing.sm },
  placeholder: { display: 'flex', alignItems: 'center', gap: spacing.lg, minHeight: 36 },
  time: { flexShrink: 0, width: 56, height: 12 },
  // A function, as the width differs from bar to bar and is known only at render.
  bar: (width: string) => ({ width, height: 12 }),
})
