/*
 * Encrypts and decrypts text with AES-256-GCM under one key, which is read from a file on each
 * call and created when first needed. Both methods rely on the same layout: 12 bytes of IV, 16 of
 * tag, then the content, so 3 bytes of text give 31.
 */
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto'
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import type Electron from 'electron'
import { options, systemFolder } from './options.ts'

const KEY_BYTES = 32
const IV_BYTES = 12
const TAG_BYTES = 16

/** A random key in a file that this user alone can read, for want of the system's keyring. */
function readKey(): Buffer {
  const file = path.join(systemFolder, 'keyring')
  try {
    return readFileSync(file)
  } catch (error) {
    // Only a missing file leads to a new key; other errors reach the caller.
    if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error
    mkdirSync(systemFolder, { recursive: true })
    const key = randomBytes(KEY_BYTES)
    // `wx` refuses to replace a file that has appeared meanwhile, since texts encrypted under its
    // key would become unreadable.
    writeFileSync(file, key, { mode: 0o600, flag: 'wx' })
    return key
  }
}

export const safeStorage = {
  getSelectedStorageBackend: () => (options.keyring ? 'gnome_libsecret' : 'basic_text'),

  async encryptStringAsync(text: string): Promise<Buffer> {
    // GCM must not see an IV twice under one key, so each text gets a new one.
    const iv = randomBytes(IV_BYTES)
    const cipher = createCipheriv('aes-256-gcm', readKey(), iv)
    const content = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()])
    return Buffer.concat([iv, cipher.getAuthTag(), content])
  },

  async decryptStringAsync(encrypted: Buffer) {
    const content = IV_BYTES + TAG_BYTES
    const decipher = createDecipheriv('aes-256-gcm', readKey(), encrypted.subarray(0, IV_BYTES))
    decipher.setAuthTag(encrypted.subarray(IV_BYTES, content))
    // `final` throws when the tag doesn't match, as with another key or changed bytes.
    const result = Buffer.concat([decipher.update(encrypted.subarray(content)), decipher.final()]).toString('utf8')
    return { result, shouldReEncrypt: false }
  },
} satisfies Partial<Electron.SafeStorage>
