import { createContext, useContext, useEffect, useEffectEvent, type DependencyList } from 'react'
import { createAnalytics, createAnalyticsConfig, type Analytics } from './analytics.ts'
import { createAnalyticsClient } from './analyticsClient.ts'

let analytics: Analytics | undefined

function pageAnalytics(): Analytics {
  const { ANALYTICS_TOKEN: token, ANALYTICS_HOST: host, MODE: environment } = import.meta.env
  analytics ??= createAnalytics(createAnalyticsClient(createAnalyticsConfig({ token, host, environment })))
  return analytics
}

/** Lets a test listen in place of the page's own. */
export const AnalyticsContext = createContext<Analytics | null>(null)

export const useAnalytics = (): Analytics => useContext(AnalyticsContext) ?? pageAnalytics()

/** Sends the event when the component first shows and after each change of `changes`, if there are properties for it. */
export function useCaptureOnRender(event: string, payload: () => object | undefined, changes: DependencyList = []) {
  const { capture } = useAnalytics()
  const send = useEffectEvent(() => {
    const properties = payload()
    if (properties) capture(event, properties)
  })
  useEffect(() => {
    // Strict mode undoes every first effect and runs it again at once, and only the second may send.
    let undone = false
    queueMicrotask(() => {
      if (!undone) send()
    })
    return () => {
      undone = true
    }
    // oxlint-disable-next-line react/exhaustive-deps
  }, changes)
}
