/*
 * Opens the select as a filter, narrows the list by typing and chooses with the keyboard, checking
 * the names on offer and the value reported.
 */
import { i18n } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { Language } from '~/bridge/index.ts'
import { AppLanguageSelect } from './AppLanguageSelect.tsx'
import { loadAndActivate } from './locale.ts'

test('a workspace language is found by its name, however it is written', async () => {
  // With empty catalogues the labels appear in their source English.
  loadAndActivate({ en: {}, vi: {} })
  const onValueChange = vi.fn<(language: Language | null) => void>()
  await render(
    <I18nProvider i18n={i18n}>
      <AppLanguageSelect intent="filter" value="en" onValueChange={onValueChange} />
    </I18nProvider>,
  )
  await page.getByRole('combobox', { name: 'Language' }).click()
  const names = () =>
    page
      .getByRole('option')
      .elements()
      .map((option) => option.textContent)
  await expect.poll(names).toEqual(['Any language', 'English', 'Vietnamese'])
  // Nothing is clicked first, so the open list must have put the focus in its search field. The
  // leading space and the capitals must not matter.
  await userEvent.keyboard(' VIET')
  await expect.poll(names).toEqual(['Vietnamese'])
  await userEvent.keyboard('{Enter}')
  // Exactly one call: neither opening nor searching may report a value.
  expect(onValueChange.mock.calls).toEqual([['vi']])
})
