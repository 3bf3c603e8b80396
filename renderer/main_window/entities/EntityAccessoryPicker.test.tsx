/*
 * Runs the entity icon picker in a browser against a fake service, and checks both what is shown
 * and what is sent. `renderPicker` mounts it for a given entity and returns the recorded requests
 * and the replaceable answers, which lets a test turn an accepted update into a refusal.
 */
import { expect, onTestFinished, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { Accessory, Entity } from '~/api/index.ts'
import { createFakeDesktop } from '../core/testing/fakeDesktop.ts'
import { createFakeService, refusal, type ServiceRequest } from '../core/testing/fakeService.ts'
import { TestProviders } from '../core/testing/TestProviders.tsx'
import { loadAndActivate } from '../core/locale/locale.ts'
import { ACCESSORY_EMOJI, EMOJI_SHORTCODES } from './accessoryEmoji.ts'
import { resolveEmojiData } from './emojiData.ts'
import { EntityAccessoryPicker } from './EntityAccessoryPicker.tsx'

/**
 * The cast lets the fixture have just these fields; a component that reads another one gets
 * undefined here.
 */
const entity = (accessory: Accessory | null, can_update = true) =>
  ({ id: 'e1', workspace_id: 'w1', accessory, primary_type: 'company', capabilities: { can_update } }) as Entity

const rocket: Accessory = { type: 'emoji', emoji: 'rocket' }

async function renderPicker(shown: Entity) {
  // Answers like a service that accepts the update: the entity with the sent fields laid over it.
  const service = createFakeService({ updateEntity: ({ body }: ServiceRequest) => ({ ...shown, ...(body as object) }) })
  const { container } = await render(
    <TestProviders host={createFakeDesktop()} client={service.client}>
      <EntityAccessoryPicker entity={shown} type="company" />
    </TestProviders>,
  )
  return { ...service, container }
}

/**
 * Locators look for their element each time they are used, so they can be made here before
 * anything is rendered.
 */
const button = page.getByRole('button', { name: 'Change icon' })
const search = page.getByPlaceholder('Search emoji')

test('an emoji is found by its name with the keyboard alone, and saved', async () => {
  const { requests } = await renderPicker(entity(null))
  await button.click()
  await expect.element(search).toHaveFocus()
  expect(page.getByRole('button', { name: 'Remove' }).elements()).toEqual([])
  await userEvent.keyboard('no such thing')
  await expect.element(page.getByText('No emoji found')).toBeVisible()
  await search.fill('')
  // Quicker than it is found.
  await userEvent.keyboard('seedling{Enter}')
  // Polled, because the panel holds Enter back until the search has caught up with the text, and
  // only then is an emoji chosen.
  await expect.poll(() => requests).toHaveLength(1)
  expect(requests[0]).toMatchObject({ id: 'updateEntity', body: { accessory: { type: 'emoji', emoji: 'seedling' } } })
  await expect.element(search).not.toBeInTheDocument()
  await expect.element(button).toHaveFocus()
})

test('a search shows its best matches, however far the emoji were scrolled', async () => {
  await renderPicker(entity(null))
  await button.click()
  await expect.element(page.getByText('😀', { exact: true })).toBeVisible()
  const viewport = document.querySelector('[frimousse-viewport]')!
  viewport.scrollTop = 3000
  // Scrolled far enough, the first emoji is no longer in the document. Waiting for that proves the
  // scroll took effect before the search has to undo it.
  await expect.element(page.getByText('😀', { exact: true })).not.toBeInTheDocument()
  await userEvent.keyboard('face')
  await expect.element(page.getByText('😀', { exact: true })).toBeInViewport()
})

test('an icon can be taken away; a refusal says so', async () => {
  const { requests, answers } = await renderPicker(entity(rocket))
  // Replaces the accepting answer before the click that sends the update.
  answers.updateEntity = () => refusal('forbidden_action', 403)
  await expect.element(button).toHaveTextContent('🚀')
  await button.click()
  await page.getByRole('button', { name: 'Remove' }).click()
  await expect.element(page.getByText("Couldn't change icon").first()).toBeVisible()
  // Removal is sent as an explicit null, not as a missing field.
  expect(requests[0]?.body).toEqual({ accessory: null })
})

test('who may not change it sees the emoji alone, or nothing', async () => {
  const { container } = await renderPicker(entity(rocket, false))
  expect(container.textContent).toBe('🚀')
  expect((await renderPicker(entity(null, false))).container.innerHTML).toBe('')
  // Looks through the whole page and so covers both renders above.
  expect(button.elements()).toEqual([])
})

test('the picker speaks Vietnamese, and offers only what can be stored', async () => {
  loadAndActivate({ en: {}, vi: {} }, 'vi')
  // The language is shared state, so it is set back even if the test fails; later tests look for
  // English labels.
  onTestFinished(() => void loadAndActivate({ en: {}, vi: {} }, 'en'))
  await renderPicker(entity(null))
  await page.getByRole('button').click()
  await userEvent.keyboard('tên lửa')
  await expect.element(page.getByText('🚀', { exact: true })).toBeVisible()

  const { emojis } = await resolveEmojiData('en', {})
  // Guards the next check, which an empty list would pass.
  expect(emojis.length).toBeGreaterThan(1800)
  // Takes each emoji to its shortcode and back. One that has no shortcode, or whose shortcode
  // stands for a different emoji, would remain in the list and fail the test.
  expect(emojis.filter(({ emoji }) => ACCESSORY_EMOJI.get(EMOJI_SHORTCODES.get(emoji)!) !== emoji)).toEqual([])
})
