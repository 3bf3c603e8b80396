/*
 * Starts the overlay page, which shows the list of meeting prompts fed by the desktop bridge, with
 * translations around it.
 */
import '~/ui/base.css'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import { I18nProvider } from '@lingui/react'
import { startPage } from './core/startPage.ts'
import { OverlayPromptList } from './live/overlay/OverlayPromptList.tsx'

const { root, i18n } = startPage(desktop)

createRoot(root).render(
  <StrictMode>
    <I18nProvider i18n={i18n}>
      <OverlayPromptList bridge={desktop.meetingPrompts} />
    </I18nProvider>
  </StrictMode>,
)
