/*
 * Builds the part of a menu that lists storage providers and the accounts connected at each. The
 * workspace version loads them, and the status of the result decides between a loading row, a
 * retry row and the providers. A provider without accounts is a plain item that starts a
 * connection; one with accounts opens a submenu. No connection state is kept here: choices and
 * requests to connect go out through callbacks, and the name of the provider being connected comes
 * back in as a prop.
 */
import { ArrowSquareOutIcon } from '@phosphor-icons/react/ArrowSquareOut'
import { Trans, useLingui } from '@lingui/react/macro'
import type { DriveAccount } from '~/api/index.ts'
import {
  DropdownMenuItem,
  DropdownMenuLoadingItem,
  DropdownMenuSeparator,
  DropdownMenuSub,
  DropdownMenuSubContent,
  DropdownMenuSubTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { authErrorMessage, errorMessage } from '../core/errors/errorMessage.ts'
import { externalHref } from '../core/navigation/appPaths.ts'
import { useWorkspace } from '../core/session/session.ts'
import { useDriveProviders, type DriveProvider, type DriveProviders } from './driveProviders.ts'
import { IntegrationLogo } from './IntegrationLogo.tsx'

interface DriveActions {
  /** The provider whose account is being connected. */
  connecting: string | null
  /**
   * Holds back only the choosing of an account; the items that connect one look at the connecting
   * value instead.
   */
  disabled?: boolean
  onSelect: (account: DriveAccount) => void
  /**
   * The hint is passed when a known account is connected again; a new connection passes the name
   * alone.
   */
  onConnect: (integration: string, loginHint?: string) => void
}

export interface DriveAccountMenuItemsProps extends DriveActions {
  content: DriveProviders
  manageHref: string
}

/** The part of a menu in which the user chooses a connected drive, or connects one. */
export function DriveAccountMenuItems({ content, manageHref, ...actions }: DriveAccountMenuItemsProps) {
  return (
    <>
      <DropdownMenuSeparator />
      <Providers content={content} {...actions} />
      <DropdownMenuSeparator />
      <DropdownMenuItem
        Icon={ArrowSquareOutIcon}
        render={<a href={manageHref} target="_blank" rel="noopener noreferrer" />}
      >
        <Trans>Manage integrations</Trans>
      </DropdownMenuItem>
    </>
  )
}

function Providers({ content, ...actions }: DriveActions & { content: DriveProviders }) {
  const { t } = useLingui()
  switch (content.status) {
    case 'pending':
      return (
        <DropdownMenuLoadingItem>
          <Trans>Loading storage accounts</Trans>
        </DropdownMenuLoadingItem>
      )
    case 'error':
      // The menu stays open on this click, so the outcome of the new read shows in the same place.
      return (
        <DropdownMenuItem closeOnClick={false} description={errorMessage(t, content.error)} onClick={content.retry}>
          <Trans>Retry loading storage accounts</Trans>
        </DropdownMenuItem>
      )
    case 'success':
      // An empty list of providers renders nothing between the two separators.
      return content.providers.map((entry) => <Provider key={entry.provider.name} {...entry} {...actions} />)
  }
}

function Provider({ provider, accounts, connecting, disabled, onSelect, onConnect }: DriveProvider & DriveActions) {
  const { t } = useLingui()
  const { name, display_name, logo_url } = provider
  // One connection runs at a time, so a connection at any provider disables the connect items of
  // all of them.
  const busy = connecting !== null
  // Either false or the text. With connecting set to 'one_drive', the provider of that name shows
  // Connecting…, while another one without accounts keeps Connect but is disabled.
  const state = connecting === name && t`Connecting…`
  const logo = <IntegrationLogo src={logo_url} />

  // The menu is kept open while connecting, so that this row can change to Connecting… and, once
  // an account has arrived, give way to a submenu.
  if (accounts.length === 0) {
    return (
      <DropdownMenuItem
        leading={logo}
        trailing={<Text color="textTertiary">{state || t`Connect`}</Text>}
        disabled={busy}
        closeOnClick={false}
        onClick={() => onConnect(name)}
      >
        {display_name}
      </DropdownMenuItem>
    )
  }
  // The trigger stays enabled during a connection, since the accounts inside may still be chosen.
  // The progress text moves to a disabled row at the top of the submenu.
  return (
    <DropdownMenuSub>
      <DropdownMenuSubTrigger leading={logo}>{display_name}</DropdownMenuSubTrigger>
      <DropdownMenuSubContent>
        {state && <DropdownMenuItem disabled>{state}</DropdownMenuItem>}
        {accounts.map((account) => (
          <DriveAccountMenuItem
            key={account.integration_id}
            {...{ account, disabled, onSelect, onConnect }}
            connecting={busy}
          />
        ))}
        <DropdownMenuSeparator />
        <DropdownMenuItem disabled={busy} closeOnClick={false} onClick={() => onConnect(name)}>
          <Trans>Connect another account</Trans>
        </DropdownMenuItem>
      </DropdownMenuSubContent>
    </DropdownMenuSub>
  )
}

/**
 * The inherited connecting holds a provider's name, so it is left out and declared again as a
 * plain flag.
 */
export interface DriveAccountMenuItemProps extends Omit<DriveActions, 'connecting'> {
  account: DriveAccount
  /** Whether any account is being connected. */
  connecting: boolean
}

/** One account to choose, or to connect again before it can be chosen. */
export function DriveAccountMenuItem({
  account,
  connecting,
  disabled,
  onSelect,
  onConnect,
}: DriveAccountMenuItemProps) {
  const { t } = useLingui()
  // The id stands in only for a null or undefined address.
  const name = account.account_email ?? account.account_id
  // A usable account can be chosen even while another is being connected, because only disabled
  // holds it back.
  if (!account.needs_reauthentication) {
    return (
      <DropdownMenuItem disabled={disabled} onClick={() => onSelect(account)}>
        {name}
      </DropdownMenuItem>
    )
  }
  // This row never calls onSelect. Its click asks for a connection with the account's own address
  // as the hint, and a null address becomes undefined to fit the optional parameter.
  return (
    <DropdownMenuItem
      disabled={connecting}
      closeOnClick={false}
      description={authErrorMessage(t, 'integration_reauthentication_required', '')}
      trailing={
        <Text color="warning">
          <Trans>Reconnect</Trans>
        </Text>
      }
      onClick={() => onConnect(account.integration_name, account.account_email ?? undefined)}
    >
      {name}
    </DropdownMenuItem>
  )
}

export type WorkspaceDriveAccountMenuProps = DriveActions

/** The same for the drives of the window's workspace. */
export function WorkspaceDriveAccountMenu(props: WorkspaceDriveAccountMenuProps) {
  // The id selects the data, while url_key forms the address: 'senna' gives
  // /senna/settings/integrations, which externalHref then turns into the link.
  const { id, url_key } = useWorkspace()
  const content = useDriveProviders(id)
  return (
    <DriveAccountMenuItems
      {...props}
      content={content}
      manageHref={externalHref(`/${url_key}/settings/integrations`)}
    />
  )
}
