/*
 * Provokes one error in a page and one in the host, and checks that both reports arrive without
 * the confidential word.
 */
import { expect, test } from 'vitest'
import { startClient } from './harness/index.ts'

test('failures of the host and of a page are reported, without the user’s address and words', async () => {
  const client = await startClient()
  const page = await client.signIn()
  const reported = () => client.service.crashReports.received.join()

  // Thrown in a timer, the error goes uncaught in the page instead of rejecting `evaluate`. Its
  // message would quote the text.
  await page.evaluate(() => void setTimeout(() => JSON.parse('{"note": Confidential}')))
  await expect.poll(reported).toContain('"type":"SyntaxError"')
  // Until then a rejection would end the process.
  await expect.poll(() => client.run(() => process.listenerCount('unhandledRejection'))).toBe(1)
  await client.run(() => void setTimeout(() => Promise.reject(new RangeError("No room for 'C:\\Confidential.wav'"))))
  await expect.poll(reported).toContain('"type":"RangeError"')

  expect(reported()).not.toContain('Confidential')
  expect(reported().match(/"infer_ip":"never"/g)).toHaveLength(2)
})
