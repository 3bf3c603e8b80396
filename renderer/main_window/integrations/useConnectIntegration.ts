import { useEffect, useRef, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { useQueryClient } from '@tanstack/react-query'
import { AuthorizationCanceledError } from '~/bridge/signInErrors.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { useApiMutation } from '../core/query/useOperation.ts'
import { useWorkspace } from '../core/session/session.ts'

export interface IntegrationConnectOptions {
  /** The e-mail address of the account to connect, if it is known. */
  loginHint?: string
  scope?: string
  returnTo?: string
}

export interface IntegrationConnect {
  /** The provider whose account is being connected. */
  connecting: string | null
  /** Never rejects. Does nothing while another account is being connected. */
  connect: (integration: string, options?: IntegrationConnectOptions) => Promise<void>
  cancel: () => void
}

export interface IntegrationConnectSteps {
  getReturnTo: () => string
  /** Done when the user may have connected the account. */
  onOpenConnectLink: (link: string, signal: AbortSignal) => Promise<void>
  onError: (error: unknown) => void
}

/** The page of a web app that leads back to this one. */
export function openAppUrl(base: string, source: string): URL {
  const url = new URL('/open-app', base)
  url.searchParams.set('source', source)
  return url
}

export const integrationReturnUrl = (): string => openAppUrl(import.meta.env.PERSONAL_APP_URL, 'integration').href

export const useCreateIntegrationConnectSession = () => useApiMutation('createIntegrationConnectSession')

/**
 * Lets the user connect an account at its provider and then reads everything again. The flow ends with the component
 * that holds it, so a menu that closes when an item is chosen must not hold it itself.
 */
export function useIntegrationConnectFlow(steps: IntegrationConnectSteps): IntegrationConnect {
  const workspace = useWorkspace()
  const cache = useQueryClient()
  const { mutateAsync: createSession } = useCreateIntegrationConnectSession()
  const [connecting, setConnecting] = useState<string | null>(null)
  const flow = useRef<AbortController>(undefined)
  const cancel = () => flow.current?.abort()
  useEffect(() => () => flow.current?.abort(), [])

  async function connect(integration: string, { loginHint, scope, returnTo }: IntegrationConnectOptions = {}) {
    if (flow.current) return
    const { signal } = (flow.current = new AbortController())
    setConnecting(integration)
    try {
      const body = {
        integration,
        return_to: returnTo ?? steps.getReturnTo(),
        ...(loginHint !== undefined && { login_hint: loginHint }),
        ...(scope !== undefined && { scope }),
      }
      const { connect_link } = await createSession({ path: { workspace_id: workspace.id }, body })
      if (signal.aborted) return
      await steps.onOpenConnectLink(connect_link, signal)
      await cache.invalidateQueries()
    } catch (error) {
      steps.onError(signal.aborted ? new AuthorizationCanceledError() : error)
    } finally {
      flow.current = undefined
      setConnecting(null)
    }
  }

  return { connecting, connect, cancel }
}

/** Opens the link in the system's browser and waits for the user to come back to this window. */
function openInBrowser(link: string, signal: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    signal.addEventListener('abort', () => reject(new AuthorizationCanceledError()), { once: true })
    window.addEventListener('focus', () => resolve(), { once: true, signal })
    window.open(link, '_blank', 'noopener')
  })
}

export function useConnectIntegration(): IntegrationConnect {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  return useIntegrationConnectFlow({
    getReturnTo: integrationReturnUrl,
    onOpenConnectLink: openInBrowser,
    onError: (error) => {
      if (!(error instanceof AuthorizationCanceledError)) showFailure(t`Couldn't connect the account`, error)
    },
  })
}
