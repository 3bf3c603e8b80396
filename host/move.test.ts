/*
 * Checks when `move` tries again and when it gives up, with `rename` mocked and the pauses real.
 */
import { rename } from 'node:fs/promises'
import { expect, test, vi } from 'vitest'
import { move } from './move.ts'

vi.mock('node:fs/promises', () => ({ rename: vi.fn() }))

const failure = (code: string) => Object.assign(new Error(code), { code })

test('a file that another program reads is moved once that has ended; other failures show at once', async () => {
  // Two failures, then the mock's plain success: three calls.
  vi.mocked(rename).mockRejectedValueOnce(failure('EPERM')).mockRejectedValueOnce(failure('EBUSY'))
  await move('a', 'b')
  expect(rename).toHaveBeenCalledTimes(3)

  // The reset also clears the call count.
  vi.mocked(rename).mockReset().mockRejectedValue(failure('ENOENT'))
  await expect(move('a', 'b')).rejects.toThrow('ENOENT')
  expect(rename).toHaveBeenCalledTimes(1)

  // Patience of 1000 ms in pauses of 50 ms means 21 attempts before the error comes through.
  vi.mocked(rename).mockRejectedValue(failure('EACCES'))
  await expect(move('a', 'b')).rejects.toThrow('EACCES')
})
