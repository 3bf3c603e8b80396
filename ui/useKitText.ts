import { use, useCallback } from 'react'
import { setupI18n } from '@lingui/core'
import { LinguiContext } from '@lingui/react'
import type { Translate } from './format/format.ts'

const ENGLISH = setupI18n({ locale: 'en', messages: { en: {} } })

/** The kit's own words in the user's language, or in English where a component stands without the app around it. */
export function useKitText(): Translate {
  const i18n = use(LinguiContext)?.i18n ?? ENGLISH
  return useCallback((message) => i18n._(message), [i18n])
}
