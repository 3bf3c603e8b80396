/*
 * Tests the drawing of diagrams by itself and inside a rendered markdown text. It needs a real
 * browser, since it decodes the images, reads their pixels and measures their width on the page.
 * The cases cover colour schemes, broken text, drawings that take too long, calls that are given
 * up, and the switch between text and image.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { MarkdownView } from '../MarkdownView.tsx'
import { drawDiagram } from './diagram.ts'

/**
 * The default signal never aborts, because nothing keeps its controller.
 */
const draw = (text: string, isDark = false, signal = new AbortController().signal) => drawDiagram(text, isDark, signal)

/** The colours of a drawing's dots, as far as they can be seen. */
async function colorsOf({ src }: { src: string }) {
  const image = Object.assign(new Image(), { src })
  await image.decode()
  const { width, height } = image
  const context = new OffscreenCanvas(width, height).getContext('2d')!
  context.drawImage(image, 0, 0)
  // Reads the four bytes of a pixel as one number, which on a little-endian machine puts alpha on
  // top and red at the bottom. An opaque pixel of 238, 238, 238 is `0xffeeeeee`, passes the test
  // for 255 and gives `eeeeee`. Other colours come out with red and blue swapped, which makes no
  // difference to a grey.
  const dots = new Uint32Array(context.getImageData(0, 0, width, height).data.buffer)
  return new Set(
    Array.from(
      dots.filter((dot) => dot >>> 24 === 255),
      (dot) => (dot & 0xffffff).toString(16),
    ),
  )
}

test('a diagram is drawn for the light and for the dark, whatever the one before it was', async () => {
  const text = 'graph TD\nA[Plan] --> B["$$x^2$$"]'
  const light = await draw(text)
  const dark = await draw(text, true)
  expect(light.width).toBeGreaterThan(50)
  expect(light.height).toBeGreaterThan(light.width)
  expect(await colorsOf(light)).toContain('eeeeee')
  expect(await colorsOf(dark)).not.toContain('eeeeee')
  // This text brings settings of its own and then breaks off. The last line shows that neither
  // they nor the dark drawing before them change what is drawn next.
  await expect(draw('%%{init: {"theme": "forest", "fontFamily": 5}}%%\ngraph TD\nA[')).rejects.toThrow('failed')
  expect(await draw(text)).toEqual(light)
})

test.each([
  ['to lay out', 'block-beta\nspace:99999999 a'],
  [
    'to paint',
    `%%{init: {"themeCSS": "* { filter: blur(99px) drop-shadow(0 0 99px red) }"}}%%\ngraph TD\n${'A-->B\n'.repeat(99)}`,
  ],
])('a diagram that takes for ever %s holds up neither the page nor the next one', async (_, text) => {
  // The word tells a drawing that ran out of time from one whose text can't be read, which is
  // rejected with "failed".
  await expect(draw(text)).rejects.toThrow('late')
  expect((await draw('graph TD\nA')).width).toBeGreaterThan(10)
})

test('a diagram shrinks to its place while it can be read, and a plan is as wide as a text', async () => {
  const steps = 'flowchart LR\nA[Collect feedback] --> B[Write the brief] --> C[Review it] --> D[Build]'
  const { width: own } = await draw(steps)
  // For a drawing 500 wide, a place of 1000 shows it at 500 and one of 400 shrinks it to 400. At
  // 300 it would be too small to read, so it keeps its 500.
  for (const { place, shown } of [
    { place: 2 * own, shown: own },
    { place: Math.ceil(0.8 * own), shown: Math.ceil(0.8 * own) },
    { place: Math.ceil(0.6 * own), shown: own },
  ]) {
    const { container, unmount } = await render(
      <div style={{ width: place }}>
        <MarkdownView>{`\`\`\`mermaid\n${steps}\n\`\`\``}</MarkdownView>
      </div>,
    )
    // The image comes some time after the first render, so its width is polled.
    await expect.poll(() => container.querySelector('.md-diagram img')?.clientWidth).toBe(shown)
    await unmount()
  }
  const { width } = await draw('gantt\nsection Build\nClient :a, 2026-01-05, 10d')
  expect(width).toBeGreaterThan(600)
  expect(width).toBeLessThanOrEqual(720)
})

test('what nobody waits for any more is left out', async () => {
  const waiting = new AbortController()
  const left = draw('graph TD\nA', false, waiting.signal)
  // The drawing has been asked for but can't have been handed over yet, as no await lies in
  // between.
  waiting.abort()
  await expect(left).rejects.toThrow('aborted')
})

test('a diagram is an image named by its text, which shows while it arrives or can’t be read', async () => {
  const view = (text: string, isArriving = false) => (
    <MarkdownView streaming={isArriving} isAnimating={isArriving}>{`\`\`\`mermaid\n${text}\n\`\`\``}</MarkdownView>
  )
  const image = page.getByRole('img')
  const { container, rerender } = await render(view('graph TD\nA', true))
  // Waiting for the same drawing gives the view time in which a wrongly started image could turn
  // up, so its absence below means something.
  await draw('graph TD\nA')
  await expect.element(image).not.toBeInTheDocument()
  expect(container.querySelector('pre')?.textContent).toBe('graph TD\nA')
  await rerender(view('graph TD\nA --> B'))
  // The alt text holds a line break, which counts as a space in the accessible name.
  await expect.element(image).toHaveAccessibleName('graph TD A --> B')
  // The open bracket makes the text unreadable again, so the image from the step before has to go.
  await rerender(view('graph TD\nA['))
  await expect.element(image).not.toBeInTheDocument()
  expect(container.querySelector('pre')?.textContent).toBe('graph TD\nA[')
})
