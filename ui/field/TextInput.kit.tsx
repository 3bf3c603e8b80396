/*
 * Renders the text fields, chips and form parts of the kit in groups, each story a function that
 * returns one set of cases. The cases include props that compete for the same place, such as a
 * spinner together with an end icon. Nothing is saved here: the inputs hold their own text,
 * starting from `defaultValue` where one is given, and the form gets its error as a constant.
 */
import { CalendarIcon } from '@phosphor-icons/react/Calendar'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import { UserIcon } from '@phosphor-icons/react/User'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import type { Stories } from '../kit/stories.ts'
import { Column } from '../layout/Column.tsx'
import { Spinner } from '../spinner/Spinner.tsx'
import { Chip } from './Chip.tsx'
import { ChipField, ChipRow } from './ChipField.tsx'
import { Field, FieldDescription, FieldError, FieldLabel } from './Field.tsx'
import { Form } from './Form.tsx'
import { InputAffix } from './InputAffix.tsx'
import { Textarea } from './Textarea.tsx'
import { TextInput } from './TextInput.tsx'

/**
 * `as const` keeps the literals, so that `size` below is a valid prop value and not just a string.
 * A size added to the type doesn't turn up here by itself.
 */
const SIZES = ['sm', 'md', 'lg'] as const

export const stories: Stories = {
  'Text inputs': () => (
    <Column gap="md" style={styles.narrow}>
      {SIZES.map((size) => (
        <TextInput
          key={size}
          size={size}
          Icon={MagnifyingGlassIcon}
          clearable
          defaultValue="Weekly meeting"
          aria-label="Search"
        />
      ))}
      <TextInput placeholder="Name" aria-label="Name" IconEnd={UserIcon} />
      <TextInput variant="filled" placeholder="Filled" aria-label="Filled" />
      <TextInput variant="ghost" defaultValue="Ghost" aria-label="Ghost" />
    </Column>
  ),
  // The loading field is given an end icon as well, to show the spinner in its place. The disabled
  // one has text and `clearable`, so its button is rendered, yet the styles of `TextInput` hide it
  // next to a disabled input.
  States: () => (
    <Column gap="md" style={styles.narrow}>
      <TextInput defaultValue="Loading" loading IconEnd={UserIcon} aria-label="Loading" />
      <TextInput defaultValue="Disabled" disabled clearable aria-label="Disabled" />
      <TextInput defaultValue="Invalid" invalid aria-label="Invalid" />
      <TextInput variant="filled" defaultValue="Invalid" invalid aria-label="Invalid" />
      <TextInput leadingAddon={<InputAffix>app.tavrin.example/</InputAffix>} placeholder="workspace" aria-label="Key" />
      <TextInput trailingAddon={<InputAffix>minutes</InputAffix>} defaultValue="30" aria-label="Length" />
    </Column>
  ),
  // State is set on `Field` and not on the input, whose own `invalid` stays false, so what shows
  // has to come from the field around it. The inputs have no `aria-label` either, since each has a
  // `FieldLabel` beside it.
  Fields: () => (
    <Column gap="lg" style={styles.narrow}>
      <Field>
        <FieldLabel required>Name</FieldLabel>
        <TextInput placeholder="Dana Whitfield" />
        <FieldDescription>Shown to everyone in the workspace.</FieldDescription>
      </Field>
      <Field invalid>
        <FieldLabel>Email</FieldLabel>
        <TextInput defaultValue="dana@" />
        <FieldError match>Enter a valid email address.</FieldError>
      </Field>
      <Field disabled>
        <FieldLabel>Workspace</FieldLabel>
        <TextInput defaultValue="Tavrin" clearable />
      </Field>
    </Column>
  ),
  // The key in `errors` has to equal the `name` of a `Field`, here `key`; renaming one alone would
  // part the message from its field. Neither `FieldError` has words of its own, unlike the one in
  // the story above.
  Form: () => (
    <Form errors={{ key: 'This key is taken.' }}>
      <Column gap="lg" style={styles.narrow}>
        <Field name="name">
          <FieldLabel required>Name</FieldLabel>
          <TextInput required />
          <FieldError />
        </Field>
        <Field name="key">
          <FieldLabel>Key</FieldLabel>
          <TextInput defaultValue="sales" />
          <FieldError />
        </Field>
        <Button type="submit">Save</Button>
      </Column>
    </Form>
  ),
  'Text areas': () => (
    <Column gap="md" style={styles.narrow}>
      <Textarea placeholder="Description" aria-label="Description" />
      <Textarea autoResize rows={1} defaultValue={'It grows\nwith its\ntext'} aria-label="Growing" />
      <Textarea variant="ghost" rows={2} defaultValue="Ghost" aria-label="Ghost" />
      <Textarea variant="transparent" autoResize rows={1} placeholder="Transparent" aria-label="Transparent" />
      <Textarea invalid rows={2} defaultValue="Invalid" aria-label="Invalid" />
      <Textarea disabled rows={2} defaultValue="Disabled" aria-label="Disabled" />
    </Column>
  ),
  // `null` comes with a placeholder and `0` with a text, so a check for truthiness, which would
  // take 0 people for an empty chip, would show up here.
  Chips: () => (
    <ChipRow>
      <Chip value="today" Icon={CalendarIcon}>
        Today
      </Chip>
      <Chip value={null} placeholder="Due date" Icon={CalendarIcon} />
      <Chip value="long">A project with a name that is much too long for a chip</Chip>
      <Chip value={0}>0 people</Chip>
      <Chip value="disabled" disabled>
        Disabled
      </Chip>
      <Chip value="loading" trailing={<Spinner />}>
        Loading
      </Chip>
      <ChipField invalid>
        <Chip value={null} placeholder="Assignee" invalid />
      </ChipField>
    </ChipRow>
  ),
}

/**
 * Declared after the stories that use it, which works because they read it only when they are
 * rendered, once the module has run.
 */
const styles = stylex.create({ narrow: { width: 300 } })
