import { useEffect, useEffectEvent, useRef } from 'react'
import { Trans } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'

/** How many days after today the rail covers. */
export const DAY_SPAN = 7

interface RailEndSentinelProps {
  hasNextPage: boolean
  isLoading: boolean
  /** When the pages were last read. */
  loadedAt: number
  onLoadMore: () => void
}

/** Asks for more as the end of the rail comes into view. */
export function RailEndSentinel({ hasNextPage, isLoading, loadedAt, onLoadMore }: RailEndSentinelProps) {
  const end = useRef<HTMLDivElement>(null)
  const loadMore = useEffectEvent(onLoadMore)
  // Each new page asks anew whether the end is still in view. A page that failed doesn't, or it would be asked for again
  // and again.
  useEffect(() => {
    if (!hasNextPage) return undefined
    const observer = new IntersectionObserver((entries) => {
      if (entries.some(({ isIntersecting }) => isIntersecting)) loadMore()
    })
    observer.observe(end.current!)
    return () => observer.disconnect()
  }, [hasNextPage, loadedAt])

  return (
    <div ref={end} {...stylex.props(styles.end)}>
      {hasNextPage ? (
        <LoadMore hasMore size="sm" loading={isLoading} onLoadMore={onLoadMore} />
      ) : (
        <Text variant="body3" color="textTertiary" align="center">
          <Trans>No other meetings in the next {DAY_SPAN} days</Trans>
        </Text>
      )}
    </div>
  )
}

const styles = stylex.create({
  end: { display: 'flex', justifyContent: 'center', paddingBlock: spacing.xl, paddingInline: spacing.lg },
})
