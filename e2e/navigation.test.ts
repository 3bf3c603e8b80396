/*
 * Drives one signed-in client through its sidebar, keyboard, chat panel and window sizes, and
 * checks where the user lands, what has the focus and what is drawn again. The tests share
 * `client` and `page` and run in order, each from the path and window size that the one before it
 * left. A test that opens the chat or narrows the window therefore puts that right at its end.
 * `expectPage` is the common check of title, path and marked entries.
 */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { startClient, type Client } from './harness/index.ts'
import { drawnBy, watchDrawing } from './harness/watchDrawing.ts'

let client: Client
let page: Page
beforeAll(async () => {
  client = await startClient()
  page = await client.signIn()
})

const path = () => new URL(page.url()).pathname
/** The names of the marked entries, without their emoji. */
const marked = async () =>
  (await page.locator('nav:visible [data-active]').allInnerTexts()).map((text) => text.split('\n').at(-1))
/** An entry of the sidebar. */
const link = (name: string) => page.locator('nav:visible').getByRole('link', { name, exact: true })
/**
 * Resizes the real window through the browser's protocol and returns once the page has the new
 * width. Only the width is waited for, so a check that depends on the height must poll for itself.
 */
async function resize(width: number, height = 800): Promise<void> {
  const system = await page.context().newCDPSession(page)
  const { windowId } = await system.send('Browser.getWindowForTarget')
  await system.send('Browser.setWindowBounds', { windowId, bounds: { width, height } })
  await expect.poll(() => page.evaluate(() => innerWidth)).toBe(width)
}

async function expectPage(expectedPath: string, title: string, marks: string[]): Promise<void> {
  // The title is polled first because a navigation takes time. The path is then read just once,
  // and relies on the title having changed.
  await expect.poll(() => page.title()).toBe(`${title} | Tavrin`)
  expect(path()).toBe(expectedPath)
  await expect.poll(marked).toEqual(marks)
}

test('links, going back, a reload and a link from outside land where they should', async () => {
  await expectPage('/senna', 'Home', ['Home'])
  await link('Tasks').click()
  await link('Patient portal 2.0').click()
  await expectPage('/senna/projects/portal', 'Patient portal 2.0', ['Projects', 'Patient portal 2.0'])
  await page.getByRole('main').getByRole('link', { name: 'Projects' }).click()
  await expectPage('/senna/projects', 'Projects', ['Projects'])

  await page.reload()
  await expectPage('/senna/projects', 'Projects', ['Projects'])
  // The history is home, tasks, portal, projects. Two steps back from projects pass the portal and
  // end at the tasks, which also shows that the reload kept the history.
  await page.getByRole('button', { name: 'Go back' }).click()
  await page.getByRole('button', { name: 'Go back' }).click()
  await expectPage('/senna/tasks', 'Tasks', ['Tasks'])
  await client.openLink('com.tavrinhq.desktop://senna/files/doc-handbook')
  await expectPage('/senna/files/doc-handbook', 'Handbook', ['Handbook'])
  // The link from outside was opened in the window that was there, not in a second one.
  expect(client.windows).toHaveLength(1)
})

const focused = () =>
  page.evaluate(() => document.activeElement!.getAttribute('aria-label') ?? document.activeElement!.textContent)

async function tabTo(name: string, key = 'Tab'): Promise<void> {
  // The key is pressed before the focus is read, so an element that already has it is not found at
  // once. The limit of 60 turns an element out of reach into a clear error instead of an endless
  // loop.
  for (let stop = 0; stop < 60; stop += 1) {
    await page.keyboard.press(key)
    if ((await focused()) === name) return
  }
  throw new Error(`Tab never came to “${name}”`)
}

test('the keyboard alone is enough', async () => {
  await page.keyboard.press('F6')
  await tabTo('Booking pages', 'ArrowDown')
  await page.keyboard.press('Enter')
  await expectPage('/senna/booking-pages', 'Booking pages', ['Booking pages'])
  // One goes on in the page, and not in the sidebar.
  expect(await page.evaluate(() => document.activeElement!.tagName)).toBe('MAIN')

  await tabTo('Ask Tavrin')
  await page.keyboard.press('Space')
  const chat = page.getByRole('complementary', { name: 'Tavrin AI' })
  await chat.getByRole('button', { name: 'Close' }).waitFor()
  // It lies before the button that opens it.
  await tabTo('Resize chat panel', 'Shift+Tab')
  const width = async () => (await chat.boundingBox())!.width
  const before = await width()
  // The handle is on the left edge of the panel, so moving it left makes the panel wider.
  await page.keyboard.press('ArrowLeft')
  await expect.poll(width).toBeGreaterThan(before)
  await tabTo('Close')
  await page.keyboard.press('Escape')
  await chat.waitFor({ state: 'detached' })
  // Closing gives the focus back to the button that opened the chat, so that a keyboard user does
  // not lose the place.
  await expect.poll(focused).toBe('Ask Tavrin')
})

test('the chat keeps the width that the user gave it, beside the page or over it', async () => {
  await resize(1600)
  const toggle = page.getByRole('button', { name: 'Ask Tavrin' })
  const docked = page.locator('#chat')
  const width = async () => Math.round((await docked.boundingBox())!.width)
  const stored = () => page.evaluate(() => localStorage.getItem('chat-panel-width'))
  // A stored width of 641 is not taken over: the panel opens at 400.
  await page.evaluate(() => localStorage.setItem('chat-panel-width', '641'))
  await toggle.click()
  expect(await width()).toBe(400)
  await expect.poll(focused).toBe('Message')

  const grip = (await page.getByRole('separator', { name: 'Resize chat panel' }).boundingBox())!
  await page.mouse.move(grip.x + 3, 300)
  await page.mouse.down()
  // From 3 right of the grip's edge to 97 left of it is 100 to the left, which makes 500 of the
  // 400.
  await page.mouse.move(grip.x - 97, 300, { steps: 4 })
  await page.mouse.up()
  expect(await width()).toBe(500)
  // Dragging must not take the focus from the message field.
  expect(await focused()).toBe('Message')
  await expect.poll(stored).toBe('500')

  await resize(1400)
  await expect.poll(width).toBe(500)
  await toggle.click()
  // The window changes while the chat is closed, so the width has to outlast both the closing and
  // the resize.
  await resize(1300)
  await toggle.click()
  await expect.poll(width).toBe(500)
  await resize(900, 520)
  const floating = page.getByRole('dialog', { name: 'Tavrin AI' })
  // Under the title bar, which takes all clicks to move the window.
  await expect.poll(async () => (await floating.boundingBox())?.y).toBeGreaterThan(44)
  await resize(1600)
  await expect.poll(width).toBe(500)
  // The time as a floating dialog must not have overwritten the width that the user chose.
  expect(await stored()).toBe('500')

  await link('Tavrin AI').click()
  await docked.waitFor({ state: 'detached' })
  // The panel gives way to the chat's own page and comes back without a click, so it counts as
  // open all the while.
  await link('Tasks').click()
  expect(await width()).toBe(500)
  await toggle.click()
  await docked.waitFor({ state: 'detached' })
})

test('in a narrow window the sidebar is a sheet that a navigation closes', async () => {
  await resize(720)
  const open = page.getByRole('button', { name: 'Expand sidebar' })
  await open.click()
  const sheet = page.getByRole('dialog', { name: 'Workspace' })
  await sheet.getByRole('link', { name: 'Companies' }).click()
  await sheet.waitFor({ state: 'hidden' })
  await expect.poll(path).toBe('/senna/companies')
  await expect.poll(() => page.evaluate(() => document.activeElement!.tagName)).toBe('MAIN')
  await open.click()
  // To where the user is already.
  await sheet.getByRole('link', { name: 'Companies' }).click()
  // The path does not change this time, so the sheet cannot depend on a change of path to close.
  await sheet.waitFor({ state: 'hidden' })
  await open.click()
  // Without this wait Escape could come before the sheet is open, and the check for hidden would
  // pass at once.
  await sheet.waitFor()
  await page.keyboard.press('Escape')
  await sheet.waitFor({ state: 'hidden' })
  // The next test looks for its links in a visible sidebar, which a narrow window does not show.
  await resize(1280)
})

test('a navigation draws nothing of the frame again but the entries that it marks', async () => {
  await watchDrawing(page)
  await link('Patient portal 2.0').waitFor()
  for (const area of ['Tasks', 'Recordings', 'Contacts']) {
    // Hovering draws too. It is done ahead of the click, so that its drawing is over before the
    // measuring begins.
    await link(area).hover()
    // What the sidebar still loads is drawn, and so is that the pointer has scrolled it.
    await expect.poll(async () => (await drawnBy(page, () => page.waitForTimeout(600))).frame).toBe(0)
    const { frame, needless } = await drawnBy(page, async () => {
      await link(area).click()
      await expect.poll(marked).toEqual([area])
    })
    // Guards the next check: if the hook noted nothing at all, `needless` would be empty as well.
    expect(frame).toBeGreaterThan(0)
    expect(needless).toEqual([])
  }

  await link('How we write').click()
  await expect.poll(marked).toEqual(['How we write'])
  const { needless } = await drawnBy(page, async () => {
    await link('Retrospectives').click()
    await expectPage('/senna/files/doc-retrospectives', 'Retrospectives', ['Retrospectives'])
  })
  // Only entries of files are judged here. Each element is cut to its first 80 characters, so the
  // address has to stand within them to be found.
  expect(needless.filter((element) => element.includes('/senna/files/'))).toEqual([])
})
