/*
 * Builds the host and keeps the results in a cache, in folders named by a hash of the sources.
 * `buildHost` takes the folder that fits or makes it, then copies it out with the caller's port in
 * place of the built-in one. If a build fails, the newest earlier one stands in.
 */
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync } from 'node:fs'
import path from 'node:path'
import { copyBuild, listBuild } from '../copyBuild.ts'
import { buildClient } from '../start/buildClient.ts'

const root = path.resolve(import.meta.dirname, '../..')
const builds = path.join(root, 'node_modules/.cache/hosts')
const SOURCES = ['api', 'bridge', 'host', 'packages', 'runtime']
const FILES = ['locales/vi/host.json', 'package-lock.json', 'vite.config.ts', 'tools/messages.ts', 'tools/settings.ts']
const KEPT = 4

/** Changes with everything that the host is built from. */
function fingerprint(): string {
  const folders = SOURCES.flatMap((folder) =>
    readdirSync(path.join(root, folder), { recursive: true, encoding: 'utf8' }).map((name) => path.join(folder, name)),
  )
  // Sorted, since the order of a directory listing would otherwise change the hash; files with
  // "test" in their path don't count.
  const sources = folders.filter((name) => /\.(ts|json)$/.test(name) && !/test/i.test(name)).sort()
  const sum = createHash('sha1')
  for (const name of [...sources, ...FILES]) sum.update(name).update(readFileSync(path.join(root, name)))
  return sum.digest('hex')
}

/**
 * Newest first. Names with a dot, as unfinished builds have, don't match and are passed over.
 */
const byAge = () =>
  readdirSync(builds)
    .filter((name) => /^[0-9a-f]+$/.test(name))
    .map((name) => path.join(builds, name))
    .sort((a, b) => statSync(b).mtimeMs - statSync(a).mtimeMs)

/** The host for a service on this port, built only when something in it has changed. */
export async function buildHost(folder: string, port: number): Promise<void> {
  let build = path.join(builds, fingerprint())
  if (!existsSync(build)) {
    // The process id keeps builds that run at once apart, and the final name appears only when a
    // build is complete.
    const part = `${build}.${process.pid}`
    try {
      await buildClient({ folder: part, servedPages: true })
      if (!existsSync(build)) renameSync(part, build)
      // With five builds there, the oldest goes.
      for (const old of byAge().slice(KEPT)) rmSync(old, { recursive: true, force: true })
    } catch (error) {
      const earlier = existsSync(builds) && byAge()[0]
      if (!earlier) throw error
      console.error(`${String(error)}\nThe pages run on the last host that could be built.`)
      build = earlier
    } finally {
      rmSync(part, { recursive: true, force: true })
    }
  }
  copyBuild(listBuild(build, ['host']), build, folder, port)
}
