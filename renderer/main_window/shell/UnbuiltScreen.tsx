import type { ReactNode } from 'react'
import type { MessageDescriptor } from '@lingui/core'
import { useLingui } from '@lingui/react/macro'
import { HammerIcon } from '@phosphor-icons/react/Hammer'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { DocumentTitle } from '../core/window/DocumentTitle.tsx'
import { InWindow } from '../core/window/WindowShell.tsx'

/** Stands where a screen is still to come. */
export function UnbuiltScreen({ title, action }: { title: MessageDescriptor; action?: ReactNode }) {
  const { t } = useLingui()
  const area = t(title)
  return (
    <InWindow>
      <DocumentTitle title={area} />
      <EmptyState media={{ Icon: HammerIcon }} title={area} description={t`${area} isn't built yet.`} action={action} />
    </InWindow>
  )
}
