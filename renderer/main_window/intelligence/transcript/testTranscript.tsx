/*
 * Puts an editable transcript on a browser page for tests and reads back what it shows.
 * `openTranscript` makes captions from short strings, renders the view with a fake desktop and a
 * demo service, and returns functions that change props, start editing and save. Each update from
 * the view adds its list of changes to `saved`. The helpers below read the document itself, so the
 * transcript has to be rendered before they are called.
 */
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import type { TranscriptCaption, TranscriptChange } from '~/api/index.ts'
import '~/ui/base.css'
import { createFakeDesktop } from '../../core/testing/fakeDesktop.ts'
import { TestProviders } from '../../core/testing/TestProviders.tsx'
import { createDemoService } from '../../testService.ts'
import { TranscriptView, type TranscriptViewProps } from './TranscriptView.tsx'

/** Captions of five seconds each, written "linh: What she says". */
export const captionsOf = (turns: readonly string[]): TranscriptCaption[] =>
  turns.map((turn, index) => {
    // Each turn needs “: ” exactly once: text after a second one would be lost.
    const [speaker, text] = turn.split(': ') as [string, string]
    // The second turn gets id 2 and lasts from 5 to 10, so it begins where the first one ends.
    return { id: index + 1, start: index * 5, end: index * 5 + 5, text, speaker_id: speaker, speaker_name: speaker }
  })

export const speakersOf = (captions: readonly TranscriptCaption[]) =>
  [...new Set(captions.map(({ speaker_id }) => speaker_id))].map((id) => ({ id, name: id }))

/** For tests: an editable transcript on a page of its own. */
export async function openTranscript(turns: readonly string[], props: Partial<TranscriptViewProps> = {}) {
  const saved: TranscriptChange[][] = []
  const captions = captionsOf(turns)
  const host = createFakeDesktop()
  const { client } = createDemoService()
  // Later props win. `changed` isn't remembered: the next call starts from `props` again.
  const draw = (changed: Partial<TranscriptViewProps> = {}) => (
    <TestProviders host={host} client={client}>
      <div style={{ display: 'flex', width: 480, height: 400 }}>
        <TranscriptView
          captions={captions}
          speakers={speakersOf(captions)}
          onTranscriptUpdate={async (changes) => void saved.push(changes)}
          {...props}
          {...changed}
        />
      </div>
    </TestProviders>
  )
  const { rerender } = await render(draw())
  return {
    captions,
    saved,
    change: (changed: Partial<TranscriptViewProps>) => rerender(draw(changed)),
    edit: () => page.getByRole('button', { name: 'Edit transcript' }).click(),
    save: () => page.getByRole('button', { name: 'Save' }).click(),
  }
}

export const lineTexts = (): string[] =>
  [...document.querySelectorAll<HTMLElement>('[data-line]')].map(({ textContent }) => textContent)

/** The texts of the paragraphs. */
export const paragraphs = (): string[] =>
  [...document.querySelectorAll('ol > li > p')].map(({ textContent }) => textContent.trim())

export const lineElement = (index: number): HTMLElement => document.querySelectorAll<HTMLElement>('[data-line]')[index]!

/** Puts the caret into a line, as a click there does. */
export function placeCaret(index: number, offset: number): void {
  const line = lineElement(index)
  line.focus()
  // An empty line may have no text node, so the caret then goes into the element itself. The
  // offset is capped because `collapse` throws beyond the node's length.
  const node = line.firstChild ?? line
  getSelection()!.collapse(node, Math.min(offset, node.textContent!.length))
}
