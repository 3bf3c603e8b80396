import { useEffect, useEffectEvent } from 'react'
import { keyOfLine, lineAround } from './lineElements.ts'
import type { TranscriptLine } from './transcriptLines.ts'

interface LineSeekingOptions {
  list: HTMLElement | null
  findLine: (key: string) => TranscriptLine | undefined
  onSeek?: (seconds: number) => void
}

/** Plays from the line that is clicked. By keyboard the times above the paragraphs do. */
export function useLineSeeking({ list, findLine, onSeek }: LineSeekingOptions): void {
  const onClick = useEffectEvent(({ target }: MouseEvent) => {
    const element = lineAround(target)
    // Whoever selects text to copy it doesn't want to hear it.
    if (!element || getSelection()?.isCollapsed === false) return
    const line = findLine(keyOfLine(element))
    if (line) onSeek?.(line.caption.start)
  })
  useEffect(() => {
    const hear = (event: MouseEvent) => onClick(event)
    list?.addEventListener('click', hear)
    return () => list?.removeEventListener('click', hear)
  }, [list])
}
