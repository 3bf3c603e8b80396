/*
 * Goes through the speaker dialog with the keyboard and buttons while the transcript changes twice
 * underneath it. The first change reaches the open form and reorders its clips. The second stays
 * unnoticed until saving, which has to fail once and then succeed.
 */
import { useState } from 'react'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { api, type Recording } from '~/api/index.ts'
import { WorkspaceProviders } from '../../core/testing/WorkspaceProviders.tsx'
import { createDemoService } from '../../testService.ts'
import { IdentifySpeakersDialog } from './IdentifySpeakersDialog.tsx'

const path = { workspace_id: 'senna', recording_id: 'training-call' }

/**
 * Holds the open state, so that the dialog really closes if it asks to.
 */
function Identification({ recording }: { recording: Recording }) {
  const [open, setOpen] = useState(true)
  return <IdentifySpeakersDialog {...{ recording, open }} onOpenChange={setOpen} />
}

test('names are given speaker by speaker, and survive a transcript that has changed meanwhile', async () => {
  const service = createDemoService({ user: 'han' })
  const { data: recording } = await api.fetchRecording({ client: service.client, path, throwOnError: true })
  await render(
    <WorkspaceProviders client={service.client}>
      <Identification recording={recording} />
    </WorkspaceProviders>,
  )
  const input = page.getByRole('combobox', { name: "Who's speaking?" })
  await expect.element(page.getByText('Clip 1 of 2')).toBeVisible()
  // The spaces around the name are typed on purpose: it must come back trimmed.
  await userEvent.keyboard(' Ngọc Hân {Enter}')
  await expect.element(page.getByText('Clip 2 of 2')).toBeVisible()
  await expect.element(input).toHaveFocus()
  // The dialog has to survive both presses of Escape with its names, as Back is clicked next.
  await userEvent.keyboard('Thu{Escape}')
  await userEvent.keyboard('{Escape}')
  await page.getByRole('button', { name: 'Back' }).click()
  await expect.element(input).toHaveValue('Ngọc Hân')
  await page.getByRole('button', { name: 'Next' }).click()
  await expect.element(input).toHaveValue('Thu')

  const row = service.data.recordings.find(({ id }) => id === path.recording_id)!
  // Another speaker comes first by now. The name stays with the one whose voice was played.
  row.transcript.captions[0]!.speaker_id = row.speakers[1]!.id
  row.transcript.version += 1
  // Makes the query fetch again. The form stays with the speaker called Thu, who was clip 2 and is
  // now clip 1, so Next leads to the other one.
  window.dispatchEvent(new Event('visibilitychange'))
  await expect.element(page.getByText('Clip 1 of 2')).toBeVisible()
  await page.getByRole('button', { name: 'Next' }).click()
  await expect.element(input).toHaveValue('Ngọc Hân')

  // No event follows this time, so the form still holds the older version and the first save is
  // refused. The second reads the transcript before sending.
  row.transcript.version += 1
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(page.getByText("Couldn't update speakers").first()).toBeVisible()
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(page.getByText('Speakers updated')).toBeVisible()
  // Each name has reached its own speaker although the clips had changed places.
  expect(row.speakers.map(({ name }) => name)).toEqual(['Ngọc Hân', 'Thu'])
})
