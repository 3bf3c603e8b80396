/*
 * Tests what the user sees during a meeting: the recording bar, the prompts and the live view. A
 * fake host stands in for the desktop and a fake or demo service for the server; the tests emit
 * events from either one and then look at the page, the calls the host got and the requests the
 * service got. A meeting is ended by `onCompleted` from the host, mostly after its record has been
 * marked as no longer live. Much is polled, since answers, animations and saves arrive later than
 * the action that causes them.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent, type Locator } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { LiveAssistEvent } from '~/api/records.ts'
import type { MeetingPrompt } from '~/bridge/index.ts'
import { transcribe } from '~/service/demo/transcribe.ts'
import { assistChannel } from '~/service/invented/liveMeeting.ts'
import { MeetingPromptsContext } from '../core/desktop/contexts.ts'
import { createFakeDesktop } from '../core/testing/fakeDesktop.ts'
import { TestProviders } from '../core/testing/TestProviders.tsx'
import { createFakeService } from '../core/testing/fakeService.ts'
import { lineElement, placeCaret } from '../intelligence/transcript/testTranscript.tsx'
import { renderApp } from '../testApp.tsx'
import { captureAllHands } from './testCapture.ts'
import { MeetingPromptsRegion } from './overlay/MeetingPromptsRegion.tsx'
import { OverlayPromptList } from './overlay/OverlayPromptList.tsx'
// Loaded with the test, and not while it waits for it.
import './screens/LiveViewPage.tsx'

// A common starting size; tests that need another set it themselves.
beforeEach(() => page.viewport(1280, 800))

// Ending must not depend on data that can vanish: the capture still runs on this computer, and its
// button has to stay usable.
test('the recording bar ends a capture whose recording and workspace are gone for the user', async () => {
  const { service, host } = await captureAllHands()
  const { router } = await renderApp({
    client: service.client,
    path: '/senna/recording-bar/all-hands',
    host,
  })
  const end = page.getByRole('button', { name: 'End' })
  await expect.element(end).toBeVisible()
  const { data } = service
  data.recordings = data.recordings.filter(({ id }) => id !== 'all-hands')
  // Removes just this user's membership of this workspace, so the session and the recording both
  // answer differently at the next read.
  data.members = data.members.filter(({ user_id, workspace_id }) => user_id !== 'linh' || workspace_id !== 'senna')
  // Counting requests tells when the app has asked again, which the page itself wouldn't show if
  // nothing on it changes.
  const reads = () => [service.requestsOf('getCurrentSession').length, service.requestsOf('fetchRecording').length]
  const [sessions, recordings] = reads()
  await expect
    .poll(() => {
      // Sent again at each attempt, as a single focus could come too early to cause a new read of
      // both.
      window.dispatchEvent(new Event('focus'))
      // Both counts must have grown, each compared with the earlier one at its own index.
      return reads().every((count, at) => count > [sessions!, recordings!][at]!)
    })
    .toBe(true)
  // The answers are there, and shown.
  await new Promise((shown) => setTimeout(shown, 300))
  await end.click()
  expect(host.request('recorder', 'end')).toHaveBeenCalledOnce()
  // The answers must not have sent the window to another page either.
  expect(router.state.location.pathname).toBe('/senna/recording-bar/all-hands')
})

test('the recording bar is as large as what it shows, and opens the live view where the user was', async () => {
  const { service, host, state } = await captureAllHands()
  // Its letters are wider than those that stand in for them.
  expect(await document.fonts.load('14px "Inter Variable"')).not.toEqual([])
  await renderApp({ client: service.client, path: '/senna/recording-bar/all-hands', host })
  // The page reports its size to the host, and the last report is the one in force.
  const size = () => host.request('recorder', 'setBarSize').mock.lastCall?.[0] as { width: number; height: number }
  await expect.element(page.getByRole('button', { name: 'Open live view' })).toBeVisible()
  await expect.element(page.getByText('Muting your device also mutes the recording.')).toBeVisible()
  // The bar with nothing opened; the heights further down are measured against it.
  const bare = size()
  expect(bare.width).toBeLessThan(900)
  // A failure shows below the buttons, not over them. It may be gone again before a busy machine looks.
  host.request('recorder', 'setSource').mockResolvedValue({ type: 'failed' })
  // The source doesn't change here, but choosing it still calls `setSource`, whose mocked failure
  // brings up the toast.
  await page.getByRole('button', { name: 'Audio source: All apps' }).click()
  await page.getByRole('menuitemcheckbox', { name: 'All apps' }).click()
  const rooms = () =>
    host.request('recorder', 'setBarSize').mock.calls.map(([sent]) => (sent as typeof bare).height - bare.height)
  // Looks through the whole history of sizes for one that was between 90 and 200 pixels higher
  // than the bare bar, so a toast that has gone already still counts.
  await expect.poll(() => rooms().some((room) => room > 90 && room < 200)).toBe(true)

  await page.getByRole('button', { name: 'Insights' }).click()
  await expect.element(page.getByText('Two dates for the portal')).toBeVisible()
  // The insights add height alone. If the width changed too, the bar would shift under the
  // pointer.
  await expect.poll(() => size().height).toBeGreaterThan(bare.height + 390)
  expect(size().width).toBe(bare.width)
  // With the insights open there are two buttons of this name, and the last one must lead to the
  // insights and not just to the live view.
  await page.getByRole('button', { name: 'Open live view' }).last().click()
  expect(host.request('app', 'openLiveView').mock.lastCall?.[1]).toEqual({ type: 'insights' })

  // A capture that fell back to all sound says so.
  await page.getByRole('button', { name: 'Audio source: All apps' }).click()
  // An open menu needs room as well, or the window would cut it off.
  await expect.poll(() => size().height).toBeGreaterThan(bare.height + 700)
  await userEvent.keyboard('{Escape}')
  // A paused clock has a fixed length, so the text can be known: 3725 seconds are one hour, two
  // minutes and five seconds.
  host.emit('recorder', 'onChange', state({ clock: { type: 'paused', elapsedMs: 3_725_000 } }))
  await expect.element(page.getByText('1:02:05')).toBeVisible()
  await page.getByRole('button', { name: 'Resume' }).click()
  expect(host.request('recorder', 'resume')).toHaveBeenCalledOnce()

  // What was there is never news, and what comes is, whatever this computer's clock says.
  await page.getByRole('button', { name: 'Hide' }).click()
  const { insights } = service.data.liveAssists[0]!
  // Dated years back on purpose. If news were told by comparing dates, this one would be taken for
  // old.
  const late = { ...insights[0]!, id: 'late', title: 'Bo joins later', created_at: '2020-01-01T00:00:00.000Z' }
  // The event carries the whole list and not just the addition, so the page has to find out by
  // itself which one is new.
  const data: LiveAssistEvent = { event: 'insights', insights: [...insights, late] }
  service.events.publish(assistChannel('all-hands'), { data })
  await page.getByRole('button', { name: 'Bo joins later' }).click()
  ;(page.getByRole('button', { name: 'Hide' }).element() as HTMLElement).focus()
  // Hiding by keyboard removes the button that has the focus, so the focus must land on the one
  // that opens the insights again.
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('button', { name: 'Insights' })).toHaveFocus()
  // Once seen, the insight is no longer announced.
  await expect.element(page.getByText('Bo joins later')).not.toBeInTheDocument()
})

// Shows four kinds of prompt at once, in a window about as large as the overlay, and follows which
// one the host is told is under the pointer.
test('prompts stay while they are pointed at, and let the pointer through once they are gone', async () => {
  const host = createFakeDesktop()
  const detected: MeetingPrompt = {
    type: 'detected',
    id: 'a',
    title: null,
    platform: 'browser',
    appName: 'Firefox',
    meetingUrl: 'https://meet.google.com/abc',
    calendarEvent: null,
    detectedAt: new Date().toISOString(),
    starting: false,
  }
  // Its countdown comes from the host and stands still. The 29.4 seconds left are rounded up, so
  // the button reads 30s.
  const ended: MeetingPrompt = {
    type: 'ended',
    id: 'b',
    recordingId: 'r',
    title: 'Weekly sync',
    countdown: { status: 'paused', remainingMs: 29_400 },
  }
  const refused: MeetingPrompt = {
    type: 'notice',
    id: 'c',
    notice: {
      type: 'failed',
      operation: 'start',
      title: 'Retro',
      error: { type: 'permission', permission: 'microphone' },
    },
  }
  // The one prompt here that goes away by itself, when its own bar has run out.
  const resumed: MeetingPrompt = { type: 'resumed', id: 'd', recordingId: 'r', title: 'Planning' }
  host.request('meetingPrompts', 'getState').mockResolvedValue([detected, ended, refused, resumed])
  await page.viewport(408, 560)
  await render(
    <TestProviders host={host} client={createFakeService({}).client}>
      <OverlayPromptList bridge={host.desktop.meetingPrompts} />
    </TestProviders>,
  )
  const hovered = () => host.request('meetingPrompts', 'setHoveredPrompt').mock.lastCall?.[0]
  await expect.element(page.getByText('Google Meet in Firefox')).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Stop recording (30s)' })).toBeVisible()
  await expect.element(page.getByText('Planning')).toBeVisible()
  // Runs the animations to their end at once, so the test needn't wait for them. The resumed
  // prompt is dismissed by that, but the recording must not be ended, as that countdown is the
  // host's to finish.
  for (const countdown of document.getAnimations()) countdown.finish()
  await expect.poll(() => host.request('meetingPrompts', 'dismiss').mock.calls).toContainEqual(['d'])
  expect(host.request('meetingPrompts', 'endRecording')).not.toHaveBeenCalled()
  await page.getByText('Meeting detected').hover()
  await expect.poll(hovered).toBe('a')
  await page.getByRole('button', { name: 'Start recording' }).click()
  expect(host.request('meetingPrompts', 'startRecording')).toHaveBeenCalledWith('a')
  // Takes the prompt away from under a pointer that doesn't move. The host must still hear `null`,
  // or the overlay would go on catching clicks where nothing is left.
  host.emit('meetingPrompts', 'onChange', [refused])
  await expect.poll(hovered).toBe(null)
  await page.getByRole('button', { name: 'Open settings' }).click()
  // The permission is taken from the error inside the notice, so the right page of the settings
  // opens.
  expect(host.request('meetingPrompts', 'openPermissionSettings')).toHaveBeenCalledWith('microphone')
})

test('prompts are answered by keyboard in the main window, and take no key from what one writes', async () => {
  const host = createFakeDesktop()
  const ended: MeetingPrompt = {
    type: 'ended',
    id: 'b',
    recordingId: 'r',
    title: 'Weekly sync',
    countdown: { status: 'paused', remainingMs: 29_400 },
  }
  // Begins empty, so that the prompt arrives while the field already has the focus.
  host.request('meetingPrompts', 'getState').mockResolvedValue([])
  await render(
    <TestProviders host={host} client={createFakeService({}).client}>
      <MeetingPromptsContext value={host.desktop.meetingPrompts}>
        <input />
        <MeetingPromptsRegion />
      </MeetingPromptsContext>
    </TestProviders>,
  )
  const field = page.getByRole('textbox')
  await field.click()
  host.emit('meetingPrompts', 'onChange', [ended])
  const prompts = page.getByRole('region', { name: 'Meeting prompts' })
  // It is there but can't be seen while the user writes, and so doesn't distract.
  await expect.element(prompts).toHaveStyle({ opacity: '0' })
  // The letters must reach the field, and the tabs then carry the focus from it into the prompts,
  // which makes them visible.
  await userEvent.keyboard('Hello{Tab}{Tab}')
  await expect.element(field).toHaveValue('Hello')
  await expect.element(prompts).toHaveStyle({ opacity: '1' })
  // The host is told of the focus as it is of the pointer.
  const focused = () => host.request('meetingPrompts', 'setFocusedPrompt').mock.lastCall?.[0]
  await expect.poll(focused).toBe('b')
  // Enter answers the prompt that has the focus, and here the answer is to let it go.
  await userEvent.keyboard('{Enter}')
  // The recording goes on.
  expect(host.request('meetingPrompts', 'dismiss')).toHaveBeenCalledWith('b')
})

test('what comes in beside a meeting opens in another window, and leaves the notes in view', async () => {
  const { service, host } = await captureAllHands()
  const { router } = await renderApp({ client: service.client, path: '/senna/live/all-hands', host })
  // A window without the focus shows none.
  await page.getByRole('textbox', { name: 'Notes' }).click()
  // Comes from the host, as it would for a notification from the server.
  host.emit('notifications', 'onServerEvent', {
    workspaceId: 'senna',
    event: { event: 'notification-created', notification: service.data.notifications[0]! },
  })
  await page.getByRole('button', { name: 'View', exact: true }).click()
  // The exact list also proves that there was one call. Its path begins with the workspace, so the
  // other window knows where to go.
  await expect.poll(() => host.request('app', 'reveal').mock.calls).toEqual([[expect.stringMatching('^/senna/')]])
  // This window must stay with the meeting.
  expect(router.state.location.pathname).toBe('/senna/live/all-hands')
})

test('whoever comes back to the notes beside a meeting writes on at their end', async () => {
  const { service, host } = await captureAllHands()
  // Written before the page is rendered, so the field starts out with text in it.
  service.data.recordings.find(({ id }) => id === 'all-hands')!.note = 'Call Omar'
  await renderApp({ client: service.client, path: '/senna/live/all-hands', host })
  await expect.element(page.getByLabelText('Notes').and(page.getByRole('textbox'))).toHaveFocus()
  // What has the focus first may not be editable yet, and keys typed before that would be lost.
  await expect.poll(() => document.activeElement!.matches('[contenteditable=true]')).toBe(true)
  await userEvent.keyboard(' today')
  // The order of the words shows where the caret was: at the start, the new text would stand
  // before the old.
  await expect.poll(() => service.requestsOf('upsertEntityNote').at(-1)?.body).toEqual({ content: 'Call Omar today' })
})

// Guards the row's `preventDefault` on a mouse press, which keeps the focus in the notes.
test('whoever pauses the recording goes on with the notes, and records nothing by their spaces', async () => {
  const { service, host } = await captureAllHands()
  await renderApp({ client: service.client, path: '/senna/live/all-hands', host })
  await page.getByRole('textbox', { name: 'Notes' }).click()
  await userEvent.keyboard('Break')
  await page.getByRole('button', { name: 'Pause' }).click()
  // Starts with a space, which would press the button again if it had taken the focus, and so
  // resume the recording.
  await userEvent.keyboard(' until two')
  await expect.poll(() => service.requestsOf('upsertEntityNote').at(-1)?.body).toEqual({ content: 'Break until two' })
  // The words reached the note, and one press stayed one press.
  expect(host.request('recorder', 'pause')).toHaveBeenCalledOnce()
})

test('the live view follows the meeting until it ends', async () => {
  const { service, host, recording } = await captureAllHands()
  // Opens on another tab than the insights, so that these arrive unseen and are counted on their
  // tab.
  await renderApp({ client: service.client, path: '/senna/live/all-hands?panel=summary', host })
  await expect.element(page.getByText('The reminders are out at')).toBeVisible()
  await expect.element(page.getByRole('tab', { name: 'Insights' })).toHaveTextContent('2')
  await page.getByRole('tab', { name: 'Insights' }).click()
  // Opening the tab counts as seeing them, so the number goes.
  await expect.element(page.getByRole('tab', { name: 'Insights' })).not.toHaveTextContent('2')
  await expect.element(page.getByRole('button', { name: 'End', exact: true })).toBeVisible()
  await page.getByRole('button', { name: 'Customize' }).click()
  await page.getByRole('combobox', { name: 'Insight interval' }).click()
  await page.getByRole('option', { name: '30 seconds' }).click()
  const instruction = page.getByRole('textbox', { name: 'Customize live insights' })
  // Half a word, so that the meeting ends in the middle of writing.
  await instruction.fill('Da')
  // The service and the host both have to say so: the event tells the page, and a later read must
  // not contradict it.
  service.data.recordings.find(({ id }) => id === 'all-hands')!.is_live = false
  host.emit('recorder', 'onCompleted', { ...recording, is_live: false })
  await instruction.click()
  // Finishes the word after the end. The Escapes must neither close the form nor throw away what
  // was written.
  await userEvent.keyboard('tes{Escape}{Escape}')
  await page.getByRole('button', { name: 'Reset to default' }).click()
  // Turns down the reset, so the text and the interval are still there to be saved.
  await page.getByRole('button', { name: 'Cancel' }).click()
  await page.getByRole('button', { name: 'Save' }).click()
  // Holds the interval chosen before the end and the word finished after it, so nothing of the
  // form was lost in between.
  await expect
    .poll(() => service.data.liveAssists[0]!.customization)
    .toEqual({ custom_instruction: 'Dates', insight_interval_seconds: 30, use_entity_context: null })
  await expect.element(page.getByRole('button', { name: 'Open in Tavrin' })).toBeVisible()
})

test('live insights stay where they are while the next ones are made', async () => {
  const { service, host } = await captureAllHands()
  await renderApp({ client: service.client, path: '/senna/live/all-hands', host })
  await expect.element(page.getByText('Two dates for the portal')).toBeVisible()
  // Positions are compared as a distance from the button above, so a shift of the whole panel
  // doesn't count as the list moving.
  const topOf = (locator: Locator) => locator.element().getBoundingClientRect().top
  // All of it may still make way for a notice.
  const distance = () =>
    topOf(page.getByRole('tabpanel').getByRole('listitem').first()) -
    topOf(page.getByRole('button', { name: 'Customize' }))
  const before = distance()
  const data: LiveAssistEvent = { event: 'reasoning', index: 0, delta: { text: 'Listening to Omar.' } }
  // Publishes at each attempt, because an event sent before the page listens to the channel
  // reaches nobody.
  await expect
    .poll(() => {
      service.events.publish(assistChannel('all-hands'), { data })
      return page.getByRole('button', { name: 'Generating insights' }).query()
    })
    .not.toBeNull()
  // The line that shows the work in progress must not push the list down.
  expect(distance()).toBeCloseTo(before)
  await page.getByRole('button', { name: 'Generating insights' }).click()
  await expect.element(page.getByText('Listening to Omar.').first()).toBeVisible()
})

test('a meeting that ends takes no unsaved transcript changes with it', async () => {
  const { service, host, recording } = await captureAllHands()
  const row = service.data.recordings.find(({ id }) => id === 'all-hands')!
  // Two lines of speech, so that the edit below touches one and the other must come through
  // unchanged.
  Object.assign(row, transcribe(['linh: The reminders are out.', 'marcus: Good.']))
  await renderApp({ client: service.client, path: '/senna/live/all-hands?panel=transcript', host })
  await page.getByRole('button', { name: 'Edit transcript' }).click()
  // Puts the caret into the second line after four letters, between `Good` and its full stop.
  placeCaret(1, 4)
  await userEvent.keyboard(' news')
  // Leaves the transcript before the meeting ends, so the unsaved edit has to outlive both the
  // change of tab and the end.
  await page.getByRole('tab', { name: 'Summary' }).click()
  host.emit('recorder', 'onCompleted', { ...recording, is_live: false })
  await page.getByRole('tab', { name: 'Transcript' }).click()
  expect(lineElement(1).textContent).toBe('Good news.')
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  // The way out of the ended meeting appears once nothing is left unsaved.
  await expect.element(page.getByRole('button', { name: 'Open in Tavrin' })).toBeVisible()
  // The meeting may have gone on meanwhile.
  expect(row.transcript.captions.map(({ text }) => text)).toEqual(
    expect.arrayContaining(['The reminders are out.', 'Good news.']),
  )
})

// Keeps three pieces of writing open at once when the meeting ends: a note, an edited question and
// a new one.
test('a meeting that ends lets a note and a question be written to their end', async () => {
  const { service, host, recording } = await captureAllHands()
  await renderApp({ client: service.client, path: '/senna/live/all-hands?panel=ask', host })
  const question = page.getByRole('textbox', { name: 'Message' })
  await question.fill('When?')
  await userEvent.keyboard('{Enter}')
  await page.getByRole('button', { name: 'Edit', exact: true }).click()
  // Editing adds a second field above the usual one, so `last` is the new question and `first` the
  // edited one.
  await question.last().fill('Who sends')
  const notes = page.getByLabelText('Notes').and(page.getByRole('textbox'))
  // Moves the focus to the notes, so that the end comes while the user is there and the questions
  // lie unfinished beside them.
  await notes.click()
  service.data.recordings.find(({ id }) => id === 'all-hands')!.is_live = false
  host.emit('recorder', 'onCompleted', { ...recording, is_live: false })
  // Typed without another click, which shows that the end didn't take the focus away.
  await userEvent.keyboard('Remind Omar')
  await expect.poll(() => service.requestsOf('upsertEntityNote').at(-1)?.body).toEqual({ content: 'Remind Omar' })
  const leave = page.getByRole('button', { name: 'Open in Tavrin' })
  await expect.element(leave).toBeVisible()
  await question.last().click()
  await expect.element(question.last()).toHaveValue('Who sends')
  // Emptying the new question must leave the one being edited alone.
  await question.last().fill('')
  await expect.element(question.first()).toHaveValue('When?')
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect.element(notes).toHaveTextContent('Remind Omar')
  await leave.click()
  // Opens the finished recording in the other window, under its lasting address and not the live
  // one.
  expect(host.request('app', 'reveal').mock.calls).toEqual([['/senna/recordings/all-hands']])
})

test('the notes beside a meeting end above its controls, and go with it when nobody has written any', async () => {
  const { service, host, recording } = await captureAllHands()
  await renderApp({ client: service.client, path: '/senna/live/all-hands', host })
  const notes = page.getByRole('textbox', { name: 'Notes' })
  const end = page.getByRole('button', { name: 'End', exact: true })
  const place = (element: Element) => element.getBoundingClientRect()
  await expect.element(notes).toBeVisible()
  await expect.element(end).toBeVisible()
  // Checks a wide and a narrow window, as the layout must hold in both: the notes scroll above the
  // controls and don't run beneath them.
  for (const width of [1280, 760]) {
    await page.viewport(width, 800)
    const { bottom } = place(notes.element().closest('[data-scroller]')!)
    expect(bottom).toBeLessThan(place(end.element()).top)
    // All of the page down to there takes a press.
    await expect.poll(() => bottom - place(notes.element()).bottom).toBeLessThan(40)
  }
  // Measured at the last width of the loop, 760, where the tabs stand below the controls.
  const { bottom } = place(end.element())
  expect(bottom).toBeLessThan(place(page.getByRole('tab', { name: 'Live' }).element()).top)

  // Puts the caret into the empty notes. Focus without text must not keep the field once the
  // meeting is over.
  await notes.click()
  service.data.recordings.find(({ id }) => id === 'all-hands')!.is_live = false
  host.emit('recorder', 'onCompleted', { ...recording, is_live: false })
  await expect.element(page.getByRole('heading', { name: 'Recording ended' })).toBeVisible()
  await expect.element(notes).not.toBeInTheDocument()
})
