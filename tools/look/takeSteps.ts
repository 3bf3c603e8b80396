/*
 * Carries out one step on the page. Steps that point at something first look it up by the text a
 * user would see, trying again until it shows or the time is up; typing and key presses go to
 * whatever has the focus, so an earlier step has to set it.
 */
import type { Locator, Page } from 'playwright-core'
import { setTimeout as wait } from 'node:timers/promises'
import type { Step } from './options.ts'

const LIMIT = 8000
const ROLES = ['button', 'menuitem', 'option', 'tab', 'link', 'checkbox', 'switch', 'combobox', 'textbox'] as const

/** What a text names: first a control of that name, then a label, then any text. What lies on top comes first. */
async function find(page: Page, text: string): Promise<Locator> {
  if (text.startsWith('css=')) return page.locator(text).first()
  const layers = [page.locator('[role=dialog], [role=alertdialog], [role=menu], [role=listbox]'), page.locator('body')]
  const end = Date.now() + LIMIT
  while (Date.now() < end) {
    // Exactness outranks the layer: a button `Save` in the page wins over `Save as` in an open
    // menu, and the menu comes first only among equally good matches.
    for (const exact of [true, false]) {
      for (const layer of layers) {
        const candidates = [
          ...ROLES.map((role) => layer.getByRole(role, { name: text, exact })),
          layer.getByLabel(text, { exact }),
          layer.getByPlaceholder(text, { exact }),
          layer.getByText(text, { exact }),
        ]
        for (const candidate of candidates) {
          // Counting doesn't wait, so a candidate that is missing costs no time and the outer loop
          // does the waiting.
          const visible = candidate.filter({ visible: true }).first()
          if ((await visible.count()) > 0) return visible
        }
      }
    }
    await wait(100)
  }
  throw new Error(`Nothing on the page is called “${text}”`)
}

export async function takeStep(page: Page, { kind, value }: Step): Promise<unknown> {
  switch (kind) {
    case 'click':
      return (await find(page, value)).click({ timeout: LIMIT })
    case 'right-click':
      return (await find(page, value)).click({ timeout: LIMIT, button: 'right' })
    case 'hover':
      return (await find(page, value)).hover({ timeout: LIMIT })
    case 'wait':
      return find(page, value)
    case 'type':
      return page.keyboard.type(value)
    case 'press':
      return page.keyboard.press(value)
    case 'pause':
      return wait(Number(value))
    default:
      // Fails the type check when a kind is added to the steps without a case here.
      return kind satisfies never
  }
}
