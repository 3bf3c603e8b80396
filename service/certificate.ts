import { X509Certificate } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import { generate } from 'selfsigned'

export interface Certificate {
  cert: string
  key: string
}

const YEAR = 365 * 24 * 3600 * 1000

/** A certificate for the service's own names. */
async function createCertificate(): Promise<Certificate> {
  const { cert, private: key } = await generate([{ name: 'commonName', value: 'localhost' }], {
    algorithm: 'sha256',
    keyType: 'ec',
    notAfterDate: new Date(Date.now() + YEAR),
    extensions: [
      {
        name: 'subjectAltName',
        altNames: [
          { type: 2, value: 'localhost' },
          { type: 2, value: '*.localhost' },
          { type: 7, ip: '127.0.0.1' },
        ],
      },
    ],
  })
  return { cert, key }
}

/** The folder's certificate, so that a browser that was told to trust it does so after a restart too. */
export async function openCertificate(folder: string): Promise<Certificate> {
  const file = path.join(folder, 'certificate.json')
  if (existsSync(file)) {
    const certificate = JSON.parse(readFileSync(file, 'utf8')) as Certificate
    if (Date.parse(new X509Certificate(certificate.cert).validTo) > Date.now()) return certificate
  }
  const certificate = await createCertificate()
  writeFileSync(file, JSON.stringify(certificate), { mode: 0o600 })
  return certificate
}
