import type { MessageDescriptor } from '@lingui/core'
import { useLingui } from '@lingui/react/macro'
import { HammerIcon } from '@phosphor-icons/react/Hammer'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { DocumentTitle } from '../core/window/DocumentTitle.tsx'

/** Stands where a screen is still to come. */
export function UnbuiltScreen({ title }: { title: MessageDescriptor }) {
  const { t } = useLingui()
  const area = t(title)
  return (
    <>
      <DocumentTitle title={area} />
      <EmptyState media={{ Icon: HammerIcon }} title={area} description={t`${area} isn't built yet.`} />
    </>
  )
}
