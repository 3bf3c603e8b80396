import { useEffect, useRef, type RefObject } from 'react'
import * as stylex from '@stylexjs/stylex'

/** The styles of where one writes at the window's end: its buttons aren't covered by what floats there. */
const grounds = stylex.create({
  page: { anchorName: '--writing-ground' },
  panel: { anchorName: '--panel-writing-ground' },
})
export const writingGround = grounds.page
export const panelWritingGround = grounds.panel

/** What ends higher above the window's end is out of reach of most that floats. */
const REACH = 160

interface WritingGroundProps {
  of: RefObject<HTMLElement | null>
  /** Counts while nobody writes there, too. */
  always?: boolean
}

/** The same for what scrolls with its page: styles take it to be where it stood before that. */
export function WritingGround({ of: box, always = false }: WritingGroundProps) {
  const ground = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const writing = box.current!
    const { style } = ground.current!
    let isWriting = always || writing.contains(document.activeElement)
    function follow() {
      const { top, bottom } = writing.getBoundingClientRect()
      const { innerHeight } = window
      const isReached = isWriting && top < innerHeight && bottom > innerHeight - REACH
      style.display = isReached ? 'block' : 'none'
      // Above a text as high as the window nothing would be in view.
      style.height = `${Math.min(innerHeight - top, innerHeight / 2)}px`
    }
    function noteFocus({ target }: FocusEvent) {
      // What floats mustn't move away from under a press, which takes the focus out of the text.
      if (!always && (target as Element).closest('main')) isWriting = writing.contains(target as Element)
      follow()
    }
    const sizes = new ResizeObserver(follow)
    sizes.observe(writing)
    const listening = new AbortController()
    const { signal } = listening
    document.addEventListener('focusin', noteFocus, { signal })
    document.addEventListener('scroll', follow, { signal, capture: true, passive: true })
    window.addEventListener('resize', follow, { signal })
    return () => {
      sizes.disconnect()
      listening.abort()
    }
  }, [always, box])
  return <div ref={ground} aria-hidden {...stylex.props(styles.ground, writingGround)} />
}

const styles = stylex.create({
  ground: { display: 'none', position: 'fixed', bottom: 0, width: 1, pointerEvents: 'none' },
})
