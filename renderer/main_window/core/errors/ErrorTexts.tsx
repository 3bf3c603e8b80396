import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ErrorTextContext } from '~/ui/errorText.ts'
import { errorMessage } from './errorMessage.ts'

/** Gives the kit's error views the product's words. */
export function ErrorTexts({ children }: { children: ReactNode }) {
  const { t } = useLingui()
  return <ErrorTextContext value={(error) => errorMessage(t, error)}>{children}</ErrorTextContext>
}
