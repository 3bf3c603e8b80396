/*
 * Shows an excerpt of a search hit with the matched words marked, or nothing if no highlight has
 * text. The snippet is split into marked and unmarked pieces, which are drawn in order as React
 * text, so markup within a piece is not interpreted as HTML.
 */
import * as stylex from '@stylexjs/stylex'
import type { SearchHit } from '~/api/index.ts'
import type { Style } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii } from '~/ui/tokens.stylex'
import { splitHighlightSnippet } from './splitHighlightSnippet.ts'

export interface SearchHighlightSnippetProps {
  highlights: SearchHit<unknown>['highlights']
  style?: Style
}

/** Where in a hit's text the words were found. */
export function SearchHighlightSnippet({ highlights, style }: SearchHighlightSnippetProps) {
  // Takes the first snippet that isn't blank; the others are not shown.
  const found = highlights.find(({ snippet }) => snippet.trim() !== '')
  if (!found) return null
  // The pieces hold no state and come from one string, so their index is enough as a key.
  return (
    <Text variant="body3" color="textTertiary" numberOfLines={2} style={style}>
      {splitHighlightSnippet(found.snippet).map(({ text, marked }, index) =>
        marked ? (
          <mark key={index} {...stylex.props(styles.mark)}>
            {text}
          </mark>
        ) : (
          text
        ),
      )}
    </Text>
  )
}

/**
 * Browsers give a mark element its own text colour; inherit keeps that of the text around it.
 */
const styles = stylex.create({
  mark: { color: 'inherit', backgroundColor: colors.warningBorder, borderRadius: radii.xs },
})
