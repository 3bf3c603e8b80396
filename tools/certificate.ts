import { mkdir, writeFile } from 'node:fs/promises'
import path from 'node:path'
import { openCertificate, type Certificate } from '~/service/certificate.ts'

export interface CertificateFiles {
  cert: string
  key: string
}

/** The certificate of the local service and of the pages' origin, and files of it, which Node and the runtime read. */
export async function readCertificate(folder: string): Promise<{ certificate: Certificate; files: CertificateFiles }> {
  await mkdir(folder, { recursive: true })
  const certificate = await openCertificate(folder)
  const files = { cert: path.join(folder, 'localhost.pem'), key: path.join(folder, 'localhost.key') }
  await writeFile(files.key, certificate.key, { mode: 0o600 })
  await writeFile(files.cert, certificate.cert)
  return { certificate, files }
}
