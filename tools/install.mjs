// Installs what a fresh clone lacks. Plain JavaScript, since it runs before any package is there.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import path from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))

const say = (text) => console.log(`> ${text}`)
const run = (command, ...args) =>
  spawnSync(command, args, { cwd: root, stdio: 'inherit', shell: process.platform === 'win32' }).status === 0

function readPackages(lockFile) {
  try {
    return JSON.parse(readFileSync(path.join(root, lockFile), 'utf8')).packages
  } catch {
    return {}
  }
}

/** Whether npm has installed every package at the version that the lock file names. */
function packagesAreCurrent() {
  const installed = readPackages('node_modules/.package-lock.json')
  return Object.entries(readPackages('package-lock.json')).every(
    ([place, { version, optional, peer, link }]) =>
      place === '' || optional || peer || link || installed[place]?.version === version,
  )
}

function installPackages() {
  if (packagesAreCurrent()) return
  say('Installing the packages')
  // A clean install would take the packages from under whatever is using them.
  const command = existsSync(path.join(root, 'node_modules')) ? 'install' : 'ci'
  if (!run('npm', command, '--prefer-offline', '--no-audit', '--no-fund', '--loglevel=error')) {
    throw new Error('The packages could not be installed.')
  }
}

async function findBrowser() {
  const { tsImport } = await import('tsx/esm/api')
  const module = await tsImport('../runtime/findBrowser.ts', import.meta.url)
  return module.findBrowser()
}

/** Debian has a Chromium among its packages, and the emoji that items have as icons. */
function installChromium() {
  say('Installing Chromium, on which the client and its tests run')
  const command = process.getuid?.() === 0 ? ['apt-get'] : ['sudo', 'apt-get']
  run(...command, 'update', '-qq')
  run(...command, 'install', '-y', '-qq', 'chromium', 'fonts-noto-color-emoji')
  // Page tests run without it, too, but slower.
  run(...command, 'install', '-y', '-qq', 'chromium-headless-shell')
}

export async function installMissing() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  if (major < 20 || (major === 20 && minor < 19) || major === 21 || (major === 22 && minor < 12)) {
    throw new Error(`Node 20.19, or 22.12 and later, is needed; this is ${process.version}.`)
  }
  installPackages()
  if (await findBrowser()) return
  if (existsSync('/etc/debian_version')) installChromium()
  if (!(await findBrowser())) {
    throw new Error('No Chromium was found. Install Chromium or Chrome, or name it in CHROMIUM_PATH.')
  }
}
