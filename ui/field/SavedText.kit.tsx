/*
 * Shows the self-saving title and description on one page, with a save that takes a while and may
 * be refused. React state plays the stored record: a successful save sets it, and it flows back
 * into the fields as `value`. The caption prints that state, so what is typed and what is stored
 * can be compared.
 */
import { useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Stories } from '../kit/stories.ts'
import { Column } from '../layout/Column.tsx'
import { Text } from '../text/Text.tsx'
import { SavedMarkdown } from './SavedMarkdown.tsx'
import { SavedTextInput } from './SavedTextInput.tsx'

/**
 * A save hangs for 600 ms, which leaves time to type on or leave the field while it is under way.
 */
const later = () => new Promise((done) => setTimeout(done, 600))

function Page({ readOnly = false, refuses = false }: { readOnly?: boolean; refuses?: boolean }) {
  const [title, setTitle] = useState('Ra mắt cổng bệnh nhân')
  const [description, setDescription] = useState(
    'Everything that has to be **done** before the launch.\n\n- Texts\n- Tests',
  )
  // Takes the setter first and gives back the save function, so both fields share it. The refusal
  // comes after the wait, as a rejected promise, and `set` is then never reached: the caption
  // keeps the old text.
  const save = (set: (text: string) => void) => async (text: string) => {
    await later()
    if (refuses) throw new Error('Refused')
    set(text)
  }
  return (
    <Column gap="md" style={styles.page}>
      <SavedTextInput required label="Title" value={title} onSave={save(setTitle)} readOnly={readOnly} />
      <SavedMarkdown
        value={description}
        onSave={save(setDescription)}
        readOnly={readOnly}
        placeholder="Add a description…"
        aria-label="Description"
      />
      <Text variant="caption" color="textTertiary">
        Stored: {title} — {description}
      </Text>
    </Column>
  )
}

/**
 * Each story mounts a page with state of its own, so nothing saved in one shows in another.
 */
export const stories: Stories = {
  'Title and description that save by themselves': () => <Page />,
  'Only to be read': () => <Page readOnly />,
  'Refused by the service': () => <Page refuses />,
}

const styles = stylex.create({ page: { width: 480, maxWidth: '100%' } })
