/*
 * Checks how a name becomes a colour and an initial, what remains when a picture fails, and how
 * avatars sit in a group. The first test calls the helpers directly; the others measure or look at
 * what the browser draws.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Avatar } from './Avatar.tsx'
import { AvatarGroup, AvatarOverflow } from './AvatarGroup.tsx'
import { colorOfName, initialOf } from './color.ts'

// A missing and an empty name both give gray and a question mark. Spaces around a name don't
// count, and an emoji joined from several code points is one initial.
test.each([
  [undefined, 'gray', '?'],
  ['', 'gray', '?'],
  ['abc', 'green', 'A'],
  // Its hash is the lowest 32-bit number, whose absolute value is none.
  ['polygenelubricants', 'purple', 'P'],
  [' ada ', 'purple', 'A'],
  ['đặng', 'pink', 'Đ'],
  ['👩‍🚀 Ada', 'amber', '👩‍🚀'],
])('the name %j has the colour %s and the initial %s', (name, color, initial) => {
  expect([colorOfName(name), initialOf(name)]).toEqual([color, initial])
})

test('a picture that fails leaves the initial', async () => {
  await render(<Avatar name="Mai" src="data:image/png;base64,AAAA" />)
  await expect.element(page.getByText('M')).toBeVisible()
  // Gives the picture time to fail, so that the last check sees the settled state and not the one
  // while loading.
  await new Promise((done) => setTimeout(done, 100))
  expect(page.getByRole('img').elements()).toEqual([])
  await expect.element(page.getByText('M')).toBeVisible()
})

test('avatars of a group overlap and share its size', async () => {
  await render(
    <AvatarGroup size="sm">
      <Avatar name="Mai" />
      <Avatar name="Otto" />
      <AvatarOverflow>+12</AvatarOverflow>
    </AvatarGroup>,
  )
  // The initial sits in a span within the avatar's span. The selector climbs to the one directly
  // inside the group's `div`, which is the whole avatar.
  const box = (text: string) => page.getByText(text).element().closest('div > span')!.getBoundingClientRect()
  const [first, second, overflow] = [box('M'), box('O'), box('+12')]
  // A positive difference means that the next avatar starts 6px before this one ends.
  expect(first.right - second.left).toBe(6)
  expect(second.right - overflow.left).toBe(6)
  expect(overflow.height).toBe(first.height)
  expect(overflow.width).toBeGreaterThan(first.width)
})
