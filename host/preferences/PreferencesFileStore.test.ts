/*
 * Runs the preferences store on a real file in a temporary folder, with Electron's language and
 * login item calls mocked. `load` builds a new store each time, so calling it twice in a test
 * stands for two starts of the application. `stored` reads the file itself, to tell what was saved
 * from what `get` reports.
 */
import { mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { app } from 'electron'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { PreferencesFileStore } from './PreferencesFileStore.ts'

/**
 * What a first start writes. `openAtLogin` is absent, because the file never holds it.
 */
const DEFAULTS = { language: 'en', theme: 'system', lastWorkspaceId: null, meetingDetection: true }

let folder: string
let file: string

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'tavrin-preferences-'))
  file = path.join(folder, 'preferences.json')
  onTestFinished(() => rm(folder, { recursive: true }))
  // Undoes the spies of the previous test, and so has to come before the language is mocked.
  vi.restoreAllMocks()
  vi.spyOn(app, 'getPreferredSystemLanguages').mockReturnValue(['en-GB'])
})

async function load() {
  const preferences = new PreferencesFileStore(file)
  await preferences.load()
  return preferences
}

const stored = async (): Promise<unknown> => JSON.parse(await readFile(file, 'utf8'))

// The system's order decides: `fr` isn't offered, so `vi` wins over the later `en`. Region and
// case don't count, and `en` is used when nothing matches.
test.each([
  [['fr-FR', 'vi-VN', 'en-US'], 'vi'],
  [['EN-gb', 'vi'], 'en'],
  [['de-DE'], 'en'],
])('a system in %o starts in %s', async (languages, language) => {
  vi.mocked(app.getPreferredSystemLanguages).mockReturnValue(languages)
  expect((await load()).get().language).toBe(language)
  expect(await stored()).toEqual({ ...DEFAULTS, language })
})

test('the first start of an installed application turns the login item on, and no later one', async () => {
  // Plays the operating system's part: the value outlives each store, as a login item outlives a
  // run.
  let openAtLogin = false
  vi.spyOn(app, 'getLoginItemSettings').mockImplementation(
    () => ({ openAtLogin }) as ReturnType<typeof app.getLoginItemSettings>,
  )
  vi.spyOn(app, 'setLoginItemSettings').mockImplementation((settings) => void (openAtLogin = settings.openAtLogin!))
  const { isPackaged } = app
  // Unpackaged runs leave the login item alone, so the test has to pass for an installed
  // application.
  Object.assign(app, { isPackaged: true })
  onTestFinished(() => void Object.assign(app, { isPackaged }))

  const preferences = await load()
  expect(preferences.get().openAtLogin).toBe(true)
  preferences.setOpenAtLogin(false)
  // The first load left a file, so this one counts as a later start and doesn't switch the item on
  // again.
  expect((await load()).get().openAtLogin).toBe(false)
  expect(await stored()).toEqual(DEFAULTS)
})

test('a login item that is switched off in the Task Manager of Windows starts nothing', async () => {
  // On Windows the state is read from `executableWillLaunchAtLogin`, which here contradicts
  // `openAtLogin`.
  vi.spyOn(process, 'platform', 'get').mockReturnValue('win32')
  vi.spyOn(app, 'getLoginItemSettings').mockReturnValue({
    openAtLogin: true,
    executableWillLaunchAtLogin: false,
  } as ReturnType<typeof app.getLoginItemSettings>)
  expect((await load()).get().openAtLogin).toBe(false)
})

// An invalid theme costs only itself, while the valid values beside it are kept. `null` is valid
// JSON but no object, so it counts as empty.
test.each([
  ['{"theme":"sepia","language":"vi","meetingDetection":false,"more":1}', { language: 'vi', meetingDetection: false }],
  ['not JSON', {}],
  ['null', {}],
])('takes from "%s" what is valid and leaves the file', async (text, valid) => {
  await writeFile(file, text)
  const preferences = await load()
  expect(preferences.get()).toMatchObject({ ...DEFAULTS, ...valid })
  // Loading writes only when there is no file, so even a broken one stays as it was.
  expect(await readFile(file, 'utf8')).toBe(text)
})

test('announces each change and ends with the latest on disk', async () => {
  const preferences = await load()
  const themes: string[] = []
  preferences.on('change', ({ theme }) => themes.push(theme))
  // The three calls overlap: each changes the memory and announces it at once, while the writes
  // queue up.
  await Promise.all([preferences.setTheme('dark'), preferences.setLastWorkspaceId('w1'), preferences.setTheme('light')])
  // An event carries all preferences, so the change of workspace repeats `dark`.
  expect(themes).toEqual(['dark', 'dark', 'light'])
  expect(await stored()).toEqual({ ...DEFAULTS, theme: 'light', lastWorkspaceId: 'w1' })
  expect(await readdir(folder)).toEqual(['preferences.json'])
})
