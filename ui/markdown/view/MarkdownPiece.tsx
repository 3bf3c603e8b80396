/*
 * Renders a stretch of markdown as React elements, with formulas, diagrams and coloured code in
 * place of plain code elements. Text that would cost too much, or that throws while rendering, is
 * shown as it was written. Otherwise react-markdown runs the plugins and hands `pre`, `code` and
 * `input` to the components at the end, which learn through a context whether the text is still
 * arriving and which code theme to use.
 */
import { createContext, memo, useContext, type ComponentPropsWithoutRef } from 'react'
import { msg } from '@lingui/core/macro'
import Markdown, { defaultUrlTransform, type Components, type ExtraProps, type Options } from 'react-markdown'
import remarkGfm from 'remark-gfm'
import remarkMath from 'remark-math'
import { ErrorBoundary } from '../../error-boundary/ErrorBoundary.tsx'
import { useKitText } from '../../useKitText.ts'
import { isTooCostly } from '../costlyText.ts'
import { CodeBlock } from './CodeBlock.tsx'
import type { CodeTheme } from './codeHighlighter.ts'
import { Diagram } from './Diagram.tsx'
import { dropLineBreaksBetweenBlocks, letWordsArrive, showKnownHtml } from './elementPlugins.ts'
import { Formula } from './Formula.tsx'

export type MarkdownPlugins = NonNullable<Options['remarkPlugins']>

/** "$5 or $6" and "~5" are no formula and not struck through. */
const markdownPlugins: MarkdownPlugins = [
  [remarkGfm, { singleTilde: false }],
  [remarkMath, { singleDollarTextMath: false }],
]
/**
 * These work on the HTML tree, in this order and ahead of those a caller adds.
 */
const elementPlugins: MarkdownPlugins = [showKnownHtml, dropLineBreaksBetweenBlocks]

/** Besides the usual schemes: links inside the app, and files of the service. */
const OWN_SCHEMES = /^(?:app|attachment|tel):/i

/**
 * The default transform empties an address whose scheme it doesn't know, so `attachment:picture`
 * would lose its target without the first branch.
 */
const transformUrl = (url: string) => (OWN_SCHEMES.test(url) ? url : defaultUrlTransform(url))

export type MarkdownPieceProps = {
  text: string
  /** New words fade in. */
  isArriving: boolean
  codeTheme?: CodeTheme
  markdownPlugins?: MarkdownPlugins
  elementPlugins?: MarkdownPlugins
  components?: Components
}

/** Some blocks of a text. One that hasn't changed isn't rendered again. */
export const MarkdownPiece = memo(function MarkdownPiece(props: MarkdownPieceProps) {
  const { text } = props
  const asWritten = <p style={{ whiteSpace: 'pre-wrap' }}>{text}</p>
  // An error boundary can catch an exception but can't cut short work that runs too long, so this
  // check comes before any parsing.
  if (isTooCostly(text)) return asWritten
  return (
    <ErrorBoundary resetKey={text} fallback={asWritten}>
      <FormattedPiece {...props} />
    </ErrorBoundary>
  )
})

/** For the elements below, which stay mounted while a text grows only if their components stay the same. */
const PieceContext = createContext<Pick<MarkdownPieceProps, 'isArriving' | 'codeTheme'>>({ isArriving: false })

function FormattedPiece({ text, isArriving, codeTheme, ...added }: MarkdownPieceProps) {
  return (
    <PieceContext value={{ isArriving, codeTheme }}>
      <Markdown
        remarkPlugins={added.markdownPlugins ? [...markdownPlugins, ...added.markdownPlugins] : markdownPlugins}
        rehypePlugins={[...elementPlugins, ...(added.elementPlugins ?? []), ...(isArriving ? [letWordsArrive] : [])]}
        remarkRehypeOptions={{ allowDangerousHtml: true }}
        urlTransform={transformUrl}
        components={{ ...ownComponents, ...added.components }}
      >
        {text}
      </Markdown>
    </PieceContext>
  )
}

type CodeElement = NonNullable<ExtraProps['node']>

/**
 * The HTML tree holds classes as a list of names, not as one string. No element or no class gives
 * an empty list.
 */
const classesOf = (element?: CodeElement) => (element?.properties.className as string[] | undefined) ?? []

/**
 * Takes direct text children only; a nested element counts as empty.
 */
function textOf(element: CodeElement): string {
  return element.children.map((child) => (child.type === 'text' ? child.value : '')).join('')
}

/**
 * Replaces the whole block, including the `code` element inside it, and chooses by language what
 * to show. A fence marked `ts` arrives with the class `language-ts`, which leaves `ts` after the
 * prefix is cut off; a fence without a language gives an empty string.
 */
function Preformatted({ node, ...others }: ComponentPropsWithoutRef<'pre'> & ExtraProps) {
  const { isArriving, codeTheme } = useContext(PieceContext)
  const code = node?.children[0]
  if (code?.type !== 'element') return <pre {...others} />
  // The conversion from markdown ends a block's text with a line break. Just one is taken off, so
  // blank lines written at the end stay.
  const text = textOf(code).replace(/\n$/, '')
  const language =
    classesOf(code)
      .find((name) => name.startsWith('language-'))
      ?.slice('language-'.length) ?? ''
  if (language === 'math') return <Formula formula={text} isDisplay />
  // A diagram that is still arriving is mostly unfinished text, so it stays plain code until the
  // text is complete.
  if (language === 'mermaid') return isArriving ? <CodeBlock code={text} language="" /> : <Diagram text={text} />
  return <CodeBlock code={text} language={language} theme={codeTheme} />
}

/** The box before a to-do. */
function TaskBox({ node: _, ...others }: ComponentPropsWithoutRef<'input'> & ExtraProps) {
  const text = useKitText()
  // The box has no label element, so without this a screen reader would have no name for it.
  return <input {...others} aria-label={text(msg`Done`)} />
}

function Code({ node, ...others }: ComponentPropsWithoutRef<'code'> & ExtraProps) {
  // The class can only be found on an existing node, so `node` is set here.
  if (classesOf(node).includes('math-inline')) return <Formula formula={textOf(node!)} isDisplay={false} />
  return <code {...others} />
}

/**
 * A caller's components are spread over these, so one given for the same tag takes its place.
 */
const ownComponents: Components = { pre: Preformatted, code: Code, input: TaskBox }
