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
 * Stands behind the list of a popup that scrolls. Besides every scroll it reports the end once for each height of the
 * list: a first page that fits into the popup never scrolls, and the next one would never be asked for.
 */
export function PopupEnd({ onEndReached, endReachedThreshold = 48, loading = false }: PopupEndProps) {
  const marker = useRef<HTMLDivElement>(null)
  const reportedHeight = useRef(0)

  const check = useEffectEvent((event: 'scroll' | 'resize') => {
    const popup = marker.current?.parentElement
    if (!popup || loading) return
    // A closed popup may stay mounted, without a height. The next opening asks anew.
    if (popup.clientHeight === 0) {
      reportedHeight.current = 0
      return
    }
    const { scrollHeight, scrollTop, clientHeight } = popup
    if (scrollHeight - scrollTop - clientHeight > endReachedThreshold) return
    if (event === 'resize' && scrollHeight === reportedHeight.current) return
    reportedHeight.current = scrollHeight
    onEndReached?.()
  })

  useEffect(() => {
    const popup = marker.current!.parentElement!
    const onScroll = () => check('scroll')
    const sizes = new ResizeObserver(() => check('resize'))
    for (const element of [popup, ...popup.children]) sizes.observe(element)
    popup.addEventListener('scroll', onScroll)
    return () => {
      sizes.disconnect()
      popup.removeEventListener('scroll', onScroll)
    }
  }, [])

  useEffect(() => {
    if (!loading) check('resize')
  }, [loading])

  return <div ref={marker} />
}
