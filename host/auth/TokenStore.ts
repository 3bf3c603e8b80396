import { rm } from 'node:fs/promises'
import { setTimeout } from 'node:timers/promises'
import { safeStorage } from 'electron'
import { Logger } from '~/bridge/logger.ts'
import { readIfPresent } from '../readIfPresent.ts'
import { writeFileAtomically } from '../writeFileAtomically.ts'
import { isStoredTokens, type StoredTokens } from './StoredTokens.ts'

const logger = new Logger('auth')

/** Without a keyring, Linux encrypts with a password that is the same on every machine. */
const hasSecretStorage = () =>
  process.platform !== 'linux' || !['basic_text', 'unknown'].includes(safeStorage.getSelectedStorageBackend())

const TRIES = 3
const PAUSE_MS = 500

/** The system's storage may be locked, or still starting, and answer a moment later. */
async function tryAgain<Result>(action: () => Promise<Result>, tries = TRIES): Promise<Result> {
  try {
    return await action()
  } catch (error) {
    if (tries <= 1) throw error
    await setTimeout(PAUSE_MS)
    return tryAgain(action, tries - 1)
  }
}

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
      decrypted = await tryAgain(() => safeStorage.decryptStringAsync(encrypted))
    } catch (error) {
      // The file stays: nobody can tell one of another machine from a storage that opens again by the next start.
      logger.error(error, 'Tokens could not be decrypted')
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
    const encrypted = await tryAgain(() => safeStorage.encryptStringAsync(JSON.stringify(tokens)))
    await writeFileAtomically(this.#path, encrypted, { mode: 0o600 })
  }

  async clear(): Promise<void> {
    await Promise.all([rm(this.#path, { force: true }), rm(`${this.#path}.tmp`, { force: true })])
  }
}
