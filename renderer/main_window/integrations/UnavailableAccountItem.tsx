/*
 * Shows an account that failed, with its provider's logo, the error's message and one button. The
 * error decides what the button does: it either starts a connection at the same provider or leaves
 * reading again to the caller. After a connection the flow refreshes the queries itself, so
 * onRetry isn't called on that path.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import type { CalendarAccount } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Item, type ItemProps } from '~/ui/item/Item.tsx'
import { ItemActions } from '~/ui/item/ItemActions.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemMedia } from '~/ui/item/ItemMedia.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { errorMessage } from '../core/errors/errorMessage.ts'
import { integrationErrorAction } from '../core/errors/integrationErrorAction.ts'
import { useIntegrationCatalogEntry } from './integrationCatalog.ts'
import { IntegrationLogo } from './IntegrationLogo.tsx'
import { useConnectIntegration } from './useConnectIntegration.ts'

export interface UnavailableAccountItemProps extends Pick<ItemProps, 'size'> {
  /**
   * The name finds the catalog entry and the provider to connect, the address becomes the login
   * hint, and the error chooses both message and button.
   */
  account: Pick<CalendarAccount, 'integration_name' | 'account_email' | 'error'>
  /** The provider's name when absent. */
  label?: string
  /** Reads the accounts again. */
  onRetry: () => void
}

/** A connected account that can't be used, with its way out. */
export function UnavailableAccountItem({ account, label, size, onRetry }: UnavailableAccountItemProps) {
  const { t } = useLingui()
  const { integration_name, account_email, error } = account
  // Undefined until the catalog is loaded, and also when it lacks this name. The row then has no
  // logo, and without a label its title falls back to the raw integration name.
  const provider = useIntegrationCatalogEntry(integration_name)
  // The flow belongs to this row, so removing the row during a connection aborts it.
  const { connecting, connect } = useConnectIntegration()
  // The login hint uses || and not ??, so an empty address is left out of the request just as a
  // null one is.
  return (
    <Item size={size}>
      {provider && (
        <ItemMedia>
          <IntegrationLogo src={provider.logo_url} size={18} />
        </ItemMedia>
      )}
      <ItemContent>
        <ItemTitle>{label ?? provider?.display_name ?? integration_name}</ItemTitle>
        <ItemDescription numberOfLines={2}>{errorMessage(t, error)}</ItemDescription>
      </ItemContent>
      <ItemActions>
        {integrationErrorAction(error) === 'reconnect' ? (
          <Button
            variant="outline"
            size="sm"
            loading={connecting !== null}
            onClick={() => void connect(integration_name, { loginHint: account_email || undefined })}
          >
            <Trans>Reconnect</Trans>
          </Button>
        ) : (
          <Button variant="outline" size="sm" onClick={onRetry}>
            <Trans>Retry</Trans>
          </Button>
        )}
      </ItemActions>
    </Item>
  )
}
