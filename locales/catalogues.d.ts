/**
 * Types the virtual catalogue modules, which hold messages in both languages.
 */
declare module 'virtual:catalogues/*' {
  import type { Messages } from '@lingui/core'

  export const MESSAGE_CATALOGS: Record<'en' | 'vi', Messages>
}
