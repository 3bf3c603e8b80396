import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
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
    buildAddress: string
  }
}

async function build(): Promise<Build> {
  // Apart from the client that `npm start` may be running meanwhile.
  const folder = path.join(buildFolder, 'test')
  await buildClient({ folder })
  const { certificate, files: certificateFiles } = await readCertificate(path.join(folder, 'certificate'))
  return { folder, files: listBuild(folder, ['host', 'renderer']), certificate, certificateFiles }
}

/** Vitest would keep them to its end, and each takes the memory of a client. */
const closePageTests = ({ vitest }: TestProject) =>
  Promise.all(vitest.projects.map(({ browser }) => browser?.provider.close()))

/** Builds the client once for all tests of a run. Those that need none begin at once; the others ask for it. */
export default async function setup(project: TestProject): Promise<() => void> {
  let closing: Promise<unknown> | undefined
  const answer = build().then(
    (built) => ({ status: 200, text: JSON.stringify(built) }),
    (error: unknown) => ({ status: 500, text: String(error) }),
  )
  const server = createServer(async (_, response) => {
    // The page tests are over when the first whole client is asked for.
    if (!project.vitest.config.watch) await (closing ??= closePageTests(project))
    const { status, text } = await answer
    response.writeHead(status).end(text)
  })
  await once(server.listen(0, '127.0.0.1'), 'listening')
  project.provide('buildAddress', `http://127.0.0.1:${(server.address() as AddressInfo).port}`)
  return () => void server.close()
}
