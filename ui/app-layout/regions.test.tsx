/*
 * Checks what the arrow and page keys do when the focus is on a page itself or in its search
 * field. `Page` listens on the window with both key handlers around a small scroll area, and
 * `outcome` reduces the result to one of three words that the tests compare.
 */
import * as stylex from '@stylexjs/stylex'
import { useEffect } from 'react'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { enterList } from '../focus/enterList.ts'
import { scrollByKey } from '../focus/scrollByKey.ts'
import { ScrollArea } from '../scroll-area/ScrollArea.tsx'
import { region } from './regions.ts'

/**
 * `titled` puts a search field before the list, which changes what the first arrow key does.
 */
function Page({ titled = false }: { titled?: boolean }) {
  // One signal removes both listeners when the page unmounts, so that they do not answer keys in
  // the next test. They are added with `enterList` first and therefore run in that order.
  useEffect(() => {
    const listening = new AbortController()
    for (const handle of [enterList, scrollByKey]) {
      window.addEventListener('keydown', handle, { signal: listening.signal })
    }
    return () => listening.abort()
  }, [])
  return (
    <main {...region}>
      <button type="button">New</button>
      <ScrollArea style={styles.area}>
        {titled && <input type="search" aria-label="Search" />}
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

/**
 * A list of 2000px in an area of 120px leaves plenty to scroll.
 */
const styles = stylex.create({ area: { height: 120 } })

/**
 * Focus is checked before scrolling, because both can be true. After PageDown and then ArrowDown
 * the area has scrolled, yet the answer is that the focus is in the list.
 */
const outcome = () => {
  if (document.activeElement?.matches('a')) return 'in its list'
  return document.querySelector('[data-scroller]')!.scrollTop > 0 ? 'scrolled' : 'nothing'
}

test.each([
  ['{ArrowDown}', false, 'in its list'],
  ['{ArrowDown}', true, 'scrolled'],
  ['{PageDown}', false, 'scrolled'],
  ['{PageDown}{ArrowDown}', false, 'in its list'],
])('%s on a page itself (which begins with a field: %s) leaves one %s', async (key, titled, expected) => {
  // The page can be focused directly because `region` gives it a `tabIndex` of -1.
  await render(<Page titled={titled} />)
  ;(page.getByRole('main').element() as HTMLElement).focus()
  await userEvent.keyboard(key)
  await expect.poll(outcome).toBe(expected)
})

test('page keys in a search field turn the pages of what was found, and the arrow key leads there', async () => {
  await render(<Page titled />)
  const field = page.getByRole('searchbox')
  await userEvent.click(field)
  await userEvent.keyboard('{PageDown}')
  expect(outcome()).toBe('scrolled')
  await userEvent.keyboard('{PageUp}')
  // Also shows that PageUp went all the way back to the top, as any remaining offset would count
  // as scrolled.
  expect(outcome()).toBe('nothing')
  await expect.element(field).toHaveFocus()
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(page.getByRole('link', { name: 'First' })).toHaveFocus()
})
