/*
 * Tests the table in a real browser, since what matters here is computed styles, focus and
 * scrolling. It covers the joined look of selected rows, moving by arrow and Tab keys, and long
 * lists that render just a part of their rows. Positions and focus carry over from step to step
 * within a test, so the order of key presses matters.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Table, TableBody, TableHeader, TableRow } from './Table.tsx'
import { TableCell, TableCellLink, TableColumnHeader } from './TableCell.tsx'

/**
 * The name matches as a part of the row's text, whatever the case, so callers pass enough of it to
 * fit one row.
 */
const row = (name: string) => page.getByRole('row', { name })

/** As pages have it: the body doesn't see which of its children are selected. */
const ProjectRow = ({ name, selected }: { name: string; selected?: boolean }) => (
  <TableRow selected={selected}>
    <TableCell>{name}</TableCell>
    <TableCell>
      <TableCellLink href={`#${name}`}>Open {name}</TableCellLink>
    </TableCell>
  </TableRow>
)

// The `null` between A and B stands for a child that renders nothing, and mustn't split the block.
test('selected neighbours join into one block', async () => {
  await render(
    <Table columns="1fr 1fr">
      <TableBody>
        <ProjectRow name="A" selected />
        {null}
        <ProjectRow name="B" selected />
        <ProjectRow name="C" selected />
        <ProjectRow name="D" />
        <ProjectRow name="E" selected />
      </TableBody>
    </Table>,
  )
  // Says whether the top left and the bottom right corner are round, one for each end of a row. "
  // Open" is added because a bare "E" would also match the "e" of "Open" in the other rows.
  const corners = (name: string) => {
    const { borderTopLeftRadius, borderBottomRightRadius } = getComputedStyle(row(`${name} Open`).element())
    return [borderTopLeftRadius, borderBottomRightRadius].map((radius) => radius !== '0px')
  }
  // A, B and C make one block: round at the top of A, square throughout B, round at the bottom of
  // C. D isn't selected and E has no selected neighbour, so both keep all their corners.
  expect(['A', 'B', 'C', 'D', 'E'].map(corners)).toEqual([
    [true, false],
    [false, false],
    [false, true],
    [true, true],
    [true, true],
  ])
})

test('is read and sorted by keyboard', async () => {
  const onSort = vi.fn()
  await render(
    <Table columns="1fr 80px" aria-label="Projects">
      <TableHeader>
        <TableRow header>
          <TableColumnHeader sortable onSort={onSort}>
            Name
          </TableColumnHeader>
          <TableColumnHeader sorted="desc">Due</TableColumnHeader>
        </TableRow>
      </TableHeader>
      <TableBody>
        <TableRow disabled>
          <TableCell>Old</TableCell>
        </TableRow>
        <ProjectRow name="New" />
        <ProjectRow name="Next" />
      </TableBody>
    </Table>,
  )
  await expect.element(page.getByRole('table', { name: 'Projects' })).toBeVisible()
  // A column that can be sorted but isn't says `none`, which tells it from one that can't be
  // sorted.
  await expect.element(page.getByRole('columnheader', { name: 'Name' })).toHaveAttribute('aria-sort', 'none')
  await expect.element(page.getByRole('columnheader', { name: 'Due' })).toHaveAttribute('aria-sort', 'descending')
  await expect.element(row('Old')).toHaveAttribute('aria-disabled', 'true')

  // The first stop is the sort button in the Name header. Due isn't sortable and adds no stop, so
  // the next Tab goes on to the rows.
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  expect(onSort).toHaveBeenCalledOnce()
  await userEvent.tab()
  // The disabled row comes first but is passed over.
  await expect.element(row('New')).toHaveFocus()
  // Right goes into the row to its link, and left comes back to the row itself.
  await userEvent.keyboard('{ArrowRight}')
  await expect.element(page.getByRole('link', { name: 'Open New' })).toHaveFocus()
  // Up from New has nowhere to go, as the row above is disabled, so the focus stays.
  await userEvent.keyboard('{ArrowLeft}{ArrowUp}')
  await expect.element(row('New')).toHaveFocus()
  // Down, up and down again ends on Next, where Enter follows the link of the row. The hash is
  // polled because it may change a moment later.
  await userEvent.keyboard('{ArrowDown}{ArrowUp}{ArrowDown}{Enter}')
  await expect.poll(() => location.hash).toBe('#Next')
})

// Each row has two buttons, of which only Copy asks for a tab stop.
test('the Tab key stops once at all rows, and at what asks for it in the one where it is', async () => {
  const Row = ({ name }: { name: string }) => (
    <TableRow>
      <TableCell>
        <button data-tab-stop>Copy {name}</button>
        <button>Change {name}</button>
      </TableCell>
    </TableRow>
  )
  await render(
    <>
      <button>Filter</button>
      <Table columns="1fr">
        <TableBody>
          {['A', 'B', 'C'].map((name) => (
            <Row key={name} name={name} />
          ))}
        </TableBody>
      </Table>
      <button>More</button>
    </>,
  )
  const button = (name: string) => page.getByRole('button', { name })
  // Clicking Filter puts the focus right before the table, so the next Tab enters it.
  await userEvent.click(button('Filter'))
  // Tab reaches row A, down moves to B, and Tab then goes to B's marked button, not to A's.
  await userEvent.keyboard('{Tab}{ArrowDown}{Tab}')
  await expect.element(button('Copy B')).toHaveFocus()
  // Right moves on to Change B. Tab from there leaves the table, without stopping at row C.
  await userEvent.keyboard('{ArrowRight}{Tab}')
  await expect.element(button('More')).toHaveFocus()
  // Going back, the two stops are Copy B and row B. Up then moves to A, and one more step back
  // leaves the table.
  await userEvent.keyboard('{Shift>}{Tab}{Tab}{/Shift}{ArrowUp}{Shift>}{Tab}{/Shift}')
  await expect.element(button('Filter')).toHaveFocus()
})

test('a row shows its name where the table is wider than the window', async () => {
  await render(
    <div data-testid="scroller" style={{ overflowX: 'auto' }}>
      <Table columns="200px 2000px">
        <TableBody>
          <ProjectRow name="A" />
          <ProjectRow name="B" />
        </TableBody>
      </Table>
    </div>,
  )
  await userEvent.tab()
  const scroller = page.getByTestId('scroller').element()
  // Scrolls the 200px name column out of view, so the row's name can't be seen.
  scroller.scrollLeft = 900
  // Moving to the next row has to bring its start back into view. The offset is polled, as
  // scrolling may take a few frames.
  await userEvent.keyboard('{ArrowDown}')
  await expect.poll(() => scroller.scrollLeft).toBe(0)
})

// The names end in a full stop so that "Project 2." can't match "Project 20." by its beginning.
test('a long list has only the rows in view, and the one in use', async () => {
  await render(
    <div data-testid="scroller" style={{ height: 300, overflowY: 'auto' }}>
      {/* Scrolls sideways alone, as wide tables do. */}
      <div style={{ overflowX: 'auto' }}>
        <Table columns="1fr 1fr">
          <TableBody long>
            {Array.from({ length: 5000 }, (_, index) => (
              <ProjectRow key={index} name={`Project ${index + 1}.`} />
            ))}
          </TableBody>
        </Table>
      </div>
    </div>,
  )
  const scroller = page.getByTestId('scroller').element()
  await expect.element(row('Project 1.')).toBeVisible()
  // Focuses a row near the top, which has to stay rendered once it is scrolled far away.
  row('Project 2.').element().focus()
  // Of 5000 rows, fewer than 60 may be in the document.
  await expect.poll(() => page.getByRole('row').elements().length).toBeLessThan(60)

  scroller.scrollTop = scroller.scrollHeight
  await expect.element(row('Project 5000.')).toBeInViewport()
  // The index counts the whole list, not the rendered rows, and is one above the row's place in
  // the body: 5000 gives 5001.
  await expect.element(row('Project 5000.')).toHaveAttribute('aria-rowindex', '5001')
  await expect.element(row('Project 2.')).toHaveFocus()
  // Project 4 was close to the focused row but isn't in use, so it is gone.
  expect(row('Project 4.').elements()).toEqual([])

  // Forty repeats from row 2 end at row 42. Rows on the way have to be rendered as the focus
  // reaches them, though the view was at the far end.
  await userEvent.keyboard('{ArrowDown>40/}')
  await expect.element(row('Project 42.')).toHaveFocus()
  await expect.element(row('Project 42.')).toBeInViewport()
})
