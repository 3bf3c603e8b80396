import { useDeferredValue, useLayoutEffect, useRef, useState, type ComponentPropsWithoutRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Components } from 'react-markdown'
import remend from 'remend'
import { copyAppLinks } from '../clipboard/copyAppLinks.ts'
import type { Styled } from '../scales.ts'
import { markdownRootAttributes, type MarkdownSize, type MarkdownVariant } from './markdownRoot.ts'
import { MarkdownStyles } from './MarkdownStyles.tsx'
import type { HighlightProvider } from './textHighlights.ts'
import { applyTextHighlights } from './view/applyTextHighlights.ts'
import type { CodeTheme } from './view/codeHighlighter.ts'
import type { MarkdownPlugins } from './view/MarkdownPiece.tsx'
import { goToPlace } from './view/goToPlace.ts'
import { inGroups, PieceGroup } from './view/PieceGroup.tsx'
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
  // Without the empty lines behind it a finished piece is what it was while it was the last.
  // Where text arrives faster than it can be drawn, steps between are left out.
  const drawn = useDeferredValue(children)
  const pieces = split(streaming ? drawn : children).map((piece) => piece.trimEnd())
  if (streaming) pieces.push(remend(pieces.pop() ?? '', { linkMode: 'text-only' }))
  const groups = inGroups(pieces)
  useLayoutEffect(
    () => (getHighlights && !streaming ? applyTextHighlights(root.current!, children, getHighlights) : undefined),
    [children, getHighlights, streaming],
  )
  return (
    <>
      <MarkdownStyles />
      <div
        {...markdownRootAttributes(variant, size)}
        {...others}
        {...stylex.props(style)}
        ref={root}
        onClickCapture={goToPlace}
        onCopyCapture={copyAppLinks}
      >
        {groups.map((group, index) => (
          <PieceGroup
            // oxlint-disable-next-line react/no-array-index-key -- pieces are only ever added at the end
            key={index}
            pieces={group}
            isArriving={isAnimating && index === groups.length - 1}
            {...{ codeTheme, markdownPlugins, elementPlugins, components }}
          />
        ))}
      </div>
    </>
  )
}
