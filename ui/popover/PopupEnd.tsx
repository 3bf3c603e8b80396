import { useEffect, useEffectEvent, useRef } from 'react'

export type PopupEndProps = {
  /** Called when the end of the list comes near, to load what follows. */
  onEndReached?: () => void
  /** How near, in px. */
  endReachedThreshold?: number
  /** While more is loading nothing is asked for. */
  loading?: boolean
}

/**
 * Stands behind the list of a popup that scrolls. Besides every scroll it checks each new height of the list, once: a
 * first page that fits into the popup never scrolls, and the next one would never be asked for.
 */
export function PopupEnd({ onEndReached, endReachedThreshold = 48, loading = false }: PopupEndProps) {
  const marker = useRef<HTMLDivElement>(null)
  const checkedHeight = useRef(0)

  const check = useEffectEvent((event: 'scroll' | 'content') => {
    const popup = marker.current?.parentElement
    // A popup that is mounted but closed has no height.
    if (!popup || popup.clientHeight === 0 || loading) return
    const { scrollHeight, scrollTop, clientHeight } = popup
    if (event === 'content' && scrollHeight === checkedHeight.current) return
    checkedHeight.current = scrollHeight
    if (scrollHeight - scrollTop - clientHeight <= endReachedThreshold) onEndReached?.()
  })

  useEffect(() => {
    const popup = marker.current!.parentElement!
    const onScroll = () => check('scroll')
    const content = new ResizeObserver(() => check('content'))
    for (const part of popup.children) content.observe(part)
    popup.addEventListener('scroll', onScroll)
    return () => {
      content.disconnect()
      popup.removeEventListener('scroll', onScroll)
    }
  }, [])

  useEffect(() => {
    if (!loading) check('content')
  }, [loading])

  return <div ref={marker} />
}
