import { useLayoutEffect, useRef } from 'react'
import { Trans } from '@lingui/react/macro'
import { Button, type ButtonSize } from '../button/Button.tsx'
import { controlsIn, isStop } from '../focus/leaveField.ts'
import { ITEM, moreItems, stopOf } from '../focus/moveAmongItems.ts'
import { Row } from '../layout/Row.tsx'

export type LoadMoreProps = { hasMore: boolean; loading: boolean; onLoadMore: () => void; size?: ButtonSize }

/** Asks for the next page of a list, while there is one. */
export function LoadMore({ hasMore, loading, onLoadMore, size }: LoadMoreProps) {
  const { button, rememberLast } = useFocusOnNext(loading)
  if (!hasMore) return null
  return (
    <Row justify="center" paddingBlock="xl">
      <Button
        ref={button}
        variant="ghost"
        size={size}
        loading={loading}
        onFocus={rememberLast}
        onClick={onLoadMore}
        {...moreItems}
      >
        <Trans>Load more</Trans>
      </Button>
    </Row>
  )
}

const findStops = () => controlsIn(document).filter(isStop)

/** What stands behind a stop that has been the last one: the next item, if it is in one. */
function findNext(last: HTMLElement): HTMLElement | undefined {
  const item = last.closest<HTMLElement>(ITEM)
  const items = [...document.querySelectorAll<HTMLElement>(ITEM)]
  const next = item && stopOf(items[items.indexOf(item) + 1])
  if (next) return next
  const stops = findStops()
  return last.isConnected ? stops[stops.indexOf(last) + 1] : undefined
}

/** The button moves far down, or goes: who waits at it goes on with the first of the new items. */
function useFocusOnNext(loading: boolean) {
  const button = useRef<HTMLButtonElement>(null)
  const last = useRef<HTMLElement>(undefined)
  useLayoutEffect(() => {
    if (loading || !last.current) return
    const hasFocus = [document.body, button.current].includes(document.activeElement as HTMLButtonElement)
    const next = hasFocus ? findNext(last.current) : undefined
    // When nothing has come the next try may bring something.
    if (next && button.current && next.compareDocumentPosition(button.current) !== Node.DOCUMENT_POSITION_FOLLOWING)
      return
    last.current = undefined
    next?.focus()
  }, [loading])
  const rememberLast = () => {
    const stops = findStops()
    last.current = stops[stops.indexOf(button.current!) - 1]
  }
  return { button, rememberLast }
}
