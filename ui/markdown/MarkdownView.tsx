import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import Markdown, { type Components, type Options } from 'react-markdown'
import remarkGfm from 'remark-gfm'
import type { Styled } from '../scales.ts'
import { markdownRootAttributes, type MarkdownSize, type MarkdownVariant } from './markdownRoot.ts'
import { MarkdownStyles } from './MarkdownStyles.tsx'
import type { HighlightProvider } from './textHighlights.ts'

export type MarkdownPlugins = NonNullable<Options['remarkPlugins']>
export type MarkdownComponents = Components
/** Names of a light and a dark theme of the code highlighter. */
export type CodeTheme = readonly [light: string, dark: string]

export type MarkdownViewProps = Styled<Omit<ComponentPropsWithRef<'div'>, 'children'>> & {
  children: string
  variant?: MarkdownVariant
  size?: MarkdownSize
  /** The text is still growing: blocks that are finished aren't rendered again. */
  streaming?: boolean
  /** Lets new text fade in. */
  isAnimating?: boolean
  codeTheme?: CodeTheme
  /** Added to the view's own plugins; keep the list the same between renders. */
  markdownPlugins?: MarkdownPlugins
  /** Work on the elements made from the markdown; keep the list the same between renders. */
  elementPlugins?: MarkdownPlugins
  components?: MarkdownComponents
  /** Marks text without changing it. */
  getHighlights?: HighlightProvider
}

export function MarkdownView({
  children,
  variant = 'prose',
  size = 'md',
  streaming: _streaming = false,
  isAnimating: _isAnimating = false,
  codeTheme: _codeTheme,
  markdownPlugins = [],
  elementPlugins,
  components,
  getHighlights: _getHighlights,
  style,
  ...others
}: MarkdownViewProps) {
  return (
    <>
      <MarkdownStyles />
      <div {...markdownRootAttributes(variant, size)} {...others} {...stylex.props(style)}>
        <Markdown
          remarkPlugins={[remarkGfm, ...markdownPlugins]}
          rehypePlugins={elementPlugins}
          components={components}
        >
          {children}
        </Markdown>
      </div>
    </>
  )
}
