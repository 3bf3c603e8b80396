/*
 * Tests the markdown view in a real browser, since highlights, computed colours, scrolling and
 * clipboard events are checked on the live page. Most tests render a view and read its DOM. What
 * is loaded or restored later is polled. The highlight registry is shared by the whole page, so it
 * is emptied after each test.
 */
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { Components } from 'react-markdown'
import { MarkdownView } from './MarkdownView.tsx'
import { SAMPLE } from './sample.ts'

/**
 * This is undefined while no view has marked anything, so `marked` falls back to an empty list.
 * Turning a range into a string gives the text it covers.
 */
const highlight = () => CSS.highlights.get('tavrinhq-text-highlight')
const marked = () => [...(highlight() ?? [])].map(String)

afterEach(() => CSS.highlights.clear())

test('highlights cover text across elements, and every view takes back only its own', async () => {
  // The first range covers two characters, and the second is empty and must leave no mark. In the
  // text "ab" the range 0 to 2 crosses the end of the bold element, so it comes back as two
  // ranges, "a" and "b".
  const getHighlights = vi.fn<(markdown: string, text: string) => { start: number; end: number }[]>(() => [
    { start: 0, end: 2 },
    { start: 5, end: 5 },
  ])
  const bold = await render(<MarkdownView getHighlights={getHighlights}>**a**b</MarkdownView>)
  expect(marked()).toEqual(['a', 'b'])
  const text = '- one\n\n  two\n\n| three |\n| - |\n| four |'
  const list = await render(<MarkdownView getHighlights={getHighlights}>{text}</MarkdownView>)
  // Offsets count in the text of the elements joined without any separators, not in the markdown
  // source.
  expect(getHighlights).toHaveBeenLastCalledWith(text, 'onetwothreefour')
  expect(marked()).toEqual(['a', 'b', 'on'])
  await bold.unmount()
  expect(marked()).toEqual(['on'])
  await list.rerender(
    <MarkdownView streaming getHighlights={getHighlights}>
      {text}
    </MarkdownView>,
  )
  // While streaming nothing is marked, and with the last range gone the registry entry itself must
  // be gone too.
  expect(highlight()).toBeUndefined()
})

test('finished blocks of a growing text are rendered once', () => {
  // Counts how often each heading is drawn, by its text. `components` is made once outside `show`,
  // because a new object at each step would make finished blocks render again.
  const renders = new Map<string, number>()
  const components: Components = {
    h2: ({ children }) => {
      const text = String(children)
      renders.set(text, (renders.get(text) ?? 0) + 1)
      return <h2>{children}</h2>
    },
  }
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  // `flushSync` commits every step on its own; otherwise React could merge several steps into one
  // render and hide repeated work.
  const show = (text: string, streaming: boolean) =>
    flushSync(() =>
      root.render(
        <MarkdownView streaming={streaming} components={components}>
          {text}
        </MarkdownView>,
      ),
    )
  const parts = Array.from({ length: 40 }, (_, index) => `## Part ${index}\n\n`)
  // The text grows from one heading to forty, then the full text is shown once more as streaming.
  // Neither the growth nor that switch may draw a heading a second time.
  parts.forEach((_, index) => show(parts.slice(0, index + 1).join(''), false))
  show(parts.join(''), true)
  expect([...renders.values()]).toEqual(parts.map(() => 1))
  root.unmount()
})

test('links inside the app and to stored files survive, scripts and unknown HTML do not', async () => {
  const { container } = await render(
    <MarkdownView>
      {
        '[a](app:t=5) [b](attachment:1) [c](javascript:alert(1)) x<br>y <mark>z</mark> <img src=x onerror=alert(1)> $5 or $6'
      }
    </MarkdownView>,
  )
  // The script link remains an element, but its address is emptied.
  expect([...container.querySelectorAll('a')].map((link) => link.getAttribute('href'))).toEqual([
    'app:t=5',
    'attachment:1',
    '',
  ])
  expect(container.querySelector('mark')?.textContent).toBe('z')
  expect(container.querySelector('img')).toBeNull()
  // Unknown HTML is shown as plain text, and two dollar amounts in a line are not taken for a
  // formula.
  expect(container.textContent).toContain('<img src=x onerror=alert(1)> $5 or $6')
})

test('links within the app are copied with the address of the web app', async () => {
  await render(<MarkdownView>[plan](/acme/tasks/1)</MarkdownView>)
  const link = page.getByRole('link').element()
  link.dispatchEvent(new ClipboardEvent('copy', { bubbles: true }))
  // The full address must be there as soon as the event has been dispatched, so this is checked
  // without waiting. The short one comes back a little later, hence the poll below.
  expect(link.getAttribute('href')).toBe(new URL('/acme/tasks/1', import.meta.env.WORKSPACE_APP_URL).href)
  await expect.poll(() => link.getAttribute('href')).toBe('/acme/tasks/1')
})

test('code is coloured, formulas are set and diagrams drawn', async () => {
  const { container } = await render(<MarkdownView>{SAMPLE}</MarkdownView>)
  await expect.element(page.getByText('Release', { exact: true }).first()).toBeInTheDocument()
  // Colouring comes after the first render, so the element is looked up anew on each call.
  const code = () => container.querySelector<HTMLElement>('pre span[style*="light-dark"]')!
  await expect.poll(code).not.toBeNull()
  // Averages the three colour channels: rgb(30, 60, 90) gives 60. Text on a light page must lie
  // below 128, the middle of the scale, and on a dark page above it.
  const lightnessIn = (colorScheme: string) => {
    Object.assign(code().style, { colorScheme })
    return getComputedStyle(code())
      .color.match(/\d+/g)!
      .reduce((sum, part) => sum + Number(part) / 3, 0)
  }
  expect(lightnessIn('light')).toBeLessThan(128)
  expect(lightnessIn('dark')).toBeGreaterThan(128)
  await expect.poll(() => container.querySelectorAll('.katex')).toHaveLength(2)
  await expect.poll(() => container.querySelector('.md-diagram img')).not.toBeNull()
  // Many views have been rendered by now, yet the page holds a single style element.
  expect(document.querySelectorAll('#tavrinhq-markdown-styles')).toHaveLength(1)
})

test('what would hold up the page is shown as it was written, and the rest formatted', async () => {
  // Five thousand nested quotes stand in for input too deep to format. Only that block falls back
  // to its source; its neighbours are still formatted.
  const deep = '>'.repeat(5000)
  const { container } = await render(<MarkdownView>{`# Plan\n\n${deep}\n\n**bold**`}</MarkdownView>)
  expect(container.querySelector('h1')?.textContent).toBe('Plan')
  expect(container.querySelector('strong')?.textContent).toBe('bold')
  expect(container.querySelector('blockquote')).toBeNull()
  expect(container.textContent).toContain(deep)
})

test('text that fails to be drawn is shown as it was written until it changes', async () => {
  const components: Components = {
    em: ({ children }) => {
      // Throws during rendering for one particular text, so the rerender with other text shows
      // that the failure does not stick.
      if (children === 'bad') throw new Error('Cannot be drawn')
      return <em>{children}</em>
    },
  }
  const view = (text: string) => <MarkdownView components={components}>{text}</MarkdownView>
  const { container, rerender } = await render(view('**one**\n\n*bad*'))
  expect(container.querySelector('strong')?.textContent).toBe('one')
  expect(container.textContent).toContain('*bad*')
  await rerender(view('**one**\n\n*good*'))
  expect(container.querySelector('em')?.textContent).toBe('good')
})

test('a footnote leads to its place in the same text', async () => {
  // Eighty paragraphs push the footnote out of sight, so it can be seen only after a jump. Both
  // views contain the same footnote, so a search through the whole page could find the wrong one.
  const text = `One[^1]\n\n${'more\n\n'.repeat(80)}## The *end*, now\n\n[^1]: Said so`
  const { container } = await render(
    <>
      <MarkdownView>{text}</MarkdownView>
      <MarkdownView>{`[Go on](#the-end-now)\n\n${text}`}</MarkdownView>
    </>,
  )
  const [first, second] = container.querySelectorAll<HTMLElement>('[data-md-root]')
  // Only the top edge has to lie within the window.
  const isSeen = (element: Element) => {
    const { top } = element.getBoundingClientRect()
    return top >= 0 && top < innerHeight
  }
  second!.querySelector<HTMLElement>('sup a')!.click()
  expect(isSeen(second!.querySelector('li')!)).toBe(true)
  expect(isSeen(first!.querySelector('li')!)).toBe(false)
  // The first link of the second view leads to the heading, whose place name leaves out the
  // emphasis marks and the comma.
  second!.querySelector('a')!.click()
  expect(isSeen(second!.querySelector('h2')!)).toBe(true)
  // The jump must leave the page's address alone.
  expect(location.hash).toBe('')
})
