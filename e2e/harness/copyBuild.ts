import { linkSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import { inject } from 'vitest'
import { LOCAL_SERVICE_PORT } from '~/tools/settings.ts'

/** The service's address is fixed when the client is built, so each service has a copy of the build with its own. */
export function copyBuild(folder: string, port: number): string {
  const build = inject('build')
  for (const [name, namesPort] of Object.entries(build.files)) {
    const [from, to] = [path.join(build.folder, name), path.join(folder, name)]
    mkdirSync(path.dirname(to), { recursive: true })
    if (namesPort) writeFileSync(to, readFileSync(from, 'utf8').replaceAll(String(LOCAL_SERVICE_PORT), String(port)))
    else linkSync(from, to)
  }
  return folder
}
