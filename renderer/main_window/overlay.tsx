import '~/ui/base.css'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import { I18nProvider } from '@lingui/react'
import { startPage } from './core/startPage.ts'

const { root, i18n } = startPage(desktop)

// The window is there before it has prompts to show.
createRoot(root).render(
  <StrictMode>
    <I18nProvider i18n={i18n}>{null}</I18nProvider>
  </StrictMode>,
)
