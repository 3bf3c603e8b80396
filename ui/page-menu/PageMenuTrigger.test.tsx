/*
 * Renders the page menu's trigger with the real message catalogues, once per language, and follows
 * it from focus to open menu. The accessible name is checked along with the behaviour, because the
 * button shows just an icon.
 */
import { setupI18n } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import { MESSAGE_CATALOGS } from 'virtual:catalogues/pages'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem } from '../menu/DropdownMenu.tsx'
import { PageMenuTrigger } from './PageMenuTrigger.tsx'

// Each row holds a locale and the full label expected in it; %s in the title takes the locale. The
// page's own name stays untranslated in both.
test.each([
  ['en', 'More options for Weekly sync'],
  ['vi', 'Tùy chọn khác cho Weekly sync'],
])('the trigger names its page in %s and opens the menu', async (locale, name) => {
  const i18n = setupI18n({ locale, messages: MESSAGE_CATALOGS })
  await render(
    <I18nProvider i18n={i18n}>
      <DropdownMenu>
        <PageMenuTrigger name="Weekly sync" />
        <DropdownMenuContent>
          <DropdownMenuItem>Rename</DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
    </I18nProvider>,
  )
  const trigger = page.getByRole('button', { name })
  await userEvent.tab()
  await expect.element(trigger).toHaveFocus()
  // While the button has the focus, its label can also be read on the page.
  await expect.element(page.getByText(name)).toBeVisible()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('menuitem', { name: 'Rename' })).toHaveFocus()
  // The visible label has to go once the menu is open, so that it doesn't stand beside the
  // entries.
  await expect.element(page.getByText(name)).not.toBeInTheDocument()
})
