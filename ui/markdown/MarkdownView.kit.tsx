/*
 * Holds sample displays of the markdown view: large prose, a text that arrives bit by bit, and
 * every size with marks on it. The arriving one keeps a count of shown characters and cuts the
 * sample there.
 */
import { useEffect, useState } from 'react'
import { Button } from '../button/Button.tsx'
import type { Stories } from '../kit/stories.ts'
import { Column } from '../layout/Column.tsx'
import { MarkdownView } from './MarkdownView.tsx'
import { SAMPLE } from './sample.ts'

function Streamed() {
  // It starts complete, so nothing moves until the button sets the length to 0.
  const [length, setLength] = useState(SAMPLE.length)
  const arriving = length < SAMPLE.length
  useEffect(() => {
    if (!arriving) return undefined
    // Each step changes `length`, which runs the effect again and sets the next timer. The last
    // step may pass the end of the sample; `slice` then simply returns all of it.
    const timer = setTimeout(() => setLength((shown) => shown + 12), 30)
    return () => clearTimeout(timer)
  }, [arriving, length])
  return (
    <Column gap="lg" align="start">
      <Button size="sm" variant="outline" onClick={() => setLength(0)}>
        Let it arrive again
      </Button>
      <MarkdownView variant="transparent" streaming={arriving} isAnimating={arriving}>
        {SAMPLE.slice(0, length)}
      </MarkdownView>
    </Column>
  )
}

/**
 * The searched word has six letters, hence `index + 6` for the exclusive end.
 */
const markTavrin = (_: string, text: string) =>
  [...text.matchAll(/Tavrin/g)].map(({ index }) => ({ start: index, end: index + 6 }))

export const stories: Stories = {
  'Prose, large': () => <MarkdownView size="lg">{SAMPLE}</MarkdownView>,
  'Transparent, arriving': Streamed,
  Sizes: () => (
    <Column gap="lg">
      {(['sm', 'md', 'lg', 'xl'] as const).map((size) => (
        <MarkdownView key={size} size={size} getHighlights={markTavrin}>
          {`**${size}** Notes from the *weekly sync* with \`code\` and [a link](https://tavrin.example), marked: Tavrin`}
        </MarkdownView>
      ))}
    </Column>
  ),
}
