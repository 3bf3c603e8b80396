import type { CalendarAccount } from '~/api/index.ts'
import { useIntegrationCatalog } from '../integrations/integrationCatalog.ts'

/** Names an account by its provider and address: "Google Calendar · linh@senna.example". */
export function useAccountLabel(): (account: CalendarAccount) => string {
  const { data } = useIntegrationCatalog()
  return ({ integration_name, account_email }) => {
    const provider = data?.find(({ name }) => name === integration_name)?.display_name ?? integration_name
    return account_email ? `${provider} · ${account_email}` : provider
  }
}
