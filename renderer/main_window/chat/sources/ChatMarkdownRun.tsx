import { createContext, memo, use, type ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import { MarkdownView, type MarkdownComponents } from '~/ui/markdown/MarkdownView.tsx'
import { isWebAddress } from '../../core/webAddress.ts'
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
        components={COMPONENTS}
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

/**
 * Only the service's own images are loaded. A text from outside can make the assistant write the address of any other, and
 * put what it has read into it.
 */
function ChatMarkdownImage({ src, alt, title }: ComponentPropsWithRef<'img'>) {
  const address = typeof src === 'string' ? src : ''
  if (isOwnAddress(address)) return <img src={address} alt={alt} title={title} />
  const name = alt || address
  return isWebAddress(address) ? <ChatMarkdownLink href={address}>{name}</ChatMarkdownLink> : name
}

function isOwnAddress(address: string): boolean {
  const { API_URL } = import.meta.env
  return URL.canParse(address) && address.startsWith(`${API_URL.replace(/\/$/, '')}/`)
}

const COMPONENTS: MarkdownComponents = {
  a: ({ node: _, ...props }) => <ChatMarkdownLink {...props} />,
  img: ({ node: _, ...props }) => <ChatMarkdownImage {...props} />,
}

// Answers are read, not scanned.
const styles = stylex.create({ answer: { '--md-gap': '0.75em', lineHeight: 1.6 } })
