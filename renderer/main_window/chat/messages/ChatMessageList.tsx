/*
 * Lays out a conversation in a scroll area and ties it to one MessageScroller, which decides when
 * the list moves. The list mounts the scroller on its viewport and content, and the items reach it
 * through context to register or release themselves as its anchor. The scroller reports back
 * whether the end is near, which shows or hides the button that leads there.
 */
import { createContext, use, useLayoutEffect, useRef, useState, type FocusEvent, type ReactNode } from 'react'
import { ArrowDownIcon } from '@phosphor-icons/react/ArrowDown'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { ITEM, moveAmongItems, stopOf } from '~/ui/focus/moveAmongItems.ts'
import { Column } from '~/ui/layout/Column.tsx'
import type { Style } from '~/ui/scales.ts'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { colors, shadows, spacing } from '~/ui/tokens.stylex'
import { MessageScroller } from './MessageScroller.ts'

const ChatMessageListContext = createContext<Pick<MessageScroller, 'registerAnchor' | 'releaseAnchor'> | null>(null)

export interface ChatMessageListProps {
  scrollButtonLabel: string
  style?: Style
  children: ReactNode
}

/** Who comes by Tab from above begins where the conversation ends, too. */
function beginAtEnd({ target, relatedTarget, currentTarget: list }: FocusEvent): void {
  // The comparison is exact on purpose: for an element inside the list or around it, further bits
  // are set and it fails. The focus call below therefore doesn't set this off again, as its event
  // comes from inside the list. The test for :focus-visible leaves clicks alone.
  const isFromAbove = relatedTarget && relatedTarget.compareDocumentPosition(list) === Node.DOCUMENT_POSITION_FOLLOWING
  if (!isFromAbove || !target.matches(':focus-visible')) return
  const stops = [...list.querySelectorAll<HTMLElement>(ITEM)].map(stopOf)
  stops.findLast(Boolean)?.focus()
}

/** A conversation, opened at its end: one stop of the Tab key, with arrow keys inside. */
export function ChatMessageList({ scrollButtonLabel, style, children }: ChatMessageListProps) {
  const [atBottom, setAtBottom] = useState(true)
  // Created once and kept, so the context value never changes and the effects of the items don't
  // run again because of it.
  const [scroller] = useState(() => new MessageScroller(setAtBottom))
  const viewport = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)
  // Layout effects of children run before this one. An anchor present at the first drawing thus
  // registers while the scroller has no viewport yet: it is only noted, and mounting then opens
  // the list at its end.
  useLayoutEffect(() => scroller.mount(viewport.current!, content.current!), [scroller])
  return (
    <div {...stylex.props(styles.frame, style)}>
      <ScrollArea viewportRef={viewport} onViewportScroll={scroller.onScroll} fadeY style={styles.area}>
        <Column
          ref={content}
          role="list"
          gap="xl"
          onFocus={beginAtEnd}
          onKeyDown={moveAmongItems}
          style={styles.content}
        >
          <ChatMessageListContext value={scroller}>{children}</ChatMessageListContext>
        </Column>
      </ScrollArea>
      {!atBottom && (
        <IconButton
          variant="outline"
          size="md"
          rounded
          Icon={ArrowDownIcon}
          label={scrollButtonLabel}
          onClick={scroller.scrollToEnd}
          style={styles.scrollButton}
        />
      )}
    </div>
  )
}

export interface ChatMessageListItemProps {
  /** The list keeps this message in view. */
  anchor?: boolean
  /** What it follows: the keyboard goes on at the version that takes its place. */
  parentId?: Id | null
  style?: Style
  children: ReactNode
}

export function ChatMessageListItem({ anchor = false, parentId, style, children }: ChatMessageListItemProps) {
  const list = use(ChatMessageListContext)
  const element = useRef<HTMLDivElement>(null)
  const wasShown = useRef(false)
  useLayoutEffect(() => {
    // An item that mounts as the anchor passes false and is brought to the top. One that becomes
    // the anchor later passes true, and moves only if the reader is less than 80 pixels from the
    // end.
    if (anchor) list?.registerAnchor(element.current!, wasShown.current)
    wasShown.current = true
  }, [anchor, list])
  // Kept apart from the effect above so that an item that merely stops being the anchor keeps its
  // room; only leaving the list releases it. The element is held in a constant because the ref may
  // be empty by the time of the cleanup.
  useLayoutEffect(() => {
    const item = element.current!
    return () => {
      wasShown.current = false
      list?.releaseAnchor(item)
    }
  }, [list])
  return (
    <div ref={element} role="listitem" data-entry={parentId ?? 'first'} {...stylex.props(styles.item, style)}>
      {children}
    </div>
  )
}

/**
 * The content needs border-box: the scroller sets its minHeight and compares that with
 * offsetHeight, which includes the padding. Otherwise the padding would come on top and the anchor
 * would be let go at once.
 */
const styles = stylex.create({
  frame: { position: 'relative', display: 'flex', flexDirection: 'column', flexGrow: 1, flexShrink: 1, minHeight: 0 },
  area: { flexGrow: 1, flexShrink: 1 },
  content: {
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 768,
    marginInline: 'auto',
    paddingBlock: spacing.xl3,
    paddingInline: spacing.xl3,
  },
  item: { display: 'flex', flexDirection: 'column', minWidth: 0 },
  scrollButton: {
    position: 'absolute',
    bottom: spacing.lg,
    insetInlineStart: 'calc(50% - 16px)',
    backgroundColor: { default: colors.bgElevated, ':hover': colors.bgHover },
    boxShadow: shadows.shadowMd,
  },
})
