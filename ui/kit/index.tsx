/*
 * Starts the kit page: loads the messages, then mounts `KitPage` inside the providers its
 * components rely on.
 */
import '../base.css'
import { createRoot } from 'react-dom/client'
import { i18n } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import { MESSAGE_CATALOGS } from 'virtual:catalogues/pages'
import { ErrorTextContext } from '../errorText.ts'
import { ToastProvider } from '../toast/ToastProvider.tsx'
import { TooltipProvider } from '../tooltip/Tooltip.tsx'
import { KitPage } from './KitPage.tsx'

i18n.load(MESSAGE_CATALOGS)
// A language has to be active before the first render, since `I18nProvider` shows nothing without
// one. `KitPage` then changes to the one in the address.
i18n.activate('en')

const errorText = (error: unknown) => (error instanceof Error ? error.message : undefined)

createRoot(document.getElementById('root')!).render(
  <I18nProvider i18n={i18n}>
    <ErrorTextContext value={errorText}>
      <TooltipProvider>
        <ToastProvider>
          <KitPage />
        </ToastProvider>
      </TooltipProvider>
    </ErrorTextContext>
  </I18nProvider>,
)
