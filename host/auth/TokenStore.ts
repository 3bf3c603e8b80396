import { rm } from 'node:fs/promises'
import { safeStorage } from 'electron'
import { Logger } from '~/bridge/logger.ts'
import { readIfPresent } from '../readIfPresent.ts'
import { writeFileAtomically } from '../writeFileAtomically.ts'
import { isStoredTokens, type StoredTokens } from './StoredTokens.ts'

const logger = new Logger('auth')

/** Without a keyring, Linux encrypts with a password that is the same on every machine. */
const hasSecretStorage = () =>
  process.platform !== 'linux' || !['basic_text', 'unknown'].includes(safeStorage.getSelectedStorageBackend())

function parse(text: string): StoredTokens | null {
  try {
    const value: unknown = JSON.parse(text)
    return isStoredTokens(value) ? value : null
  } catch {
    return null
  }
}

/** The file that keeps the user signed in, readable by this user on this machine alone. */
export class TokenStore {
  readonly #path: string

  constructor(path: string) {
    this.#path = path
  }

  async load(): Promise<StoredTokens | null> {
    const encrypted = await readIfPresent(this.#path)
    if (!encrypted) return null

    let decrypted
    try {
      decrypted = await safeStorage.decryptStringAsync(encrypted)
    } catch {
      await this.clear()
      return null
    }
    const tokens = parse(decrypted.result)
    if (tokens && decrypted.shouldReEncrypt) {
      await this.save(tokens).catch((error) => logger.error(error, 'Tokens could not be encrypted again'))
    }
    return tokens
  }

  async save(tokens: StoredTokens): Promise<void> {
    if (!hasSecretStorage()) {
      logger.info('No secret storage: the tokens are kept for this run only')
      return this.clear()
    }
    const encrypted = await safeStorage.encryptStringAsync(JSON.stringify(tokens))
    await writeFileAtomically(this.#path, encrypted, { mode: 0o600 })
  }

  async clear(): Promise<void> {
    await Promise.all([rm(this.#path, { force: true }), rm(`${this.#path}.tmp`, { force: true })])
  }
}
