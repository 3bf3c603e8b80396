/*
 * Wraps the form for a new project in a dialog, which either has a trigger or is opened by the
 * caller. Props that aren't about opening go to the form untouched.
 */
import type { ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { Button } from '~/ui/button/Button.tsx'
import { lazySoon } from '../core/page/lazySoon.ts'
import { RequestDialog } from '../core/page/RequestDialog.tsx'
import type { CreateProjectFormProps } from './CreateProjectForm.tsx'

/**
 * Loaded through a dynamic import, so the form and its editor stay out of the code that merely
 * shows the button. The props above are imported as a type, which adds no load.
 */
const CreateProjectForm = lazySoon(() => import('./CreateProjectForm.tsx').then((module) => module.CreateProjectForm))

export interface CreateProjectDialogProps extends CreateProjectFormProps {
  /** "New project" without it. */
  trigger?: ReactElement
  /** The caller opens it, and there is no trigger. */
  open?: boolean
  onOpenChange?: (open: boolean) => void
}

export function CreateProjectDialog({ trigger, open, onOpenChange, ...form }: CreateProjectDialogProps) {
  const { t } = useLingui()
  // Used when `open` is undefined. Passing `open={false}` already counts as control by the caller,
  // and then even a given `trigger` is left out.
  const button = trigger ?? <Button size="sm" Icon={PlusIcon}>{t`New project`}</Button>
  return (
    <RequestDialog open={open} onOpenChange={onOpenChange} trigger={open === undefined ? button : undefined} size="lg">
      <CreateProjectForm {...form} />
    </RequestDialog>
  )
}
