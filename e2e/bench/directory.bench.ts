/*
 * Measures how much is drawn again in the list of contacts and on a company's page, and how many
 * reads follow a changed detail. The helper drawn empties the page's shared set drawnElements,
 * runs an action and counts the matching elements, so an action must itself wait until its effect
 * shows. The requests are gathered from just before the last edit, which keeps earlier loading out
 * of that figure.
 */
import type { Page } from 'playwright-core'
import { test } from 'vitest'
import { startClient } from '../harness/index.ts'
import { watchDrawing } from '../harness/watchDrawing.ts'
import { figure } from './figure.ts'

/** How many elements of a kind an action has drawn again. */
async function drawn(page: Page, selector: string, action: () => Promise<unknown>): Promise<number> {
  await page.evaluate(() => drawnElements.clear())
  await action()
  // This tests the element itself and not its ancestors: a cell drawn inside a row doesn't count
  // for '[role=row]'.
  return page.evaluate((kind) => [...drawnElements].filter((element) => element.matches(kind)).length, selector)
}

test('contacts and companies', async () => {
  const client = await startClient()
  const page = await client.signIn()
  await watchDrawing(page)
  await page.getByRole('link', { name: 'Contacts', exact: true }).click()
  await page.getByRole('button', { name: 'Contact actions' }).first().waitFor()
  // The button can vanish between the count and the click. That click's error is dropped, and the
  // loop counts again until no button is left.
  const more = page.getByRole('main').getByRole('button', { name: 'Load more' })
  // The list may go on by itself before it is asked to.
  while ((await more.count()) > 0) await more.click({ timeout: 1000 }).catch(() => undefined)

  const opened = await drawn(page, '[role=row]', async () => {
    await page.getByRole('button', { name: 'Contact actions' }).first().click()
    await page.getByRole('menuitem', { name: 'Edit' }).waitFor()
  })
  figure('Rows drawn when the menu of one opens', opened, { atMost: 1, digits: 0 })
  await page.keyboard.press('Escape')

  await client.openLink('com.tavrinhq.desktop://senna/companies/vela')
  const name = page.getByLabel('Company name')
  await name.click()
  // This first letter turns an untouched name into a changed one. Whatever that draws once is kept
  // out of the figure, which is taken from the second letter.
  await page.keyboard.press('x')
  const typed = await drawn(page, 'main *', () => page.keyboard.press('x'))
  figure('Elements drawn by a key in a company’s name', typed, { atMost: 1, digits: 0 })
  await page.keyboard.press('Escape')

  const requests: string[] = []
  page.on('request', (request) => request.url().includes('/api/') && requests.push(request.method()))
  await page.getByRole('button', { name: 'Edit Domain' }).click()
  await page.getByRole('textbox', { name: 'Domain' }).fill('vela.test')
  await page.keyboard.press('Enter')
  await page.getByRole('link', { name: 'vela.test' }).waitFor()
  await page.waitForLoadState('networkidle')
  const reads = requests.filter((method) => method === 'GET').length
  figure('Reads after a changed detail', reads, { atMost: 2, digits: 0 })
})
