/*
 * Drives one row through both ways to its actions, the secondary press and the button, in a real
 * browser. Both get the same render function, but each mounts its own `Actions` once it first
 * opens. The steps build on each other: focus left by one is where the next key press lands.
 */
import { useState } from 'react'
import { createPortal } from 'react-dom'
import { setupI18n } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Button } from '../button/Button.tsx'
import { Dialog, DialogPopup, DialogTitle } from '../dialog/Dialog.tsx'
import { Item } from '../item/Item.tsx'
import { ActionContextMenu, ActionMenu, type RenderActions, type RenderMenu } from './ActionMenu.tsx'

const i18n = setupI18n({ locale: 'en', messages: { en: {} } })
/**
 * Counts renders of `Actions`, so no call means that its hooks haven't run.
 */
const mounted = vi.fn<() => void>()

/**
 * Holds the dialog's state outside the menu's entries, so the dialog can stay when the menu
 * closes.
 */
function Actions({ menu, onRename }: { menu: RenderMenu; onRename: () => void }) {
  const [isDeleting, setDeleting] = useState(false)
  mounted()
  return (
    <>
      {menu([
        { key: 'rename', label: 'Rename', onClick: onRename },
        { key: 'move', label: 'Move to', items: [{ key: 'archive', label: 'Archive', onClick: onRename }] },
        { key: 'delete', label: 'Delete', variant: 'danger', separated: true, onClick: () => setDeleting(true) },
      ])}
      <Dialog open={isDeleting} onOpenChange={setDeleting}>
        <DialogPopup>
          <DialogTitle>Delete?</DialogTitle>
        </DialogPopup>
      </Dialog>
    </>
  )
}

test('a row offers its actions by secondary press and by button, without hearing what happens in the menu', async () => {
  // Another try begins anew.
  mounted.mockClear()
  const onOpen = vi.fn<() => void>()
  const onRename = vi.fn<() => void>()
  const actions: RenderActions = (menu) => <Actions menu={menu} onRename={onRename} />
  await render(
    <I18nProvider i18n={i18n}>
      <ActionContextMenu actions={actions}>
        <Item variant="card" hoverable onClick={onOpen}>
          Weekly sync
          <ActionMenu label="Recording actions" actions={actions} />
          {createPortal(<p>Options of a select</p>, document.body)}
        </Item>
      </ActionContextMenu>
      <Button>Elsewhere</Button>
    </I18nProvider>,
  )
  // The paragraph is in the body, but React's events rise from it to the row, which has to ignore
  // targets outside its own element.
  await page.getByText('Options of a select').click({ button: 'right' })
  expect(mounted).not.toHaveBeenCalled()
  const row = page.getByText('Weekly sync')
  const entry = (name: string) => page.getByRole('menuitem', { name })

  await row.click({ button: 'right', position: { x: 60, y: 10 } })
  await expect.element(entry('Rename')).toBeVisible()
  const [menu, area] = [page.getByRole('menu'), row].map((each) => each.element().getBoundingClientRect())
  // A precision of -1 accepts a difference below 5 pixels.
  expect(menu!.left - area!.left).toBeCloseTo(60, -1)
  await entry('Rename').click()
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument()
  expect(onRename).toHaveBeenCalledTimes(1)

  const button = page.getByRole('button', { name: 'Recording actions' })
  await button.click()
  await entry('Move to').hover()
  await entry('Archive').click()
  expect(onRename).toHaveBeenCalledTimes(2)
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument()
  await expect.element(button).toHaveFocus()

  await userEvent.keyboard('{ArrowDown}')
  await expect.element(entry('Rename')).toHaveFocus()
  // The menu hands focus back to the button before the browser moves it, so Tab arrives at what
  // follows the button.
  await userEvent.tab()
  await expect.element(page.getByRole('button', { name: 'Elsewhere' })).toHaveFocus()
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument()
  // Enter on the button comes as a click with `detail` 0, which counts as the keyboard and puts
  // focus on the first entry.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}{Enter}')
  await expect.element(entry('Rename')).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await expect.element(button).toHaveFocus()
  // This key opens the row's own menu, not the button's, yet Escape has to return to the button
  // that had focus.
  await userEvent.keyboard('{ContextMenu}')
  await expect.element(entry('Rename')).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await expect.element(button).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  // The letter finds `Delete` by its first character.
  await userEvent.keyboard('d{Enter}')
  const dialog = page.getByRole('dialog', { name: 'Delete?' })
  await expect.element(dialog).toBeVisible()
  // The dialog is a React descendant of the row, so this press could open the row's menu.
  await dialog.click({ button: 'right' })
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument()
  // Covers all steps above: neither the button nor entries and dialog inside the row's React tree
  // may count as a click on it.
  expect(onOpen).not.toHaveBeenCalled()
})
