import { isApiError } from '~/api/errors.ts'

export type IntegrationErrorAction = 'connect' | 'reconnect'

/** What the user can do about a failure with an integration: use it to choose the button beside the error's text. */
export function integrationErrorAction(error: unknown): IntegrationErrorAction | undefined {
  if (!isApiError(error)) return undefined
  if (error.code === 'integration_required') return 'connect'
  if (error.code === 'business' && error.business_code === 'integration_reauthentication_required') return 'reconnect'
  return undefined
}
