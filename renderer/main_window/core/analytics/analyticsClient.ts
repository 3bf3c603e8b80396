import type { CaptureResult } from 'posthog-js'
import type { AnalyticsClient, AnalyticsConfig } from './analytics.ts'

/**
 * The library adds where the user is and was, which holds the text of searches. Some of it comes with an event, and all of
 * `$set_once` is of that kind.
 */
function dropAddresses({ $set_once: _, properties, ...event }: CaptureResult): CaptureResult {
  const ADDRESS = /url|host|path|referr|title|utm_|^\$(initial|session_entry)_/i
  const kept = Object.entries(properties).filter(([name]) => !ADDRESS.test(name))
  return { ...event, properties: Object.fromEntries(kept) }
}

async function load({ token, host }: AnalyticsConfig) {
  const { posthog } = await import('posthog-js/dist/module.slim')
  return posthog.init(token, {
    ...(host && { api_host: host }),
    autocapture: false,
    capture_pageview: false,
    capture_pageleave: false,
    advanced_disable_flags: true,
    disable_external_dependency_loading: true,
    // No robot comes by, but the tests' browser looks like one.
    opt_out_useragent_filter: true,
    before_send: (event) => event && dropAddresses(event),
  })
}

type PostHog = Awaited<ReturnType<typeof load>>

/** Sends nothing without a configuration. Otherwise the client is loaded at its first use; until then calls wait. */
export function createAnalyticsClient(config: AnalyticsConfig | undefined): AnalyticsClient {
  let loaded: Promise<PostHog> | undefined
  const send = (call: (client: PostHog) => void) => {
    if (!config) return
    loaded ??= load(config)
    // Without its script there is nothing to send with, and no one to tell.
    loaded.then(call, () => {})
  }
  return {
    capture: (event, properties) => send((client) => client.capture(event, { ...properties })),
    identify: (id, traits) => send((client) => client.identify(id, { ...traits })),
    group: (type, key) => send((client) => client.group(type, key)),
    reset: () => send((client) => client.reset()),
  }
}
