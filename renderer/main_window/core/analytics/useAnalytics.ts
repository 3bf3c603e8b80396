import { createContext, useContext, useEffect, useEffectEvent, type DependencyList } from 'react'
import { createAnalytics, createAnalyticsConfig, type Analytics } from './analytics.ts'
import { createAnalyticsClient } from './analyticsClient.ts'

const { ANALYTICS_TOKEN: token, ANALYTICS_HOST: host, MODE: environment } = import.meta.env

/** The page's own unless a provider gives another. */
export const AnalyticsContext = createContext<Analytics>(
  createAnalytics(createAnalyticsClient(createAnalyticsConfig({ token, host, environment }))),
)

export const useAnalytics = () => useContext(AnalyticsContext)

/** Sends the event when the component first shows and after each change of `changes`, if there are properties for it. */
export function useCaptureOnRender(event: string, payload: () => object | undefined, changes: DependencyList = []) {
  const analytics = useAnalytics()
  const capture = useEffectEvent(() => {
    const properties = payload()
    if (properties) analytics.capture(event, properties)
  })
  // oxlint-disable-next-line react/exhaustive-deps
  useEffect(() => capture(), changes)
}
