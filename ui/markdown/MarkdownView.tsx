import { useLayoutEffect, useRef, useState, type ComponentPropsWithoutRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Components } from 'react-markdown'
import remend from 'remend'
import type { Styled } from '../scales.ts'
import { markdownRootAttributes, type MarkdownSize, type MarkdownVariant } from './markdownRoot.ts'
import { MarkdownStyles } from './MarkdownStyles.tsx'
import type { HighlightProvider } from './textHighlights.ts'
import { applyTextHighlights } from './view/applyTextHighlights.ts'
import type { CodeTheme } from './view/codeHighlighter.ts'
import { MarkdownPiece, type MarkdownPlugins } from './view/MarkdownPiece.tsx'
import { createBlockSplitter } from './view/splitBlocks.ts'

export type { CodeTheme } from './view/codeHighlighter.ts'
export type { MarkdownPlugins } from './view/MarkdownPiece.tsx'
export type MarkdownComponents = Components

export type MarkdownViewProps = Styled<Omit<ComponentPropsWithoutRef<'div'>, 'children'>> & {
  children: string
  variant?: MarkdownVariant
  size?: MarkdownSize
  /** The text is still growing: unfinished marks are closed, and nothing is highlighted yet. */
  streaming?: boolean
  /** Lets new text fade in. */
  isAnimating?: boolean
  codeTheme?: CodeTheme
  /** Added to the view's own plugins. Keep this, the next and `components` the same between renders. */
  markdownPlugins?: MarkdownPlugins
  /** Work on the elements made from the markdown. */
  elementPlugins?: MarkdownPlugins
  components?: MarkdownComponents
  /** Marks text without changing it. */
  getHighlights?: HighlightProvider
}

/** Shows markdown. A growing text costs only its last block at each step. */
export function MarkdownView({
  children,
  variant = 'prose',
  size = 'md',
  streaming = false,
  isAnimating = false,
  codeTheme,
  markdownPlugins,
  elementPlugins,
  components,
  getHighlights,
  style,
  ...others
}: MarkdownViewProps) {
  const root = useRef<HTMLDivElement>(null)
  const [split] = useState(createBlockSplitter)
  const pieces = split(children)
  useLayoutEffect(
    () => (getHighlights && !streaming ? applyTextHighlights(root.current!, children, getHighlights) : undefined),
    [children, getHighlights, streaming],
  )
  return (
    <>
      <MarkdownStyles />
      <div {...markdownRootAttributes(variant, size)} {...others} {...stylex.props(style)} ref={root}>
        {pieces.map((text, index) => {
          const isLast = index === pieces.length - 1
          return (
            <MarkdownPiece
              // oxlint-disable-next-line react/no-array-index-key -- pieces are only ever added at the end
              key={index}
              text={streaming && isLast ? remend(text, { linkMode: 'text-only' }) : text}
              isArriving={isAnimating && isLast}
              {...{ codeTheme, markdownPlugins, elementPlugins, components }}
            />
          )
        })}
      </div>
    </>
  )
}
