/*
 * Tests the sidebar in a real browser, since widths, focus, hover and scrolling depend on actual
 * layout. Most tests render `Example`, act on it through `button`, and compare `names()` with the
 * buttons expected to be reachable. Changes that are animated or rendered later are polled for
 * rather than read once.
 */
import { HouseIcon } from '@phosphor-icons/react/House'
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { AppLayout, AppLayoutInset, AppLayoutMain } from '../app-layout/AppLayout.tsx'
import { Sidebar, SidebarContent, SidebarFooter, SidebarHeader } from './Sidebar.tsx'
import { SidebarCollapsibleGroup } from './SidebarCollapsibleGroup.tsx'
import { SidebarHeaderButton } from './SidebarHeaderButton.tsx'
import { SidebarMenu, SidebarMenuAction, SidebarMenuItem, SidebarMenuSub, SidebarMenuSubItem } from './SidebarMenu.tsx'
import { SidebarMenuButton, SidebarMenuSubButton } from './SidebarMenuButton.tsx'
import type { SidebarProviderProps } from './SidebarProvider.tsx'
import { SidebarTrigger } from './SidebarTrigger.tsx'

/**
 * Its entries cover the edge cases: a badge of 0, which must show, an empty badge, which must add
 * nothing, an entry without an icon, and a nested entry with an action of its own. The props go to
 * the layout, so a test can set `open` or `collapsible`.
 */
const Example = (props: SidebarProviderProps) => (
  <AppLayout {...props}>
    <Sidebar aria-label="Places">
      <SidebarHeader>
        <SidebarHeaderButton leading={<HouseIcon />} title="Sales" />
      </SidebarHeader>
      <SidebarContent>
        <SidebarCollapsibleGroup label="Work">
          <SidebarMenu>
            <SidebarMenuItem>
              <SidebarMenuButton Icon={HouseIcon} badge={0}>
                Home
              </SidebarMenuButton>
              <SidebarMenuAction Icon={HouseIcon} aria-label="Add" />
              <SidebarMenuSub>
                <SidebarMenuSubItem>
                  <SidebarMenuSubButton>Attic</SidebarMenuSubButton>
                  <SidebarMenuAction sub Icon={HouseIcon} aria-label="Sweep" />
                </SidebarMenuSubItem>
              </SidebarMenuSub>
            </SidebarMenuItem>
            <SidebarMenuItem>
              <SidebarMenuButton badge="">Cellar</SidebarMenuButton>
            </SidebarMenuItem>
          </SidebarMenu>
        </SidebarCollapsibleGroup>
      </SidebarContent>
    </Sidebar>
    <AppLayoutMain>
      <AppLayoutInset>
        <SidebarTrigger collapseLabel="Collapse" expandLabel="Expand" />
      </AppLayoutInset>
    </AppLayoutMain>
  </AppLayout>
)

/**
 * The match is exact, so "Home" finds the entry only when its badge isn't part of the name, and
 * "Home 0" only when it is.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true })
/**
 * Lists the buttons in document order. The role query passes over those hidden from assistive
 * technology, so a missing name means hidden or removed.
 */
const names = () =>
  page
    .getByRole('button')
    .elements()
    .map((element) => element.getAttribute('aria-label') ?? element.textContent)

// Wide enough for the sidebar to stand beside the page; the test of the narrow window sets its own
// size afterwards.
beforeEach(() => page.viewport(1200, 700))

test('closed it keeps what has an icon, named for those who can’t see it', async () => {
  await render(<Example />)
  // "Home0" is raw text content, label and badge run together, while the accessible name used by
  // `button` has a space between them.
  expect(names()).toEqual(['Sales', 'Work', 'Home0', 'Add', 'Attic', 'Sweep', 'Cellar', 'Collapse'])
  const places = page.getByRole('navigation', { name: 'Places' })
  const width = () => places.element().getBoundingClientRect().width
  expect(width()).toBe(260)
  await button('Work').click()
  await expect.element(button('Home 0')).not.toBeInTheDocument()

  await button('Collapse').click()
  // The width is animated from 260 to 54, so a single reading could catch a value in between.
  await expect.poll(width).toBe(54)
  // What was folded shows, since its label is gone.
  await expect.poll(names).toEqual(['Sales', 'Home', 'Expand'])
  await button('Home').hover()
  await expect.element(page.getByText('Home')).toBeVisible()

  await button('Expand').click()
  // The group was folded before the sidebar closed and is folded again now: showing its entries in
  // the rail didn't change its own state.
  await expect.poll(names).toEqual(['Sales', 'Work', 'Collapse'])
})

test('its entries are one stop of the Tab key, with arrow keys inside', async () => {
  await render(<Example />)
  const press = async (key: string, focused: string) => {
    await userEvent.keyboard(key)
    await expect.element(button(focused)).toHaveFocus()
  }
  ;(button('Sales').element() as HTMLElement).focus()
  // Tab enters the list at its first stop, the label of the group, which counts among the places
  // the arrow keys visit.
  await press('{Tab}', 'Work')
  await press('{ArrowDown}', 'Home 0')
  await press('{ArrowRight}', 'Add')
  await press('{ArrowLeft}', 'Home 0')
  // Down from an action leads to the next entry, not to the next action.
  await press('{ArrowRight}{ArrowDown}', 'Attic')
  await press('{ArrowUp}', 'Home 0')
  await press('{Tab}', 'Collapse')
  // Going back with Tab enters the list at its last entry, not at "Home 0", where the focus was
  // when it left.
  await press('{Shift>}{Tab}{/Shift}', 'Cellar')
  await press('{Shift>}{Tab}{/Shift}', 'Sales')
})

test('the caller can hold it open, or let it slide out of view and out of the keyboard’s way', async () => {
  const { rerender } = await render(<Example open />)
  // With `open` fixed by the caller the click must not close anything, so "Cellar" is still there.
  await button('Collapse').click()
  expect(names()).toContain('Cellar')
  await rerender(<Example open={false} collapsible="offcanvas" />)
  await expect.poll(names).toEqual(['Expand'])
  // The page moves into the space of the closed sidebar, so its left edge lies near 0 and not near
  // 260.
  expect(page.getByRole('main').element().getBoundingClientRect().left).toBeLessThan(10)
})

test('in a narrow window it is a sheet over the page, with whole entries', async () => {
  // One pixel below 1024, the width at which the end of this test expects the sidebar beside the
  // page again.
  await page.viewport(1023, 700)
  await render(<Example />)
  expect(names()).toEqual(['Expand'])
  // Both ways of closing must return the focus to the trigger. The click at x 800 lands on the
  // page, well to the right of the sheet.
  for (const close of [
    () => userEvent.keyboard('{Escape}'),
    () => page.elementLocator(document.body).click({ position: { x: 800, y: 400 } }),
  ]) {
    await button('Expand').click()
    const sheet = page.getByRole('dialog', { name: 'Places' })
    await expect.element(sheet.getByRole('button', { name: 'Cellar' })).toBeVisible()
    await close()
    await expect.element(sheet).not.toBeInTheDocument()
    await expect.element(button('Expand')).toHaveFocus()
  }
  // The sidebar beside the page follows the same button.
  await button('Expand').click()
  await userEvent.keyboard('{Escape}')
  await page.viewport(1024, 700)
  await expect.poll(names).toEqual(['Sales', 'Home', 'Expand'])
})

test('the actions of an entry show while it is in use, not those of the entries around it', async () => {
  await render(<Example />)
  // Reads the opacity because the actions stay in the document, and reachable for the keyboard,
  // while they are transparent.
  const shown = () => ['Add', 'Sweep'].filter((name) => getComputedStyle(button(name).element()).opacity === '1')
  await expect.poll(shown).toEqual([])
  await button('Home 0').hover()
  await expect.poll(shown).toEqual(['Add'])
  // "Attic" lies inside the item of "Home", so a plain hover rule on the outer item would show
  // "Add" as well.
  await button('Attic').hover()
  await expect.poll(shown).toEqual(['Sweep'])
  // Takes the pointer off the entries first, so that what shows next can only come from the focus.
  await button('Collapse').hover()
  await expect.poll(shown).toEqual([])
  button('Home 0').element().focus()
  await userEvent.keyboard('{ArrowRight}')
  await expect.element(button('Add')).toHaveFocus()
  await expect.poll(shown).toEqual(['Add'])
})

test('an entry comes into view when it is marked', async () => {
  const Places = ({ current }: { current: number }) => (
    <AppLayout>
      <Sidebar>
        <SidebarContent>
          {Array.from({ length: 40 }, (_, place) => (
            <SidebarMenuButton key={place} active={place === current}>{`Place ${place}`}</SidebarMenuButton>
          ))}
        </SidebarContent>
      </Sidebar>
    </AppLayout>
  )
  const { rerender } = await render(<Places current={0} />)
  await expect.element(button('Place 39')).not.toBeInViewport()
  // The entry is already mounted when it becomes active, so the scrolling has to follow the change
  // of the prop and not just the first render.
  await rerender(<Places current={39} />)
  await expect.element(button('Place 39')).toBeInViewport()
  await expect.element(button('Place 0')).not.toBeInViewport()
})

test('the marked entry stays in view while more comes above and below it, until the list is used', async () => {
  const Places = ({ loaded }: { loaded: number }) => (
    <AppLayout>
      <Sidebar>
        <SidebarContent>
          {Array.from({ length: 10 + loaded }, (_, place) => (
            <SidebarMenuButton key={place}>{`Place ${place}`}</SidebarMenuButton>
          ))}
          <SidebarMenuButton active>Here</SidebarMenuButton>
        </SidebarContent>
        <SidebarFooter>
          <div style={{ height: loaded * 20 }} />
        </SidebarFooter>
      </Sidebar>
    </AppLayout>
  )
  const { rerender } = await render(<Places loaded={0} />)
  // With 5 and then 10 loaded, 15 and then 20 entries stand above the marked one, and the footer
  // grows to 100 and then 200 pixels, which takes that height from the list.
  for (const loaded of [5, 10]) {
    await rerender(<Places loaded={loaded} />)
    await expect.element(button('Here')).toBeInViewport({ ratio: 1 })
  }
  // Scrolling by hand counts as use of the list; from here on it must no longer jump to the marked
  // entry.
  await userEvent.wheel(button('Here'), { delta: { y: -2000 } })
  await expect.element(button('Place 0')).toBeInViewport()
  await rerender(<Places loaded={15} />)
  // With 15 loaded there are 25 entries above, so the last is "Place 24". Its arrival proves that
  // the render is done, and the frame awaited next gives a late scroll time to happen before the
  // final check.
  await expect.element(button('Place 24')).toBeInTheDocument()
  await new Promise(requestAnimationFrame)
  await expect.element(button('Place 0')).toBeInViewport()
})
