/*
 * Shows the menu of a template, with its delete action, and the dialog that this opens. Choosing
 * the action merely sets a state; the request is sent after the user confirms, and the owner is
 * then told the template's id.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { DotsThreeIcon } from '@phosphor-icons/react/DotsThree'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import type { Id, SummaryTemplate } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '~/ui/menu/DropdownMenu.tsx'
import { DeleteSummaryTemplateDialog } from './DeleteSummaryTemplateDialog.tsx'

export interface SummaryTemplateActionsMenuProps {
  template: SummaryTemplate
  onDeleted: (templateId: Id) => void
}

export function SummaryTemplateActionsMenu({ template, onDeleted }: SummaryTemplateActionsMenuProps) {
  const { t } = useLingui()
  // Held outside the menu, as the dialog is its sibling. Within the menu's content, the dialog
  // would go away when the choice closes the menu.
  const [isDeleting, setDeleting] = useState(false)
  // Has to come after the hooks, which React needs in the same order on each render. Without the
  // right to delete, the menu would be empty.
  if (!template.capabilities.can_delete) return null
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger render={<IconButton size="md" Icon={DotsThreeIcon} label={t`Template actions`} />} />
        <DropdownMenuContent align="end">
          <DropdownMenuItem variant="danger" Icon={TrashIcon} onClick={() => setDeleting(true)}>
            {t`Delete`}
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <DeleteSummaryTemplateDialog
        template={template}
        open={isDeleting}
        onOpenChange={setDeleting}
        onDeleted={() => onDeleted(template.id)}
      />
    </>
  )
}
