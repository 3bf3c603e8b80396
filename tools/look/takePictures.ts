/*
 * Drives the client's main page through each wanted page and variant and saves a picture of each
 * combination. A page is loaded, and its steps taken, only when the language or size changes; a
 * new scheme is applied to what already shows. The watcher is shared by the whole run: it tells
 * when a page has settled and collects the problems, which are printed below the picture they came
 * with and decide the result.
 */
import path from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import type { Browser, Page } from 'playwright-core'
import type { LookOptions, Variant } from './options.ts'
import { takeStep } from './takeSteps.ts'
import { watchPage, type PageWatch } from './watchPage.ts'

const ORIGIN = 'https://tavrin'

const WIDE = { width: 1280, height: 820 }
/** Windows of their own have another size than the main one. */
const WINDOWS: [start: RegExp, size: { width: number; height: number }][] = [
  [/^live\//, { width: 1120, height: 820 }],
  [/^recording-bar\//, { width: 800, height: 80 }],
]

function sizeOf(page: string, size: Variant['size']): { width: number; height: number } {
  if (size === 'narrow') return { width: 720, height: 820 }
  // Only the wide size gives way to a window's own: `live/ID` is 1120 wide here, but 720 when
  // narrow.
  if (size === 'wide') return WINDOWS.find(([start]) => start.test(page))?.[1] ?? WIDE
  // The form was checked when the options were read, so both numbers are there: `900x700` gives
  // 900 and 700.
  const [width, height] = size.split('x').map(Number)
  return { width: width!, height: height! }
}

function addressOf(page: string, workspace: string, language: string): string {
  // `kit/Button` asks for the family `Button`; plain `kit` leaves nothing after the cut and asks
  // for `all`.
  if (/^kit(\/|$)/.test(page)) {
    return `${ORIGIN}/kit.html?${new URLSearchParams({ family: page.slice(4) || 'all', language })}`
  }
  // `tasks` becomes `/senna/tasks` in the usual workspace, while `/join` stays as it is.
  return ORIGIN + (page.startsWith('/') ? page : `/${workspace}/${page}`)
}

type Open = (url: string) => void

async function load(page: Page, open: Open, watch: PageWatch, name: string, options: LookOptions, variant: Variant) {
  await page.setViewportSize(sizeOf(name, variant.size))
  await page.evaluate((language) => desktop.preferences.setLanguage(language), variant.language)
  // Listens before the page is told to go, since `open` gives nothing to wait for and the event
  // could otherwise be missed.
  const loaded = page.waitForEvent('load')
  open(addressOf(name, options.workspace, variant.language))
  await loaded
  await watch.settled()
  for (const step of options.steps) await takeStep(page, step)
  // Steps may have started requests of their own.
  if (options.steps.length > 0) await watch.settled()
}

/** Answers whether every screen came up without a fault. */
export async function takePictures(browser: Browser, open: Open, options: LookOptions, out: string): Promise<boolean> {
  const context = browser.contexts()[0]!
  const isClient = (page: Page) => page.url().startsWith(ORIGIN)
  while (!context.pages().some(isClient)) await wait(20)
  const page = context.pages().find(isClient)!
  // The window may be found before its first page has come, which would take whatever runs in it along.
  await page.waitForFunction(() => document.title === 'Tavrin')
  const watch = watchPage(page)
  let sound = true

  for (const name of options.pages) {
    // Starts empty for each page, so its first variant always loads.
    let loaded: Variant | undefined
    for (const variant of options.variants) {
      await page.evaluate((scheme) => desktop.preferences.setTheme(scheme), variant.scheme)
      if (loaded?.language !== variant.language || loaded.size !== variant.size) {
        // A failed load or step spoils the result but not the run: the picture is still taken, and
        // shows how far the page came.
        await load(page, open, watch, name, options, variant).catch((error: Error) => {
          sound = false
          console.error(`  ${error.message}`)
        })
        loaded = variant
      }
      // `settings/members` becomes `settings-members.light.en.wide`; the empty home path would
      // leave no name.
      const file = [name.replace(/[^\w-]+/g, '-').replace(/^-|-$/g, '') || 'home', ...Object.values(variant)].join('.')
      const picture = { path: path.join(out, `${file}.png`), animations: 'disabled' } as const
      await (options.part ? page.locator(options.part).first().screenshot(picture) : page.screenshot(picture))
      console.log(picture.path)
      for (const problem of watch.takeProblems()) {
        sound = false
        console.error(`  ${problem}`)
      }
    }
  }
  return sound
}
