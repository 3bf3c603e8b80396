import { createContext, memo, use, type ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import { MarkdownView, type MarkdownComponents } from '~/ui/markdown/MarkdownView.tsx'
import { ASSISTANT_MARKDOWN } from '../../core/assistantMarkdown.tsx'
import { citationNumberFromHref, type CitationRef } from '../citations.ts'
import { CitationMarker } from './CitationMarker.tsx'

/** The sources of the message that is being drawn, by their numbers. */
const CitationRefsContext = createContext<readonly CitationRef[]>([])

export interface ChatMarkdownRunProps {
  markdown: string
  refs: readonly CitationRef[]
  /** The text is still arriving. */
  isAnimating: boolean
}

/** A piece of an answer's text, with its citations as markers. */
export const ChatMarkdownRun = memo(function ChatMarkdownRun({ markdown, refs, isAnimating }: ChatMarkdownRunProps) {
  return (
    <CitationRefsContext value={refs}>
      <MarkdownView
        variant="transparent"
        size="lg"
        streaming={isAnimating}
        isAnimating={isAnimating}
        components={CHAT_MARKDOWN}
        style={styles.answer}
      >
        {markdown}
      </MarkdownView>
    </CitationRefsContext>
  )
}, isSameRun)

/** Sources are only ever added behind those that there are. */
function isSameRun(before: ChatMarkdownRunProps, next: ChatMarkdownRunProps): boolean {
  return (
    before.markdown === next.markdown &&
    before.isAnimating === next.isAnimating &&
    before.refs.length === next.refs.length
  )
}

export function ChatMarkdownLink({ href, children, ...others }: ComponentPropsWithRef<'a'>) {
  const number = citationNumberFromHref(href)
  const citationRef = use(CitationRefsContext)[(number ?? 0) - 1]
  if (citationRef) return <CitationMarker citationRef={citationRef} />
  return (
    <a {...others} href={href} target="_blank" rel="noreferrer">
      {children}
    </a>
  )
}

/** For whatever stands in a chat: its links open beside it. */
export const CHAT_MARKDOWN: MarkdownComponents = {
  ...ASSISTANT_MARKDOWN,
  a: ({ node: _, ...props }) => <ChatMarkdownLink {...props} />,
}

// Answers are read, not scanned.
const styles = stylex.create({ answer: { '--md-gap': '0.75em', lineHeight: 1.6 } })
