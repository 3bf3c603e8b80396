/*
 * Feeds a file of a chosen size through the upload dialog, from a temporary folder that is removed
 * after the tests.
 */
import { mkdtempSync, rmSync, truncateSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll } from 'vitest'

const folder = mkdtempSync(path.join(tmpdir(), 'tavrin-files-'))
afterAll(() => rmSync(folder, { recursive: true }))

/** Uploads a file from the recordings screen, as a user does. */
export async function uploadFile(page: Page, title: string, bytes = 1000): Promise<void> {
  const file = path.join(folder, `${title}.mp3`)
  writeFileSync(file, '')
  // Extends the empty file with zero bytes, so that even 24,000,000 bytes needn't be built in
  // memory.
  truncateSync(file, bytes)
  // The page before has such a button, too.
  await page.getByRole('heading', { name: 'Recordings', level: 1 }).waitFor()
  // Waiting starts before the clicks, or the chooser could open unnoticed.
  const choosing = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: 'New recording' }).first().click()
  await page.getByRole('menuitem', { name: 'Upload recording' }).click()
  await (await choosing).setFiles(file)
  await page.getByRole('dialog').getByLabel('Title').fill(title)
  await page.getByRole('button', { name: 'Upload', exact: true }).click()
}
