import { expect, test } from 'vitest'
import { startClient } from './harness/index.ts'

test('signs in through the browser and stays signed in', async () => {
  const client = await startClient()
  const page = await client.signIn()
  expect(await page.evaluate(() => desktop.auth.getStatus())).toBe('signedIn')
  await client.quit()
  const later = await client.restart()
  const again = await later.page()
  await expect.poll(() => again.evaluate(() => desktop.auth.getStatus())).toBe('signedIn')
})
