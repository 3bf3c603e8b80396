/*
 * Shows three dialogs side by side: a form that can refuse what was entered, and a short and a
 * long text to read. The form's component holds its open state and its errors, and a submit either
 * fills the errors or closes the dialog. The reading dialogs get no `open` and so look after
 * themselves.
 */
import { useState } from 'react'
import { Button } from '../button/Button.tsx'
import { Field, FieldDescription, FieldError, FieldGroup, FieldLabel } from '../field/Field.tsx'
import { Textarea } from '../field/Textarea.tsx'
import { TextInput } from '../field/TextInput.tsx'
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { Select } from '../select/Select.tsx'
import { SelectContent } from '../select/SelectContent.tsx'
import { SelectItem } from '../select/SelectRows.tsx'
import { SelectTrigger } from '../select/SelectTrigger.tsx'
import {
  Dialog,
  DialogBody,
  DialogClose,
  DialogDescription,
  DialogFooter,
  DialogForm,
  DialogHeader,
  DialogPopup,
  DialogTitle,
  DialogTrigger,
  type DialogPopupProps,
} from './Dialog.tsx'

function CreateProject() {
  // Held here because a successful submit has to close the dialog from code. The trigger and
  // Cancel reach the same state through `onOpenChange`.
  const [open, setOpen] = useState(false)
  // The keys are the names given to `Field`, so an entry under `name` belongs to the first field.
  const [errors, setErrors] = useState<Record<string, string>>({})
  // Gets the values by field name. With "Tavrin" the dialog stays open and shows the error, with
  // "Atlas" it closes. A missing name would close it too, as it differs from "Tavrin".
  const create = ({ name }: { name?: string }) =>
    name === 'Tavrin' ? setErrors({ name: 'This name is already taken.' }) : setOpen(false)
  // Cancel is a `DialogClose`, so it goes through `onOpenChange` and doesn't run `create`.
  return (
    <Dialog open={open} onOpenChange={setOpen}>
      <DialogTrigger render={<Button>New project</Button>} />
      <DialogPopup size="md">
        <DialogHeader>
          <DialogTitle>Create project</DialogTitle>
          <DialogDescription>Projects hold tasks, recordings and docs.</DialogDescription>
        </DialogHeader>
        <DialogForm onFormSubmit={create} errors={errors}>
          <DialogBody>
            <FieldGroup>
              <Field name="name">
                <FieldLabel required>Name</FieldLabel>
                <TextInput required placeholder="Tavrin is taken" />
                <FieldError />
              </Field>
              <Field name="priority">
                <FieldLabel>Priority</FieldLabel>
                <Select defaultValue="High">
                  <SelectTrigger />
                  <SelectContent>
                    {['High', 'Low'].map((value) => (
                      <SelectItem key={value} value={value}>
                        {value}
                      </SelectItem>
                    ))}
                  </SelectContent>
                </Select>
              </Field>
              <Field name="description">
                <FieldLabel>Description</FieldLabel>
                <Textarea autoResize rows={3} />
                <FieldDescription>Everyone in the workspace can read it.</FieldDescription>
              </Field>
            </FieldGroup>
          </DialogBody>
          <DialogFooter>
            <DialogClose render={<Button variant="outline">Cancel</Button>} />
            <Button type="submit">Create</Button>
          </DialogFooter>
        </DialogForm>
      </DialogPopup>
    </Dialog>
  )
}

function Reading({ lines, size }: { lines: number; size?: DialogPopupProps['size'] }) {
  // When `size` is left out, `undefined` is passed on and the default of `DialogPopup` applies.
  // Header and footer stand outside `DialogBody`, so they stay in place while the lines scroll.
  return (
    <Dialog>
      <DialogTrigger render={<Button variant="outline">{`${lines} lines`}</Button>} />
      <DialogPopup size={size}>
        <DialogHeader>
          <DialogTitle>What changed since the last meeting of the whole product team</DialogTitle>
        </DialogHeader>
        <DialogBody>
          {Array.from({ length: lines }, (_, index) => (
            <p key={index}>Line {index + 1} of the notes.</p>
          ))}
        </DialogBody>
        <DialogFooter>
          <DialogClose render={<Button variant="outline">Close</Button>} />
        </DialogFooter>
      </DialogPopup>
    </Dialog>
  )
}

/**
 * Without a `size` the first text is at most 440 pixels wide, and `lg` allows the second 680.
 * Sixty lines are also more than a usual window can hold, which makes the body scroll.
 */
export const stories: Stories = {
  'A form, a short and a long text': () => (
    <Row gap="md">
      <CreateProject />
      <Reading lines={2} />
      <Reading lines={60} size="lg" />
    </Row>
  ),
}
