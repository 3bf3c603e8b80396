/*
 * Checks by double clicks that pressOnce, which listens on the window while the component is
 * mounted, lets a second click through to the same button but stops it on another.
 */
import { useEffect, useState } from 'react'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { pressOnce } from './pressOnce.ts'

function Sections() {
  useEffect(pressOnce, [])
  const [names, setNames] = useState(['Notes', 'Decisions', 'Tasks'])
  const [count, setCount] = useState(0)
  return (
    <>
      <button onClick={() => setCount(count + 1)}>More</button>
      <output>{count}</output>
      {names.map((name) => (
        <div key={name}>
          <button onClick={() => setNames(names.filter((other) => other !== name))}>Remove</button> {name}
        </div>
      ))}
    </>
  )
}

test('a double click presses one button twice, but not the next one that comes into its place', async () => {
  await render(<Sections />)
  await page.getByText('More').dblClick()
  await expect.element(page.getByRole('status')).toHaveTextContent('2')
  // The first click takes Notes away and Decisions moves up. The second has `detail` 2 and meets a
  // button other than the one first clicked, so it is stopped.
  await page.getByText('Remove').first().dblClick()
  await expect.element(page.getByText('Notes')).not.toBeInTheDocument()
  await expect.element(page.getByText('Decisions')).toBeVisible()
  await page.getByText('Remove').first().click()
  await expect.element(page.getByText('Decisions')).not.toBeInTheDocument()
})
