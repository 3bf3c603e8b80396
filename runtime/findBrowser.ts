/*
 * Lists the paths where a Chromium may be and returns the first that can be executed, or
 * `undefined`. Each call searches `PATH` and the disk again.
 */
import { accessSync, constants } from 'node:fs'
import path from 'node:path'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome', 'msedge']

const PLACES: Partial<Record<NodeJS.Platform, string[]>> = {
  darwin: [
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    '/Applications/Chromium.app/Contents/MacOS/Chromium',
    '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
  ],
  win32: ['ProgramFiles', 'ProgramFiles(x86)', 'LocalAppData'].flatMap((folder) =>
    [
      'Google/Chrome/Application/chrome.exe',
      'Chromium/Application/chrome.exe',
      'Microsoft/Edge/Application/msedge.exe',
    ].map((file) => path.join(process.env[folder] ?? '', file)),
  ),
}

/**
 * On Windows Node has no execute permission to check, so there this only tells whether the file
 * can be found.
 */
function isExecutable(file: string): boolean {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** The installed Chromium: the one that CHROMIUM_PATH names, or the first in the usual places, `preferred` before others. */
export function findBrowser(...preferred: string[]): string | undefined {
  // Folders count before names: with a `PATH` of `/a:/b`, `/a/msedge` is found before
  // `/b/chromium`.
  const onPath = (process.env.PATH ?? '')
    .split(path.delimiter)
    .flatMap((folder) => [...preferred, ...NAMES].map((name) => path.join(folder, name)))
  // An unset CHROMIUM_PATH is skipped as an empty string, and one that can't be executed gives way
  // to the search.
  return [process.env.CHROMIUM_PATH ?? '', ...onPath, ...(PLACES[process.platform] ?? [])].find(
    (file) => file && isExecutable(file),
  )
}
