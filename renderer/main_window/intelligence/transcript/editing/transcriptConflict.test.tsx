/*
 * Runs the transcript pane in a browser against a demo service, to check what becomes of unsaved
 * edits when a save goes wrong. One test has a second client change captions while a draft is
 * open, then follows the draft through the refused save, the reload from the toast and a second
 * save. The other lets the service store the changes but lose its answer. Both start from `edit`,
 * and each creates its own service, so stored changes don't carry over.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { api, type TranscriptChange } from '~/api/index.ts'
import { WorkspaceProviders } from '../../../core/testing/WorkspaceProviders.tsx'
import { RecordingPlayerProvider } from '../../../recordings/player/RecordingPlayerProvider.tsx'
import { createDemoService, type DemoService } from '../../../testService.ts'
import { RecordingTranscriptPane } from '../RecordingTranscriptPane.tsx'
import { lineElement, lineTexts, placeCaret } from '../testTranscript.tsx'

const path = { workspace_id: 'senna', recording_id: 'portal-kickoff' }
const button = (name: string) => page.getByRole('button', { name, exact: true })

/**
 * Resolves once the edit button was clicked, so callers can type into lines straight away. The box
 * has a fixed size because the pane is laid out for real.
 */
async function edit(service: DemoService): Promise<void> {
  const { data: recording } = await api.fetchRecording({ client: service.client, path, throwOnError: true })
  await render(
    <WorkspaceProviders client={service.client}>
      <RecordingPlayerProvider recording={recording}>
        <div style={{ display: 'flex', width: 480, height: 600 }}>
          <RecordingTranscriptPane recording={recording} />
        </div>
      </RecordingPlayerProvider>
    </WorkspaceProviders>,
  )
  await button('Edit transcript').click()
}

test.each(['before the window returns', 'once the window has returned'])(
  "a colleague's caption is never overwritten: saved %s",
  async (time) => {
    const service = createDemoService()
    await edit(service)
    // Read before any typing, since the expectations further down are built from these original
    // texts.
    const [first, second, third] = lineTexts() as [string, string, string]
    for (const index of [0, 1]) {
      placeCaret(index, 0)
      await userEvent.keyboard(`My own ${index}. `)
    }

    const stored = () => service.data.recordings.find(({ id }) => id === path.recording_id)!.transcript
    // The second caption is skipped on purpose. The colleague changes the first, which clashes
    // with the draft, and the third, which the draft leaves alone, so the second shows that an
    // edit without a clash survives.
    const [one, , three] = stored().captions
    const changes: TranscriptChange[] = [one!, three!].map(({ id }) => ({
      type: 'update_caption',
      caption_id: id,
      text: 'From Marcus.',
    }))
    const body = { version: stored().version, changes }
    await api.updateRecordingTranscript({ client: service.clientOf('linh'), path, body, throwOnError: true })
    const hasReturned = time.startsWith('once')
    // Stands in for the user coming back to the window. Without it the third line must still show
    // its old text when Save is clicked.
    if (hasReturned) window.dispatchEvent(new Event('visibilitychange'))
    await expect.poll(() => lineTexts()[2]).toBe(hasReturned ? 'From Marcus.' : third)

    await button('Save').click()
    lineElement(0).focus()
    // Reaches the toast's reload button by keyboard alone.
    await userEvent.keyboard('{F6}{Tab}{Tab}{Enter}')
    await expect.element(page.getByText(`My own 0. ${first}`)).toBeVisible()
    await expect.element(button('Copy draft')).toBeVisible()
    await expect.poll(() => lineTexts().slice(0, 3)).toEqual(['From Marcus.', `My own 1. ${second}`, 'From Marcus.'])
    const { left, top } = lineElement(0).getBoundingClientRect()
    // A point just inside the line's corner must hit the line itself, so nothing may lie over it
    // after the reload.
    expect(document.elementFromPoint(left + 2, top + 4)).toBe(lineElement(0))
    expect(document.activeElement).toBe(lineElement(0))
    await button('Save').click()
    await expect.element(button('Save')).not.toBeInTheDocument()
    const saved = ['From Marcus.', `My own 1. ${second}`, 'From Marcus.']
    expect(
      stored()
        .captions.slice(0, 3)
        .map(({ text }) => text),
    ).toEqual(saved)

    // What is left stays until it was copied, and may be written over the colleague's text on purpose.
    await button('Edit transcript').click()
    // The first line now shows the colleague's text, so replacing all of it is a fresh edit that
    // saves without a conflict.
    lineElement(0).focus()
    await userEvent.keyboard('{Control>}a{/Control}Again.')
    await button('Save').click()
    await expect.poll(() => stored().captions[0]!.text).toBe('Again.')
    await button('Discard draft').click()
    await expect.element(button('Copy draft')).not.toBeInTheDocument()
  },
)

test('nothing is left to save of changes that were stored though their answer was lost', async () => {
  const service = createDemoService()
  await edit(service)
  placeCaret(0, 0)
  await userEvent.keyboard('My own. ')
  service.faults.add('updateRecordingTranscript', { loseAnswer: true })
  await button('Save').click()
  await expect.element(page.getByText('Check your internet connection, then try again.').first()).toBeVisible()
  // The draft now matches what is stored, so there is no change left to send, while the line keeps
  // the typed words.
  await expect.element(button('Save')).toBeDisabled()
  expect(lineTexts()[0]).toMatch(/^My own\. /)
})
