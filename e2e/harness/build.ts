import path from 'node:path'
import type { TestProject } from 'vitest/node'
import type { Certificate } from '~/service/certificate.ts'
import { buildFolder } from '~/tools/buildFolder.ts'
import { readCertificate, type CertificateFiles } from '~/tools/certificate.ts'
import { listBuild, type BuildFiles } from '~/tools/copyBuild.ts'
import { buildClient } from '~/tools/start/buildClient.ts'

export interface Build {
  folder: string
  files: BuildFiles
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
  const { certificate, files: certificateFiles } = await readCertificate(path.join(folder, 'certificate'))
  project.provide('build', {
    folder,
    files: listBuild(folder, ['host', 'renderer']),
    certificate,
    certificateFiles,
  })
}
