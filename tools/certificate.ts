import { X509Certificate } from 'node:crypto'
import { mkdir, readFile, writeFile } from 'node:fs/promises'
import path from 'node:path'
import { createCertificate } from '~/service/certificate.ts'

export interface CertificateFiles {
  cert: string
  key: string
}

const MONTH = 30 * 24 * 3600 * 1000

async function lastsLongEnough(file: string): Promise<boolean> {
  const content = await readFile(file).catch(() => null)
  return content !== null && Date.parse(new X509Certificate(content).validTo) > Date.now() + MONTH
}

/** The certificate of the local service and of the pages' origin, made once and kept in the folder. */
export async function readCertificate(folder: string): Promise<CertificateFiles> {
  const files = { cert: path.join(folder, 'localhost.pem'), key: path.join(folder, 'localhost.key') }
  if (await lastsLongEnough(files.cert)) return files
  const { cert, key } = await createCertificate()
  await mkdir(folder, { recursive: true })
  await writeFile(files.key, key, { mode: 0o600 })
  await writeFile(files.cert, cert)
  return files
}
