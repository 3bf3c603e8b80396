const LIFETIME = 6 * 3600 * 1000

const toHex = (bytes: ArrayBuffer) =>
  Array.from(new Uint8Array(bytes), (byte) => byte.toString(16).padStart(2, '0')).join('')

/** Addresses that are their own permission for some hours, for players and other readers that can't send a token. */
export class SignedAddresses {
  readonly #key = crypto.subtle.generateKey({ name: 'HMAC', hash: 'SHA-256' }, false, ['sign'])

  async sign(path: string, expires = Date.now() + LIFETIME): Promise<string> {
    return `${path}?expires=${expires}&signature=${await this.#signatureOf(path, expires)}`
  }

  async allows({ pathname, searchParams }: URL): Promise<boolean> {
    const expires = Number(searchParams.get('expires'))
    return expires > Date.now() && searchParams.get('signature') === (await this.#signatureOf(pathname, expires))
  }

  async #signatureOf(path: string, expires: number): Promise<string> {
    return toHex(await crypto.subtle.sign('HMAC', await this.#key, new TextEncoder().encode(`${path} ${expires}`)))
  }
}
