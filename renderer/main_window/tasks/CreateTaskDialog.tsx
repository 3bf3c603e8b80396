import type { ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { Button } from '~/ui/button/Button.tsx'
import { lazySoon } from '../core/page/lazySoon.ts'
import { RequestDialog } from '../core/page/RequestDialog.tsx'
import type { CreateTaskFormProps } from './CreateTaskForm.tsx'

const CreateTaskForm = lazySoon(() => import('./CreateTaskForm.tsx').then((module) => module.CreateTaskForm))

export interface CreateTaskDialogProps extends CreateTaskFormProps {
  /** "New task" without it. */
  trigger?: ReactElement
  /** The caller opens it, and there is no trigger. */
  open?: boolean
  onOpenChange?: (open: boolean) => void
}

export function CreateTaskDialog({ trigger, open, onOpenChange, ...form }: CreateTaskDialogProps) {
  const { t } = useLingui()
  const button = trigger ?? (
    <Button size="sm" Icon={PlusIcon} data-key="C" data-hint={t`New task`}>
      {t`New task`}
    </Button>
  )
  return (
    <RequestDialog open={open} onOpenChange={onOpenChange} trigger={open === undefined ? button : undefined} size="lg">
      <CreateTaskForm {...form} />
    </RequestDialog>
  )
}
