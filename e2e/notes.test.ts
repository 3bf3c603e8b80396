import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { startClient, type Client } from './harness/index.ts'

let linh: Client
let marcus: Client
beforeAll(async () => {
  linh = await startClient()
  marcus = await startClient({ service: linh.service })
})

async function openNote(client: Client, user?: string): Promise<Page> {
  const page = await client.signIn(user)
  await client.openLink('com.tavrinhq.desktop://senna/companies/vela')
  await page.getByLabel('Notes').click()
  await page.keyboard.press('Control+End')
  return page
}

test('two people write one note, and neither loses a word, not even by closing the last window', async () => {
  const vela = linh.service.data.companies.find(({ id }) => id === 'vela')!
  vela.note = 'Reports are due on the fifth'
  const [hers, his] = [await openNote(linh), await openNote(marcus, 'marcus')]
  const write = (page: Page, text: string) => page.keyboard.type(text, { delay: 60 })

  await Promise.all([write(hers, ' of each month'), write(his, ', says Omar')])
  await expect.poll(() => vela.note).toContain('of each month')
  await expect.poll(() => vela.note).toContain('says Omar')

  await hers.keyboard.press('Control+End')
  await write(hers, '!')
  await hers.close({ runBeforeUnload: true })
  await expect.poll(() => vela.note).toMatch(/of each month.*!$/)
  expect(vela.note).toContain('says Omar')
})
