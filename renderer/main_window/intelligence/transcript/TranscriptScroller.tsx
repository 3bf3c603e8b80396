/*
 * Puts the transcript into a scroll area and tells `TranscriptFollow` of its scrolling: scroll
 * events go to `onScroll`, wheel and touch moves to `onScrollIntent`. The children pass the
 * memoised `Frame` by way of a context, so new ones draw `Content` again but not the frame, as
 * long as `viewportRef` and `follow` stay the same.
 */
import { createContext, memo, use, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import type { TranscriptFollow } from './TranscriptFollow.ts'

interface FrameProps {
  viewportRef: (viewport: HTMLElement | null) => void
  follow: TranscriptFollow
}

const ContentContext = createContext<ReactNode>(null)
const Content = () => use(ContentContext)

/** What scrolls the transcript. It isn't drawn again for a letter that is typed into its content. */
export const TranscriptScroller = ({ children, ...frame }: FrameProps & { children: ReactNode }) => (
  <ContentContext value={children}>
    <Frame {...frame} />
  </ContentContext>
)

const Frame = memo(function Frame({ viewportRef, follow }: FrameProps) {
  return (
    <ScrollArea
      viewportRef={viewportRef}
      onViewportScroll={follow.onScroll}
      onWheel={follow.onScrollIntent}
      onTouchMove={follow.onScrollIntent}
      style={styles.scroller}
    >
      <Content />
    </ScrollArea>
  )
})

const styles = stylex.create({ scroller: { flexGrow: 1, flexBasis: 0 } })
