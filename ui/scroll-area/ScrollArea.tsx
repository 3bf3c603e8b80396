import type { Ref, UIEventHandler } from 'react'
import { ScrollArea as BaseScrollArea } from '@base-ui/react/scroll-area'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { colors, motion, radii } from '../tokens.stylex'

export type ScrollAreaProps = Styled<BaseScrollArea.Root.Props> & {
  /** The element that scrolls. */
  viewportRef?: Ref<HTMLDivElement>
  /** Going back to its page leads to where it was. Who asks for the element mostly decides that by itself. */
  keepPlace?: boolean
  onViewportScroll?: UIEventHandler<HTMLDivElement>
  /** The content is at least as high as what is visible. */
  fillViewport?: boolean
  /** Fades the content at the edges behind which there is more. */
  fadeY?: boolean
}

export function ScrollArea({
  viewportRef,
  keepPlace = !viewportRef,
  onViewportScroll,
  fillViewport = false,
  fadeY = false,
  style,
  children,
  ...others
}: ScrollAreaProps) {
  return (
    <BaseScrollArea.Root {...others} {...stylex.props(styles.root, style)}>
      <BaseScrollArea.Viewport
        ref={viewportRef}
        onScroll={onViewportScroll}
        // The browser makes it a stop of the Tab key where nothing inside is one.
        tabIndex={undefined}
        data-scroller=""
        {...(keepPlace && { 'data-keep-place': '' })}
        {...stylex.props(styles.viewport, fillViewport && styles.filledViewport, fadeY && styles.fadeY)}
      >
        {/* By itself it is never narrower than its longest line, and no text in it could be cut. */}
        <BaseScrollArea.Content style={{ minWidth: 0 }} {...stylex.props(fillViewport && styles.fillingContent)}>
          {children}
        </BaseScrollArea.Content>
      </BaseScrollArea.Viewport>
      <BaseScrollArea.Scrollbar orientation="vertical" {...stylex.props(styles.bar, styles.vertical)}>
        <BaseScrollArea.Thumb {...stylex.props(styles.thumb, styles.verticalThumb)} />
      </BaseScrollArea.Scrollbar>
      <BaseScrollArea.Scrollbar orientation="horizontal" {...stylex.props(styles.bar, styles.horizontal)}>
        <BaseScrollArea.Thumb {...stylex.props(styles.thumb, styles.horizontalThumb)} />
      </BaseScrollArea.Scrollbar>
    </BaseScrollArea.Root>
  )
}

const FADE = '32px'
const fadeStart = `min(${FADE}, var(--scroll-area-overflow-y-start, 0px))`
const fadeEnd = `min(${FADE}, var(--scroll-area-overflow-y-end, 0px))`

const styles = stylex.create({
  // The viewport is as high as the root lets it be, whether by a height, a greatest height or a lack of space.
  root: {
    position: 'relative',
    display: 'flex',
    flexDirection: 'column',
    minWidth: 0,
    minHeight: 0,
    // Not `clip`, which would keep what is near the view from being seen as near.
    overflow: 'hidden',
  },
  viewport: {
    // Holds the hidden fields of controls: as one gets the focus the root mustn't scroll as well.
    position: 'relative',
    flexGrow: 1,
    flexShrink: 1,
    minHeight: 0,
    // A list inside of something that scrolls sideways lets it, and keeps what is up and down.
    overscrollBehaviorX: 'auto',
    overscrollBehaviorY: 'contain',
    // For headers and columns that stay: what gets the focus isn't left behind them.
    scrollPadding: 'var(--scroll-padding, 0px)',
    outline: { default: 'none', ':focus-visible': `2px solid ${colors.focusRing}` },
    outlineOffset: -2,
  },
  filledViewport: { display: 'flex', flexDirection: 'column' },
  fillingContent: { display: 'flex', flexDirection: 'column', flexGrow: 1, flexShrink: 0 },
  fadeY: {
    // What gets the focus isn't left in the faded part.
    scrollPaddingBlock: FADE,
    maskImage: `linear-gradient(to bottom, transparent, black ${fadeStart}, black calc(100% - ${fadeEnd}), transparent)`,
  },
  bar: {
    display: 'flex',
    justifyContent: 'center',
    touchAction: 'none',
    userSelect: 'none',
    opacity: { default: 0, ':is([data-hovering], [data-scrolling], :hover)': 1 },
    transitionProperty: 'opacity',
    transitionDuration: motion.durationNormal,
    transitionTimingFunction: motion.easingOut,
  },
  vertical: { width: 10, paddingInline: 2, paddingBlock: 4 },
  horizontal: { justifyContent: 'flex-start', height: 10, paddingInline: 4, paddingBlock: 2 },
  thumb: { borderRadius: radii.full, backgroundColor: colors.borderStrong },
  verticalThumb: { width: '100%' },
  horizontalThumb: { height: '100%' },
})
