import { useEffect, useRef } from 'react'
import { Trans } from '@lingui/react/macro'
import { Button, type ButtonSize } from '../button/Button.tsx'
import { controlsIn, isStop } from '../focus/leaveField.ts'
import { Row } from '../layout/Row.tsx'

export type LoadMoreProps = { hasMore: boolean; loading: boolean; onLoadMore: () => void; size?: ButtonSize }

/** Asks for the next page of a list, while there is one. */
export function LoadMore({ hasMore, loading, onLoadMore, size }: LoadMoreProps) {
  const { button, rememberLast } = useFocusOnNext(loading)
  if (!hasMore) return null
  const handleClick = () => {
    rememberLast()
    onLoadMore()
  }
  return (
    <Row justify="center" paddingBlock="xl">
      <Button ref={button} variant="ghost" size={size} loading={loading} onClick={handleClick}>
        <Trans>Load more</Trans>
      </Button>
    </Row>
  )
}

const findStops = () => controlsIn(document).filter(isStop)

/** The button moves far down, or goes: who has pressed it goes on with the first of the new items. */
function useFocusOnNext(loading: boolean) {
  const button = useRef<HTMLButtonElement>(null)
  const last = useRef<HTMLElement>(undefined)
  useEffect(() => {
    if (loading || !last.current) return
    const hasFocus = [document.body, button.current].includes(document.activeElement as HTMLButtonElement)
    const stops = findStops()
    const next = last.current.isConnected && stops[stops.indexOf(last.current) + 1]
    last.current = undefined
    if (hasFocus && next) next.focus()
  }, [loading])
  const rememberLast = () => {
    const stops = findStops()
    last.current = stops[stops.indexOf(button.current!) - 1]
  }
  return { button, rememberLast }
}
