/*
 * Tests connecting accounts from two menus, with window.open replaced by a mock and a dispatched
 * focus event standing for the user's return. The tests cover a connection up to the choice of the
 * new account, an account that must be connected again, and connections that are refused or left.
 * What was requested is read from the demo service, what was opened from the mock.
 */
import type { ReactNode } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { DriveAccount } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { DropdownMenu, DropdownMenuContent, DropdownMenuTrigger } from '~/ui/menu/DropdownMenu.tsx'
import { WorkspaceProviders } from '../core/testing/WorkspaceProviders.tsx'
import { createDemoService, type DemoService } from '../testService.ts'
import { WorkspaceDriveAccountMenu } from './DriveAccountMenuItems.tsx'
import { IntegrationCategoryConnectButton } from './IntegrationCategoryConnectButton.tsx'
import { useConnectIntegration } from './useConnectIntegration.ts'

let service: DemoService
const open = vi.fn<typeof window.open>()
const onSelect = vi.fn<(account: DriveAccount) => void>()
// The mocks are shared by the whole module, so their calls are cleared each time; otherwise a
// check that nothing was called could see those of an earlier test.
beforeEach(() => {
  service = createDemoService()
  vi.clearAllMocks()
  vi.stubGlobal('open', open)
})
afterEach(() => void vi.unstubAllGlobals())

/**
 * Holds the flow outside the dropdown, so that closing the menu doesn't abort a connection.
 */
function Drives() {
  const { connecting, connect } = useConnectIntegration()
  return (
    <DropdownMenu>
      <DropdownMenuTrigger render={<Button>Attach</Button>} />
      <DropdownMenuContent>
        <WorkspaceDriveAccountMenu
          connecting={connecting}
          onSelect={onSelect}
          onConnect={(name, loginHint) => void connect(name, { loginHint })}
        />
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

const show = (piece: ReactNode) => render(<WorkspaceProviders client={service.client}>{piece}</WorkspaceProviders>)
const item = (name: string) => page.getByRole('menuitem', { name })
const sessions = () => service.requestsOf('createIntegrationConnectSession').map(({ body }) => body)
const comeBack = () => window.dispatchEvent(new Event('focus'))

test('a drive is connected in the browser and stands in the menu when the user is back', async () => {
  await show(<Drives />)
  await page.getByRole('button', { name: 'Attach' }).click()
  await item('OneDrive').click()
  await expect.element(item('OneDrive')).toHaveTextContent('Connecting…')
  // The item is disabled by now, and force clicks it without waiting for it to be enabled. The
  // click must start nothing, which the single call to open and the single session below confirm.
  await item('OneDrive').click({ force: true })
  await expect.poll(() => open.mock.calls).toEqual([[expect.stringContaining('/connect/'), '_blank', 'noopener']])
  expect(sessions()).toEqual([
    { integration: 'one_drive', return_to: expect.stringMatching(/\/open-app\?source=integration$/) },
  ])

  // Puts the new account into the service as a finished connection would, with the other fields
  // copied from an existing one. This has to come before the focus event, which ends the wait and
  // makes the app read everything again.
  const { data } = service
  data.driveAccounts.push({
    ...data.driveAccounts[0]!,
    id: 'new',
    integration_name: 'one_drive',
    account_email: 'new@senna.example',
  })
  comeBack()
  // A provider without accounts is a plain item, so the popup attribute shows that the new account
  // has arrived and a submenu has taken its place.
  await expect.element(item('OneDrive')).toHaveAttribute('aria-haspopup', 'menu')
  await item('OneDrive').click()
  await item('new@senna.example').click()
  expect(onSelect.mock.lastCall![0].integration_id).toBe('new')
})

test('an account that has to be connected again can’t be chosen, only connected', async () => {
  await show(<Drives />)
  await page.getByRole('button', { name: 'Attach' }).click()
  await item('Google Drive').click()
  await item('linh.tran.hcmc@mail.example').click()
  await expect
    .poll(sessions)
    .toEqual([expect.objectContaining({ integration: 'google_drive', login_hint: 'linh.tran.hcmc@mail.example' })])
  expect(onSelect).not.toHaveBeenCalled()
})

test('a refused connection is told, one that was left isn’t', async () => {
  const screen = await show(<IntegrationCategoryConnectButton category="calendar" />)
  const button = page.getByRole('button', { name: 'Connect calendar' })
  service.faults.add('createIntegrationConnectSession', { error: { status: 404 } })
  await button.click()
  await item('Google Calendar').click()
  await expect.element(page.getByText("Couldn't connect the account").first()).toBeVisible()
  expect(open).not.toHaveBeenCalled()

  // Holds the answer back so that the button can be unmounted while its request is under way.
  // Unmounting aborts the flow, which then ignores the link it receives.
  const answer = service.faults.hold('createIntegrationConnectSession')
  await button.click()
  await item('Outlook Calendar').click()
  // Unmounting before the request has reached the service would test a different case.
  await answer.arrived
  await expect.element(button).toHaveAttribute('data-loading')
  await screen.unmount()
  answer.release()
  // The session was created after all, so the missing call to open comes from the flow having been
  // left and not from a failed request.
  await expect.poll(() => service.data.connectSessions).toHaveLength(1)
  expect(open).not.toHaveBeenCalled()
})
