import { useLayoutEffect, useRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import { colors, radii } from '~/ui/tokens.stylex'
import { drawText } from '../lineElements.ts'
import type { LineMatch } from '../transcriptMatches.ts'

export interface LineTextOptions {
  text: string
  /** The hits of the search in it. */
  matches?: readonly LineMatch[]
  activeMatch: number
  /** Somebody is typing into it. */
  hasCaret?: boolean
}

const NONE: readonly LineMatch[] = []

/**
 * Keeps the text of a line's element. React never does: while somebody types, the nodes are the browser's, and a line
 * that says already what it should is left alone.
 */
export function useLineText({ text, matches = NONE, activeMatch, hasCaret = false }: LineTextOptions) {
  const ref = useRef<HTMLSpanElement>(null)
  useLayoutEffect(() => {
    const element = ref.current!
    if (!hasCaret || element.textContent !== text) drawText(element, text, matches, activeMatch, matchClasses)
  }, [text, matches, activeMatch, hasCaret])
  return ref
}

const styles = stylex.create({
  match: { borderRadius: radii.xs, backgroundColor: colors.brandSubtleHover, color: 'inherit' },
  activeMatch: { borderRadius: radii.xs, backgroundColor: colors.brand, color: colors.brandForeground },
})

const matchClasses = {
  match: stylex.props(styles.match).className!,
  activeMatch: stylex.props(styles.activeMatch).className!,
}
