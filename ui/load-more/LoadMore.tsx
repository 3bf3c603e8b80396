import { useLayoutEffect, useRef } from 'react'
import { Trans } from '@lingui/react/macro'
import { Button, type ButtonSize } from '../button/Button.tsx'
import { controlsIn, isStop } from '../focus/controls.ts'
import { Row } from '../layout/Row.tsx'

export type LoadMoreProps = { hasMore: boolean; loading: boolean; onLoadMore: () => void; size?: ButtonSize }

/** Asks for the next page of a list, while there is one. */
export function LoadMore({ hasMore, loading, onLoadMore, size }: LoadMoreProps) {
  const button = useFocusOnNext(loading)
  if (!hasMore) return null
  return (
    <Row justify="center" paddingBlock="xl">
      <Button ref={button} variant="ghost" size={size} loading={loading} onClick={onLoadMore} data-more-items="">
        <Trans>Load more</Trans>
      </Button>
    </Row>
  )
}

function findStopBeside(place: HTMLElement, step: 1 | -1): HTMLElement | undefined {
  const stops = controlsIn(document).filter(isStop)
  return stops[stops.indexOf(place) + step]
}

/** The button moves far down, or goes: who waits at it goes on with the first of the new items. */
function useFocusOnNext(loading: boolean) {
  const button = useRef<HTMLButtonElement>(null)
  const last = useRef<HTMLElement>(undefined)
  useLayoutEffect(() => {
    const { activeElement, body } = document
    const isWaitedAt = activeElement === button.current
    if (loading) last.current = isWaitedAt ? findStopBeside(button.current!, -1) : undefined
    // Nobody hears that a removed button loses the focus.
    else if (last.current?.isConnected && (isWaitedAt || activeElement === body)) {
      findStopBeside(last.current, 1)?.focus()
    }
  }, [loading])
  return button
}
