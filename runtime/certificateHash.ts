import { createHash, X509Certificate } from 'node:crypto'

/** How Chromium and Electron are told to trust a certificate: the Base64 SHA-256 of its public key. */
export function certificateHash(certificate: string | Buffer): string {
  const publicKey = new X509Certificate(certificate).publicKey.export({ type: 'spki', format: 'der' })
  return createHash('sha256').update(publicKey).digest('base64')
}
