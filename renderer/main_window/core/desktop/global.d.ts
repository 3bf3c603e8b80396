import type { Desktop } from '~/bridge/index.ts'

declare global {
  /** The host, as the bridge script hands it to every page. */
  const desktop: Desktop
}
