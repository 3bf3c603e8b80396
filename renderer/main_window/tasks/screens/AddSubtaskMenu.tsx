/*
 * Renders a button whose menu offers two ways to a subtask: creating one, or linking a task that
 * exists already. Creating is left to the caller, while linking opens a dialog whose state is kept
 * here. The dialog stands beside the menu rather than in its content, so it does not depend on the
 * menu staying open.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { TreeStructureIcon } from '@phosphor-icons/react/TreeStructure'
import type { Task } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { DialogBody, DialogDescription, DialogHeader, DialogTitle } from '~/ui/dialog/Dialog.tsx'
import { DropdownMenu, DropdownMenuContent, DropdownMenuTrigger } from '~/ui/menu/DropdownMenu.tsx'
import { MenuActions } from '~/ui/menu/MenuActions.tsx'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { SUBTASK_LABELS } from '../taskLabels.ts'
import { ExistingSubtaskPicker } from './ExistingSubtaskPicker.tsx'

export interface AddSubtaskMenuProps {
  /**
   * The parent to be: the task picked in the dialog is put below it.
   */
  task: Task
  /**
   * Runs when the first entry is chosen; this component creates nothing itself.
   */
  onCreate: () => void
  /**
   * Leaves just the plus sign and shows the text as a hint. The accessible name is the same in
   * both forms, so screen readers lose nothing.
   */
  iconOnly?: boolean
}

export function AddSubtaskMenu({ task, onCreate, iconOnly = false }: AddSubtaskMenuProps) {
  const { t, i18n } = useLingui()
  const [dialogOpen, setDialogOpen] = useState(false)
  const label = t`Add subtask`
  const actions = [
    { key: 'create', label: i18n._(SUBTASK_LABELS.create), Icon: PlusIcon, onClick: onCreate },
    {
      key: 'existing',
      label: i18n._(SUBTASK_LABELS.existing),
      Icon: TreeStructureIcon,
      // Closing runs through the same state, by way of onOpenChange of the dialog.
      onClick: () => setDialogOpen(true),
    },
  ]
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger
          render={
            // One button in both forms: it keeps the focus when the first subtask is there.
            <Button
              variant="ghost"
              size="sm"
              inset={iconOnly ? 'default' : 'none'}
              Icon={PlusIcon}
              aria-label={label}
              data-hint={iconOnly ? label : undefined}
            >
              {!iconOnly && label}
            </Button>
          }
        />
        <DropdownMenuContent align={iconOnly ? 'end' : 'start'}>
          <MenuActions actions={actions} />
        </DropdownMenuContent>
      </DropdownMenu>
      <RequestDialog open={dialogOpen} onOpenChange={setDialogOpen} size="md">
        <DialogHeader>
          <DialogTitle>{i18n._(SUBTASK_LABELS.existing)}</DialogTitle>
          <DialogDescription>{t`Select an existing task to link as a subtask.`}</DialogDescription>
        </DialogHeader>
        <DialogBody>
          <ExistingSubtaskPicker task={task} />
        </DialogBody>
      </RequestDialog>
    </>
  )
}
