/*
 * Checks the navigation in a real browser against headings 700px high in a scrolling box. With a
 * window 600px high the reading band lies between 120px and 210px, so a heading scrolled to the
 * top fills it and becomes the current one, even the last.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { SectionsNav, SectionsNavSlot } from './SectionsNav.tsx'

/** The second and the third have the same id, as titles without Latin letters do. */
const SECTIONS = [
  { id: 'overview', label: 'Overview' },
  { id: 'summary--', label: '決定' },
  { id: 'summary--', label: '次の一歩' },
]

const Text = ({ sections }: { sections: typeof SECTIONS }) => (
  <div style={{ display: 'flex', height: '100vh' }}>
    <SectionsNavSlot>
      <div style={{ overflow: 'auto' }}>
        <SectionsNav items={sections} />
        {sections.map(({ id, label }) => (
          <h2 key={label} id={id} style={{ height: 700 }}>
            {label}
          </h2>
        ))}
        <button>After</button>
      </div>
    </SectionsNavSlot>
  </div>
)

const nav = page.getByRole('navigation', { name: 'Sections' })
const current = () => nav.element().querySelector('[aria-current]')?.textContent

test('the section that is read is marked, and each entry leads to its own', async () => {
  await page.viewport(800, 600)
  await render(<Text sections={SECTIONS} />)
  await expect.poll(current).toBe('Overview')
  // The labels take no clicks until the pointer is over the wrapper, which is the parent of the
  // navigation.
  await userEvent.hover(nav.element().parentElement!)
  await nav.getByText('次の一歩').click()
  await expect
    .poll(() => Math.round(page.getByRole('heading', { name: '次の一歩' }).element().getBoundingClientRect().top))
    .toBe(0)
  await expect.poll(current).toBe('次の一歩')
})

test('a single section needs no navigation', async () => {
  await render(<Text sections={SECTIONS.slice(0, 1)} />)
  // Waiting for the heading first keeps the empty result from meaning only that nothing is drawn
  // yet.
  await expect.element(page.getByRole('heading')).toBeVisible()
  expect(nav.elements()).toEqual([])
})
