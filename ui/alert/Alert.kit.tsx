/*
 * Shows the alert components in a component kit: plain alerts, a confirmation that waits for a
 * pretended request, and callouts. `stories` maps each display name to a component that takes no
 * props. `Confirmation` is used twice, once alone and once inside an open `Dialog`, so that
 * stacking can be tried with the same code. Its two state values work together: `open` drives the
 * dialog, and `loading` marks the time in which it should not be left.
 */
import { useState } from 'react'
import { ArrowRightIcon } from '@phosphor-icons/react/ArrowRight'
import { InfoIcon } from '@phosphor-icons/react/Info'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import { Button } from '../button/Button.tsx'
import type { Stories } from '../kit/stories.ts'
import { Dialog, DialogBody, DialogHeader, DialogPopup, DialogTitle, DialogTrigger } from '../dialog/Dialog.tsx'
import { Column } from '../layout/Column.tsx'
import { Alert, AlertActions, AlertDescription, AlertTitle } from './Alert.tsx'
import {
  AlertDialog,
  AlertDialogClose,
  AlertDialogDescription,
  AlertDialogFooter,
  AlertDialogPopup,
  AlertDialogTitle,
} from './AlertDialog.tsx'
import { Callout } from './Callout.tsx'

/**
 * Holds the open state outside the dialog, since `AlertDialog` is controlled: it only asks for a
 * change through `onOpenChange`, and nothing closes until `open` is false.
 */
function Confirmation() {
  const [open, setOpen] = useState(false)
  const [loading, setLoading] = useState(false)
  // Stands in for a request of two seconds. While it runs, `loading` disables Cancel and makes
  // Delete busy; when it ends, both states change in one render. `setOpen(false)` is called
  // directly here, so this close does not pass through the guards of `AlertDialog`.
  const remove = () => {
    setLoading(true)
    setTimeout(() => {
      setLoading(false)
      setOpen(false)
    }, 2000)
  }
  return (
    <>
      <Button variant="outline" onClick={() => setOpen(true)}>
        Delete company
      </Button>
      <AlertDialog open={open} onOpenChange={setOpen}>
        <AlertDialogPopup>
          <AlertDialogTitle>Delete company?</AlertDialogTitle>
          <AlertDialogDescription>
            Its contacts stay, but they no longer belong to a company. This can't be undone.
          </AlertDialogDescription>
          <AlertDialogFooter>
            <AlertDialogClose
              render={
                <Button variant="outline" disabled={loading}>
                  Cancel
                </Button>
              }
            />
            <Button variant="destructive" loading={loading} onClick={remove}>
              Delete
            </Button>
          </AlertDialogFooter>
        </AlertDialogPopup>
      </AlertDialog>
    </>
  )
}

export const stories: Stories = {
  // `role="note"` replaces the default `alert` role, so that five notices shown at once are not
  // announced as urgent. Only `danger` carries a button, which shows how actions sit below the
  // text.
  Alerts: () => (
    <Column gap="md">
      {(['neutral', 'info', 'success', 'warning', 'danger'] as const).map((variant) => (
        <Alert key={variant} variant={variant} Icon={InfoIcon} role="note">
          <AlertTitle>{variant}</AlertTitle>
          <AlertDescription>
            Members who leave the workspace lose access to its recordings at once, on every device.
          </AlertDescription>
          {variant === 'danger' && (
            <AlertActions>
              <Button size="sm" variant="outline">
                Try again
              </Button>
            </AlertActions>
          )}
        </Alert>
      ))}
    </Column>
  ),
  Confirmation,
  'Confirmation over a dialog': () => (
    <Dialog>
      <DialogTrigger render={<Button variant="outline">Edit company</Button>} />
      <DialogPopup size="md">
        <DialogHeader>
          <DialogTitle>Edit company</DialogTitle>
        </DialogHeader>
        <DialogBody>
          <Confirmation />
        </DialogBody>
      </DialogPopup>
    </Dialog>
  ),
  // Three shapes of one component: a description alone, which takes the primary text style; a
  // title with a description, pressable as a whole through `render`; and a card whose only
  // pressable part is the button in `action`.
  Callouts: () => (
    <Column gap="md">
      <Callout Icon={InfoIcon} description="Recording starts when the first guest joins." />
      <Callout
        Icon={SparkleIcon}
        iconTone="ai"
        iconWeight="fill"
        title="Four outcomes found"
        description="Review them before they reach your task list."
        action={<ArrowRightIcon size={16} />}
        render={<button type="button" />}
      />
      <Callout
        variant="card"
        Icon={InfoIcon}
        title="Connect your calendar"
        description="Meetings get their names and guests by themselves."
        action={<Button size="sm">Connect</Button>}
      />
    </Column>
  ),
}
