/*
 * Runs the token store against real files and Electron's own encryption, in a new temporary folder
 * for each test. Failures are staged by spying on single methods of `safeStorage`, so everything
 * around them, from the retries to the file's removal, is the real code.
 */
import { mkdtemp, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { safeStorage } from 'electron'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { TokenStore } from './TokenStore.ts'

const TOKENS = { accessToken: 'a secret', refreshToken: 'another', expiresAt: 1 }

let folder: string
let file: string
let store: TokenStore

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'tavrin-tokens-'))
  file = path.join(folder, 'session.bin')
  store = new TokenStore(file)
  onTestFinished(() => rm(folder, { recursive: true }))
  // A spy left by an earlier test, such as the encryption that rejects, would otherwise reach into
  // this one.
  vi.restoreAllMocks()
})

test('keeps the tokens encrypted and for this user alone', async () => {
  expect(await store.load()).toBeNull()
  expect(await readdir(folder)).toEqual([])

  await store.save(TOKENS)
  expect(await store.load()).toEqual(TOKENS)
  expect((await readFile(file)).includes('secret')).toBe(false)
  // The mask drops the bits for the file type: 0o100600 & 0o777 is 0o600.
  expect((await stat(file)).mode & 0o777).toBe(0o600)

  await writeFile(`${file}.tmp`, 'left over')
  await store.clear()
  expect(await readdir(folder)).toEqual([])
})

test('a storage that is locked for a while signs nobody out', async () => {
  await store.save(TOKENS)
  // Only the first try fails. The second, after the pause, reaches the real method.
  const decrypt = vi
    .spyOn(safeStorage, 'decryptStringAsync')
    .mockRejectedValueOnce(new Error('temporarily unavailable'))
  expect(await store.load()).toEqual(TOKENS)

  // Now all three tries fail. The null leaves the file in place, which is why the tokens are back
  // once the spy is gone.
  decrypt.mockRejectedValue(new Error('temporarily unavailable'))
  expect(await store.load()).toBeNull()
  decrypt.mockRestore()
  expect(await store.load()).toEqual(TOKENS)
})

test('a file from another machine, or with other content, signs nobody in', async () => {
  await writeFile(file, 'from another machine, and long enough to look like one of ours')
  expect(await store.load()).toBeNull()

  // This one decrypts and parses, but lacks the refresh token and the expiry, so the check of its
  // shape turns it down.
  await writeFile(file, await safeStorage.encryptStringAsync('{"accessToken":"only"}'))
  expect(await store.load()).toBeNull()
  expect(await readdir(folder)).toEqual(['session.bin'])
})

test('encrypts again when the key has changed, and starts though that fails', async () => {
  await store.save(TOKENS)
  const before = await readFile(file)
  vi.spyOn(safeStorage, 'decryptStringAsync').mockResolvedValue({
    result: JSON.stringify(TOKENS),
    shouldReEncrypt: true,
  })
  expect(await store.load()).toEqual(TOKENS)
  // The tokens are equal, so other bytes show that the file was written again.
  expect(await readFile(file)).not.toEqual(before)

  vi.spyOn(safeStorage, 'encryptStringAsync').mockRejectedValue(new Error('locked'))
  expect(await store.load()).toEqual(TOKENS)
})

test.runIf(process.platform === 'linux')('without a keyring nothing is written', async () => {
  await store.save(TOKENS)
  vi.spyOn(safeStorage, 'getSelectedStorageBackend').mockReturnValue('basic_text')
  // Saving without a keyring also removes the file of the first save, so no older tokens stay
  // behind.
  await store.save({ ...TOKENS, accessToken: 'newer' })
  expect(await readdir(folder)).toEqual([])
})
