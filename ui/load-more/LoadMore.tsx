import { useLayoutEffect, useRef } from 'react'
import { Trans } from '@lingui/react/macro'
import { Button, type ButtonSize } from '../button/Button.tsx'
import { controlsIn, isStop } from '../focus/controls.ts'
import { ITEM, stopOf } from '../focus/moveAmongItems.ts'
import { Row } from '../layout/Row.tsx'

export type LoadMoreProps = { hasMore: boolean; loading: boolean; onLoadMore: () => void; size?: ButtonSize }

/** Asks for the next page of a list, while there is one. */
export function LoadMore({ hasMore, loading, onLoadMore, size }: LoadMoreProps) {
  const waiting = useFocusOnNext(loading)
  if (!hasMore) return null
  return (
    <Row justify="center" paddingBlock="xl">
      <Button {...waiting} variant="ghost" size={size} loading={loading} onClick={onLoadMore} data-more-items="">
        <Trans>Load more</Trans>
      </Button>
    </Row>
  )
}

/** An item of a list, or a stop where there is none. */
const findAll = (isItem: boolean) =>
  isItem ? [...document.querySelectorAll<HTMLElement>(ITEM)] : controlsIn(document).filter(isStop)

/** The button moves far down, or goes: who waits at it goes on with the first of the new items. */
function useFocusOnNext(loading: boolean) {
  const button = useRef<HTMLButtonElement>(null)
  const last = useRef<HTMLElement>(undefined)
  const isWaitedAt = useRef(false)
  useLayoutEffect(() => {
    const isBefore = (each: Element) =>
      !button.current || each.compareDocumentPosition(button.current) === Node.DOCUMENT_POSITION_FOLLOWING
    if (loading) {
      const stop = findAll(false).findLast(isBefore)
      last.current = stop?.closest<HTMLElement>(ITEM) ?? stop
      return
    }
    // Nobody hears that a removed button loses the focus.
    const hasFocus = [document.body, button.current].includes(document.activeElement as HTMLButtonElement)
    if (!isWaitedAt.current || !hasFocus || !last.current?.isConnected) return
    const all = findAll(last.current.matches(ITEM))
    const next = stopOf(all[all.indexOf(last.current) + 1])
    // When the next page couldn't be read, nothing stands before the button.
    if (next && isBefore(next)) next.focus()
  }, [loading])
  const follow = { onFocus: () => (isWaitedAt.current = true), onBlur: () => (isWaitedAt.current = false) }
  return { ref: button, ...follow }
}
