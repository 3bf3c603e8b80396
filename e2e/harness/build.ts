import { readdirSync, readFileSync } from 'node:fs'
import path from 'node:path'
import type { TestProject } from 'vitest/node'
import type { Certificate } from '~/service/certificate.ts'
import { buildFolder } from '~/tools/buildFolder.ts'
import { readCertificate, type CertificateFiles } from '~/tools/certificate.ts'
import { LOCAL_SERVICE_PORT } from '~/tools/settings.ts'
import { buildClient } from '~/tools/start/buildClient.ts'

export interface Build {
  folder: string
  /** The built files, by their paths in the folder; `true` for those that name the service's port. */
  files: Record<string, boolean>
  certificate: Certificate
  certificateFiles: CertificateFiles
}

declare module 'vitest' {
  interface ProvidedContext {
    build: Build
  }
}

/** Builds the client once for all tests of a run. */
export default async function setup(project: TestProject): Promise<void> {
  // Apart from the client that `npm start` may be running meanwhile.
  const folder = path.join(buildFolder, 'test')
  await buildClient({ folder })
  const names = ['host', 'renderer'].flatMap((part) =>
    readdirSync(path.join(folder, part), { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile())
      .map((entry) => path.relative(folder, path.join(entry.parentPath, entry.name))),
  )
  const namesPort = (name: string) => readFileSync(path.join(folder, name)).includes(String(LOCAL_SERVICE_PORT))
  const { certificate, files: certificateFiles } = await readCertificate(path.join(folder, 'certificate'))
  project.provide('build', {
    folder,
    files: Object.fromEntries(names.map((name) => [name, namesPort(name)])),
    certificate,
    certificateFiles,
  })
}
