import { execFile } from 'node:child_process'
import { rm } from 'node:fs/promises'
import path from 'node:path'
import { promisify } from 'node:util'

/** The names come in the environment, where nothing in them can be taken for a command. */
const SCRIPT = `
$ErrorActionPreference = 'Stop'
$own = Get-AuthenticodeSignature -LiteralPath $env:TAVRIN_RUNNING_PROGRAM
$new = Get-AuthenticodeSignature -LiteralPath $env:TAVRIN_NEW_PROGRAM
if ($new.Status -ne 'Valid' -or $new.SignerCertificate.Subject -ne $own.SignerCertificate.Subject) { exit 1 }
`

/**
 * The installer on Windows unpacks a downloaded version beside the running one without looking at its signature. Has
 * Windows do that, and takes away what isn't signed by the publisher of the running version, so that it isn't started
 * again. By then the installer has already had it set itself up: only packages of the newer kind are verified before
 * anything of them runs.
 */
export async function verifyWindowsUpdate(version: string): Promise<void> {
  // Packages of the newer kind are verified by Windows itself.
  if (process.windowsStore) return
  if (!/^\d[\w.+-]*$/.test(version)) throw new Error('The update names no version')
  const running = process.execPath
  const folder = path.join(path.dirname(running), '..', `app-${version}`)
  const powerShell = path.join(process.env.SystemRoot ?? '', 'System32/WindowsPowerShell/v1.0/powershell.exe')
  try {
    await promisify(execFile)(powerShell, ['-NoProfile', '-NonInteractive', '-Command', SCRIPT], {
      env: {
        ...process.env,
        // Modules of a newer PowerShell would keep this one from loading its own.
        PSModulePath: '',
        TAVRIN_RUNNING_PROGRAM: running,
        TAVRIN_NEW_PROGRAM: path.join(folder, path.basename(running)),
      },
      windowsHide: true,
    })
  } catch (cause) {
    await rm(folder, { recursive: true, force: true, maxRetries: 5 })
    throw new Error('The signature of the update could not be verified', { cause })
  }
}
