/*
 * Checks in a browser how a trail shares out 300 px among three crumbs, of which the last two may
 * shrink. It compares the measured boxes of the elements, so it covers the layout and not just the
 * markup.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import {
  Breadcrumb,
  BreadcrumbItem,
  BreadcrumbLink,
  BreadcrumbList,
  BreadcrumbPage,
  BreadcrumbSeparator,
} from './Breadcrumb.tsx'

test('long crumbs give way where they may, and the links before them stay whole', async () => {
  await render(
    <div style={{ width: 300 }}>
      <Breadcrumb>
        <BreadcrumbList>
          <BreadcrumbItem>
            <BreadcrumbLink href="#library">Library</BreadcrumbLink>
          </BreadcrumbItem>
          <BreadcrumbSeparator />
          <BreadcrumbItem shrink>
            <BreadcrumbLink href="#research">Research on the second half of the year</BreadcrumbLink>
          </BreadcrumbItem>
          <BreadcrumbSeparator />
          <BreadcrumbItem shrink>
            <BreadcrumbPage>Interviews with the people who tried the first version</BreadcrumbPage>
          </BreadcrumbItem>
        </BreadcrumbList>
      </Breadcrumb>
    </div>,
  )
  const link = page.getByRole('link', { name: 'Library' }).element()
  const title = page.getByText('Interviews').element()
  expect(title.getAttribute('aria-current')).toBe('page')
  // Equal widths mean that nothing of the first link, whose item doesn't shrink, is cut off.
  expect(link.scrollWidth).toBe(link.clientWidth)
  // The title must really be truncated; otherwise the trail would simply have fitted and the test
  // would show nothing.
  expect(title.scrollWidth).toBeGreaterThan(title.clientWidth)
  const folder = page.getByRole('link', { name: 'Research' }).element()
  // The shrunken folder has to end before the title begins, so the two don't overlap.
  expect(folder.getBoundingClientRect().right).toBeLessThan(title.getBoundingClientRect().left)
  expect(title.getBoundingClientRect().right).toBeLessThanOrEqual(
    page.getByRole('navigation').element().getBoundingClientRect().right,
  )
  // The separator isn't one of the crumbs.
  expect(page.getByRole('listitem').elements()).toHaveLength(3)
})
