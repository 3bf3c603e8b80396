/*
 * Runs the note editor in a browser against a demo service whose data the tests read and change
 * directly. Typically a test types at the end of Greta's note, then lets Marcus write too, or has
 * a request held or refused, and polls the stored note until the autosave has brought the expected
 * text there. Each test starts with a service of its own, so the order of calls within a test
 * matters: faults must be set before the request they are to catch.
 */
import { useState } from 'react'
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { api, type ApiError } from '~/api/index.ts'
import { compose, endComposition } from '~/ui/kit/compose.ts'
import { WorkspaceProviders } from '../core/testing/WorkspaceProviders.tsx'
import { createDemoService, type DemoService } from '../testService.ts'
import { EntityNoteEditor } from './EntityNoteEditor.tsx'

const path = { workspace_id: 'senna', entity_id: 'greta' }
/**
 * Two paragraphs, so that one person can change the first while the other types at the end of the
 * second, and both edits can be told apart after merging.
 */
const NOTE = 'Call before nine\n\nLikes short mails'

let service: DemoService
beforeEach(() => {
  service = createDemoService()
  // Has to follow the assignment above, since `greta` looks into the current `service`.
  greta().note = NOTE
})
const greta = () => service.data.contacts.find(({ id }) => id === 'greta')!
const saves = () => service.requestsOf('upsertEntityNote')

/**
 * Plays the app around the editor: its buttons unmount the editor, move it to another entity or
 * take away the right to write, while the providers around it stay. So the tests can see what
 * outlives the editor.
 */
function Panel(props: { canUpdate?: boolean }) {
  const [canUpdate, setCanUpdate] = useState(props.canUpdate ?? true)
  const [entityId, setEntityId] = useState<string | null>('greta')
  return (
    <>
      {entityId && <EntityNoteEditor workspaceId="senna" entityId={entityId} canUpdate={canUpdate} variant="rail" />}
      <button onClick={() => setEntityId(null)}>Close</button>
      <button onClick={() => setEntityId('greta')}>Open</button>
      <button onClick={() => setEntityId('omar')}>Next</button>
      <button onClick={() => setCanUpdate(false)}>Refuse</button>
    </>
  )
}
const show = (canUpdate?: boolean) =>
  render(
    <WorkspaceProviders client={service.client}>
      <Panel canUpdate={canUpdate} />
    </WorkspaceProviders>,
  )
const note = () => page.getByLabelText('Notes')
/**
 * Without `exact`, a name would also match buttons that merely contain it.
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
/** A click on the editor would put the cursor into its middle. */
const writeAtEnd = async (text: string) => {
  await expect.element(note()).toHaveAttribute('contenteditable', 'true')
  await note().click()
  // The text passes through the key syntax of `userEvent`, in which `{` and `[` have a meaning, so
  // it should contain neither. An empty text just places the cursor.
  await userEvent.keyboard(`{Control>}{End}{/Control}${text}`)
}
/**
 * Goes past the editor straight to the service. `throwOnError` makes a refused write fail the test
 * here, not later in a poll that times out.
 */
const writeAsMarcus = (content: string) =>
  api.upsertEntityNote({ client: service.clientOf('marcus'), path, body: { content }, throwOnError: true })

test('what two people write at the same time stays, and the cursor with it', async () => {
  await show()
  await writeAtEnd('')
  // In one go: a slow machine would save the first letters, which the colleague's text would then take back.
  await endComposition(', in German')
  await writeAsMarcus(`Call before nine, never on Fridays\n\nLikes short mails`)
  await expect.poll(() => greta().note).toBe('Call before nine, never on Fridays\n\nLikes short mails, in German')
  await expect.element(note()).toHaveTextContent('never on Fridays')
  // Typed without another click, so it lands behind "German" only if taking in the colleague's
  // text left the cursor there.
  await userEvent.keyboard('!')
  await expect.poll(() => greta().note).toBe('Call before nine, never on Fridays\n\nLikes short mails, in German!')
  // The merged text and the one with "!" make two; Marcus's own write isn't counted.
  expect(saves()).toHaveLength(2)
})

test('a note is read anew at each opening, and saved when its panel closes or shows another', async () => {
  await show()
  await writeAtEnd('?')
  await press('Close')
  await expect.poll(() => greta().note).toBe(`${NOTE}?`)

  await writeAsMarcus('All new')
  // Held before the panel opens, so that the read is caught on its way. Until `release`, the
  // loading state has to stand there and not the text of the first visit.
  const { arrived, release } = service.faults.hold('fetchEntityNote')
  await press('Open')
  await arrived
  await expect.element(page.getByText('Loading notes')).toBeVisible()
  release()
  await expect.element(note()).toHaveTextContent('All new')

  await writeAtEnd('!')
  // Moves on before the autosave is awaited: "!" must still reach Greta, and Omar's note must stay
  // empty.
  await press('Next')
  await expect.poll(() => greta().note).toBe('All new!')
  expect(service.data.contacts.find(({ id }) => id === 'omar')!.note).toBe('')
  expect(saves()).toHaveLength(2)
})

test('a colleague’s new line stays when the panel closes while the note is read for saving', async () => {
  await show()
  await writeAtEnd('?')
  await writeAsMarcus(`${NOTE}\n\nMoved to Hanoi`)
  const { arrived, release } = service.faults.hold('fetchEntityNote')
  // Nothing is pressed to bring this about. The autosave reads the stored note before it writes,
  // and this waits for that read.
  await arrived
  await press('Close')
  release()
  await expect.poll(() => greta().note).toBe(`${NOTE}?\n\nMoved to Hanoi`)
})

test('a Vietnamese word is written to its end though a colleague’s line comes before that', async () => {
  await show()
  await writeAtEnd(' ')
  // Leaves the composition open until `endComposition`. Meanwhile the unfinished "đư" is saved
  // along with Marcus's line, and the next `compose` must still replace those letters: the note
  // ends up with "được", not "đưđược".
  await compose('đư')
  await writeAsMarcus(`${NOTE}\n\nMoved to Hanoi`)
  await expect.poll(() => greta().note).toBe(`${NOTE} đư\n\nMoved to Hanoi`)
  await compose('được')
  await endComposition('được')
  await expect.element(note()).toHaveTextContent(/mails được\s*Moved to Hanoi$/)
  await expect.poll(() => greta().note).toBe(`${NOTE} được\n\nMoved to Hanoi`)
})

test('a refused save is told, and the text stays until it is accepted', async () => {
  await show()
  service.faults.add('upsertEntityNote', { error: { status: 503 } })
  await writeAtEnd('?')
  await expect.element(page.getByText("Couldn't save notes").first()).toBeVisible()
  await userEvent.keyboard('!')
  // "?" was refused, yet is stored now: a save sends the whole text, not just what was typed since
  // the last one.
  await expect.poll(() => greta().note).toBe(`${NOTE}?!`)
})

test('a save that fails is told when the panel has gone already', async () => {
  await show()
  await writeAtEnd('?')
  // Here the read that comes before the write fails, not the write itself.
  service.faults.add('fetchEntityNote', { close: true, times: 2 })
  await press('Close')
  await expect.element(page.getByText("Couldn't save notes").first()).toBeVisible()
})

test('a text that can’t be saved is offered when the note is opened again, and no longer once it is stored', async () => {
  await show()
  const body = { code: 'forbidden_action', message: 'No.' } as ApiError
  // Enough refusals for the repeated attempts that closing and reopening may cause.
  service.faults.add('upsertEntityNote', { error: { status: 403, body }, times: 9 })
  await writeAtEnd('?')
  await press('Close')
  const draft = page.getByText('Unsaved changes')
  await press('Open')
  await expect.element(draft).toBeVisible()
  // The editor shows the stored text, without "?". The refused text is offered beside it as a
  // draft, and only for Greta, as the step to Omar checks.
  await expect.element(note()).toHaveTextContent(/mails$/)
  await press('Next')
  await expect.element(draft).not.toBeInTheDocument()
  await press('Open')
  await page.getByRole('button', { name: 'Discard draft' }).click()
  await expect.element(draft).not.toBeInTheDocument()
  expect(Object.keys(localStorage).filter((key) => key.includes('greta'))).toEqual([])

  service.faults.clear()
  await writeAtEnd('!')
  await press('Close')
  // The discarded "?" must not come back with the next save, so this is "!" and not "?!".
  await expect.poll(() => greta().note).toBe(`${NOTE}!`)
  await press('Open')
  await expect.element(note()).toHaveTextContent(/mails!$/)
  expect(draft.elements()).toEqual([])
})

test('whoever may no longer write sees what is stored, and can copy what isn’t', async () => {
  await show()
  const body = { code: 'forbidden_action', message: 'No.' } as ApiError
  service.faults.add('upsertEntityNote', { error: { status: 403, body }, times: 9 })
  await writeAtEnd('?')
  await press('Refuse')
  await expect.element(page.getByRole('button', { name: 'Copy draft' })).toBeVisible()
  await expect.element(note()).toHaveTextContent(/mails$/)
  await page.getByRole('button', { name: 'Discard draft' }).click()
})

test('the note leaves in the moment in which the page does, past a save that is still running', async () => {
  await show()
  const { arrived, release } = service.faults.hold('upsertEntityNote')
  await writeAtEnd('?')
  await arrived
  await userEvent.keyboard('!')
  window.dispatchEvent(new PageTransitionEvent('pagehide'))
  // The first save is still held, so the second body can be here only if leaving the page sent it
  // without waiting for its turn.
  await expect.poll(() => saves().map(({ body }) => body)).toEqual([{ content: `${NOTE}?` }, { content: `${NOTE}?!` }])
  window.dispatchEvent(new PageTransitionEvent('pageshow'))
  release()
})

test('who may only read the note can’t change it', async () => {
  greta().note = ''
  await show(false)
  await expect.element(note()).toHaveAttribute('contenteditable', 'false')
  const empty = note().element().querySelector('.md-placeholder')!
  // The placeholder is drawn by CSS and isn't in the document's text, so its computed style is
  // read, which includes the quotes.
  expect(getComputedStyle(empty, '::before').content).toBe('"No notes"')
})
