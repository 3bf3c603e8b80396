import { linkSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import { LOCAL_SERVICE_PORT } from './settings.ts'

/** The files of a build, by their paths in its folder; `true` for those that name the service's port. */
export type BuildFiles = Record<string, boolean>

export function listBuild(folder: string, parts: string[]): BuildFiles {
  const names = parts.flatMap((part) =>
    readdirSync(path.join(folder, part), { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile())
      .map((entry) => path.relative(folder, path.join(entry.parentPath, entry.name))),
  )
  const namesPort = (name: string) => readFileSync(path.join(folder, name)).includes(String(LOCAL_SERVICE_PORT))
  return Object.fromEntries(names.map((name) => [name, namesPort(name)]))
}

/** The service's address is fixed when the client is built, so each service has a copy of the build with its own. */
export function copyBuild(files: BuildFiles, from: string, to: string, port: number): void {
  for (const [name, namesPort] of Object.entries(files)) {
    const [source, target] = [path.join(from, name), path.join(to, name)]
    mkdirSync(path.dirname(target), { recursive: true })
    if (namesPort) {
      writeFileSync(target, readFileSync(source, 'utf8').replaceAll(String(LOCAL_SERVICE_PORT), String(port)))
    } else linkSync(source, target)
  }
}
