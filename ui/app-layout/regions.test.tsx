import * as stylex from '@stylexjs/stylex'
import { useEffect } from 'react'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { ScrollArea } from '../scroll-area/ScrollArea.tsx'
import { enterRegion, region } from './regions.ts'

function Page({ titled = false }: { titled?: boolean }) {
  useEffect(() => {
    window.addEventListener('keydown', enterRegion)
    return () => window.removeEventListener('keydown', enterRegion)
  }, [])
  return (
    <main {...region}>
      <button type="button">New</button>
      <ScrollArea style={styles.area}>
        {titled && <input aria-label="Title" />}
        <ul style={{ height: 2000 }}>
          <li>Without a link</li>
          <li>
            <a href="#first">First</a>
          </li>
        </ul>
      </ScrollArea>
    </main>
  )
}

const styles = stylex.create({ area: { height: 120 } })

const outcome = () => {
  if (document.activeElement?.matches('a')) return 'in its list'
  return document.querySelector('[data-scroller]')!.scrollTop > 0 ? 'scrolled' : 'nothing'
}

test.each([
  ['{ArrowDown}', false, 'in its list'],
  ['{ArrowDown}', true, 'scrolled'],
  ['{PageDown}', false, 'scrolled'],
])('%s on a page itself (which begins with a field: %s) leaves one %s', async (key, titled, expected) => {
  await render(<Page titled={titled} />)
  ;(page.getByRole('main').element() as HTMLElement).focus()
  await userEvent.keyboard(key)
  await expect.poll(outcome).toBe(expected)
})
