/*
 * Shows a button that opens a menu with the providers of one category and starts a connection at
 * the one chosen. The button's component holds the connection flow and shows its progress, while
 * the menu's content reads the catalog and only hands back a provider's name. A failed connection
 * is told by the flow itself; a failed read of the catalog becomes a retry item in the menu.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { Trans, useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import type { IntegrationCategory } from '~/api/index.ts'
import { Button, type ButtonSize, type ButtonVariant } from '~/ui/button/Button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuLoadingItem,
  DropdownMenuTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { errorMessage } from '../core/errors/errorMessage.ts'
import type { IntegrationErrorAction } from '../core/errors/integrationErrorAction.ts'
import { useIntegrationCatalog } from './integrationCatalog.ts'
import { IntegrationLogo } from './IntegrationLogo.tsx'
import { useConnectIntegration } from './useConnectIntegration.ts'

/**
 * Holds descriptors instead of translated text, because it is evaluated when the module loads and
 * the language is known only at render. The nested Record makes a missing label for an action or
 * category a type error.
 */
const CONNECT_BUTTON_LABELS: Record<IntegrationErrorAction, Record<IntegrationCategory, MessageDescriptor>> = {
  connect: {
    calendar: msg`Connect calendar`,
    storage: msg`Connect storage`,
    messaging: msg`Connect messaging`,
  },
  reconnect: {
    calendar: msg`Reconnect calendar`,
    storage: msg`Reconnect storage`,
    messaging: msg`Reconnect messaging`,
  },
}

export interface IntegrationCategoryConnectButtonProps {
  category: IntegrationCategory
  /** Only names the button: any account can be connected either way. */
  action?: IntegrationErrorAction
  variant?: ButtonVariant
  size?: ButtonSize
}

/** Offers the providers of a category wherever an account of it is missing or broken. */
export function IntegrationCategoryConnectButton({
  category,
  action = 'connect',
  variant = 'outline',
  size = 'sm',
}: IntegrationCategoryConnectButtonProps) {
  // The label is picked at run time, so its descriptor goes through i18n._: 'reconnect' with
  // 'storage' gives Reconnect storage.
  const { i18n } = useLingui()
  // Held here, since the menu goes as soon as a provider is chosen.
  const { connecting, connect } = useConnectIntegration()
  // The promise of connect can be dropped here, since the flow handles its own errors. The button
  // shows as loading until connecting is null again.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        render={
          <Button variant={variant} size={size} IconEnd={CaretDownIcon} loading={connecting !== null}>
            {i18n._(CONNECT_BUTTON_LABELS[action][category])}
          </Button>
        }
      />
      <DropdownMenuContent align="center">
        <ProviderItems category={category} onChoose={(name) => void connect(name)} />
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

function ProviderItems({ category, onChoose }: { category: IntegrationCategory; onChoose: (name: string) => void }) {
  const { t } = useLingui()
  const { data, error, refetch } = useIntegrationCatalog({ category })
  // Data is looked at before the error, so providers that are already known stay in the menu when
  // a later read fails.
  if (data) {
    return data.map(({ name, display_name, logo_url }) => (
      <DropdownMenuItem key={name} leading={<IntegrationLogo src={logo_url} />} onClick={() => onChoose(name)}>
        {display_name}
      </DropdownMenuItem>
    ))
  }
  // Without data, an error gives an item that tells the cause and reads again with the menu left
  // open. With neither, the first answer is still awaited.
  return error ? (
    <DropdownMenuItem closeOnClick={false} description={errorMessage(t, error)} onClick={() => void refetch()}>
      <Trans>Retry</Trans>
    </DropdownMenuItem>
  ) : (
    <DropdownMenuLoadingItem>
      <Trans>Loading integrations</Trans>
    </DropdownMenuLoadingItem>
  )
}
