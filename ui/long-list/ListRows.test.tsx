/*
 * Checks that a long list, which draws just a part of its rows, doesn't drop the one with the
 * focus. `List` gives `ListRows` a scrolling box of 300px, and `Row` reports its element and index
 * back through the row context.
 */
import { useState, type Ref } from 'react'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { ListRows } from './ListRows.tsx'
import { useRowInLongList } from './rowContext.ts'

function Row({ name }: { name: string }) {
  const place = useRowInLongList()
  return (
    <div ref={place?.ref as Ref<HTMLDivElement>} data-index={place?.index} style={{ height: 40 }}>
      <button type="button">{name}</button>
    </div>
  )
}

/**
 * The list element is kept in state, not in a ref, so that its arrival renders `ListRows` again
 * with it.
 */
function List({ names }: { names: string[] }) {
  const [list, setList] = useState<HTMLElement | null>(null)
  return (
    <div style={{ height: 300, overflowY: 'auto' }}>
      <div ref={setList}>
        <ListRows long list={list}>
          {names.map((name) => (
            <Row key={name} name={name} />
          ))}
        </ListRows>
      </div>
    </div>
  )
}

test('the row with the focus stays while it is out of view and others come above it', async () => {
  const names = Array.from({ length: 500 }, (_, index) => `Row ${index}`)
  const screen = await render(<List names={names} />)
  const row = page.getByRole('button', { name: 'Row 2', exact: true })
  ;(row.element() as HTMLElement).focus()
  // At 40px a row, 8000px bring row 200 to the top. Row 4 is the first to be gone below the focus,
  // as rows 1 and 3 stay as neighbours of row 2.
  screen.container.firstElementChild!.scrollTo({ top: 8000 })
  await expect.element(page.getByRole('button', { name: 'Row 201', exact: true })).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Row 4', exact: true })).not.toBeInTheDocument()
  // Row 2 moves from index 2 to 5, so it has to be found again by its key.
  await screen.rerender(<List names={['New', 'Newer', 'Newest', ...names]} />)
  await expect.element(row).toHaveFocus()
})
