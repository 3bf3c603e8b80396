import type { ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { DriveFileItem } from '~/api/index.ts'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { unavailableLabel } from './driveItems.ts'

/** Tells on the file's control why it can't be chosen. */
export function UnavailableHint({ file, children }: { file: DriveFileItem; children: ReactElement }) {
  const { i18n } = useLingui()
  const label = unavailableLabel(file)
  if (!label) return children
  const text = i18n._(label)
  return (
    <TooltipRoot>
      <TooltipTrigger render={children} aria-description={text} />
      <TooltipPopup>{text}</TooltipPopup>
    </TooltipRoot>
  )
}
