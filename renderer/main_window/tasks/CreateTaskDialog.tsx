/*
 * Wraps the task form in a dialog, either with a button that opens it or under the caller's
 * control. The form's code is imported dynamically, apart from the dialog; only its type is
 * imported directly.
 */
import type { ReactElement } from 'react'
import { lazySoon } from '../core/page/lazySoon.ts'
import { RequestDialog } from '../core/page/RequestDialog.tsx'
import type { CreateTaskFormProps } from './CreateTaskForm.tsx'
import { NewTaskButton } from './NewTaskButton.tsx'

const CreateTaskForm = lazySoon(() => import('./CreateTaskForm.tsx').then((module) => module.CreateTaskForm))

export interface CreateTaskDialogProps extends CreateTaskFormProps {
  /** "New task" without it. */
  trigger?: ReactElement
  /** The caller opens it, and there is no trigger. */
  open?: boolean
  onOpenChange?: (open: boolean) => void
}

export function CreateTaskDialog({ trigger, open, onOpenChange, ...form }: CreateTaskDialogProps) {
  // Any value of open, false included, means that the caller is in control and no button is drawn.
  const button = open === undefined ? (trigger ?? <NewTaskButton />) : undefined
  return (
    <RequestDialog open={open} onOpenChange={onOpenChange} trigger={button} size="lg">
      <CreateTaskForm {...form} />
    </RequestDialog>
  )
}
