/*
 * Assembles the command and environment of the built client and spawns it, on Electron's binary if
 * there is one, else on Node through `host/start.js`. Either way the options travel as JSON in one
 * environment variable, and an IPC channel lets the caller hear when the first screen is drawn.
 */
import { spawn, type ChildProcess } from 'node:child_process'
import { readFileSync } from 'node:fs'
import path from 'node:path'
import { certificateHash } from '~/runtime/certificateHash.ts'
import { findBrowser } from '~/runtime/findBrowser.ts'
import { OPTIONS_VARIABLE, type RuntimeOptions } from '~/runtime/options.ts'
import packageFile from '../../package.json' with { type: 'json' }
import type { CertificateFiles } from '../certificate.ts'
import { LOCAL_SERVICE_PORT } from '../settings.ts'

interface ClientOptions {
  /** The folder of the built client. */
  build: string
  certificate: CertificateFiles
  /** Its binary, when the client runs on it. */
  electron?: string
  /**
   * Spread over the defaults, so a `name`, `version` or `certificate` given here wins.
   */
  runtime: Partial<RuntimeOptions> & Pick<RuntimeOptions, 'userData'>
  args: string[]
  env?: NodeJS.ProcessEnv
  /** What becomes of all that it prints. */
  output?: 'inherit' | 'pipe'
}

/** Starts the client in a process group of its own, so that Ctrl+C leaves its end to us. */
export function openClient({
  build,
  certificate,
  electron,
  runtime,
  args,
  env,
  output = 'inherit',
}: ClientOptions): ChildProcess {
  const { productName: name, version } = packageFile
  const main = path.join(build, 'host/main.js')
  // Chromium heeds this switch only together with `--user-data-dir`, so both argument lists below
  // carry one.
  const acceptCertificate = `--ignore-certificate-errors-spki-list=${certificateHash(readFileSync(certificate.cert))}`
  const localBrowser = {
    command: findBrowser(),
    args: [acceptCertificate, `--user-data-dir=${runtime.userData}-browser`, '--no-first-run'],
    port: LOCAL_SERVICE_PORT,
  }
  // The preloads must run before `main`: one replaces `shell.openExternal`, the other waits for
  // the first window.
  const command = electron
    ? [
        electron,
        ...['reportDrawn.cjs', 'openLocalPages.cjs'].flatMap((name) => [
          '--require',
          path.join(import.meta.dirname, name),
        ]),
        acceptCertificate,
        `--user-data-dir=${runtime.userData}`,
        main,
      ]
    : [process.execPath, path.join(build, 'host/start.js'), main]
  // `env` comes last and so overrides the rest; Node leaves out entries that are undefined.
  return spawn(command[0]!, [...command.slice(1), ...args], {
    stdio: ['ignore', output, output, 'ipc'],
    detached: true,
    env: {
      ...process.env,
      NODE_EXTRA_CA_CERTS: certificate.cert,
      ...(electron && { TAVRIN_LOCAL_BROWSER: JSON.stringify(localBrowser) }),
      [OPTIONS_VARIABLE]: JSON.stringify({ name, version, certificate, ...runtime }),
      ...env,
    },
  })
}
