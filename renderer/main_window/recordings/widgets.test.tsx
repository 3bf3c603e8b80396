import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import '~/ui/base.css'
import { createFakeDesktop } from '../core/testing/fakeDesktop.ts'
import { createFakeService } from '../core/testing/fakeService.ts'
import { TestProviders } from '../core/testing/TestProviders.tsx'
import { ClipPlayer } from './ClipPlayer.tsx'
import { DurationFilterSelect } from './DurationFilterSelect.tsx'
import { LanguageSelect } from './LanguageSelect.tsx'
import type { DurationFilter } from './recordingVocabulary.ts'
import { SpeakerNamePicker } from './SpeakerNamePicker.tsx'

const show = (children: React.ReactNode) =>
  render(
    <TestProviders host={createFakeDesktop()} client={createFakeService({}).client}>
      {children}
    </TestProviders>,
  )

function Names({ onName }: { onName: (name: string) => void }) {
  const [name, setName] = useState('')
  const change = (next: string) => {
    setName(next)
    onName(next)
  }
  const groups = [
    { key: 'people', label: 'Participants', names: ['Linh', 'Marcus'] },
    { key: 'none', label: 'Nobody', names: [] },
  ]
  return <SpeakerNamePicker value={name} onValueChange={change} groups={groups} />
}

test('a speaker gets a suggested name or any other one', async () => {
  const onName = vi.fn<(name: string) => void>()
  await show(<Names onName={onName} />)
  const input = page.getByRole('combobox', { name: "Who's speaking?" })
  await expect.element(input).toHaveFocus()
  await userEvent.keyboard('linh')
  await expect.element(page.getByRole('option', { name: 'Linh' })).toHaveAttribute('aria-selected', 'true')
  expect(page.getByText('as new speaker').elements()).toEqual([])
  expect(page.getByText('Nobody').elements()).toEqual([])
  await userEvent.keyboard('da')
  await page.getByRole('option', { name: 'Add ‘linhda’ as new speaker' }).click()
  await expect.element(input).toHaveValue('linhda')
  await input.fill('')
  await input.click()
  await page.getByRole('option', { name: 'Marcus' }).click()
  await expect.element(input).toHaveValue('Marcus')
  expect(onName).toHaveBeenLastCalledWith('Marcus')
})

test('languages are searched by their name, and finding one by itself comes first', async () => {
  const onValueChange = vi.fn<(code: string) => void>()
  await show(<LanguageSelect value={null} onValueChange={onValueChange} />)
  const trigger = page.getByLabelText('Recording language')
  await expect.element(trigger).toHaveTextContent('Auto-detect')
  await trigger.click()
  expect(page.getByRole('option').elements()[0]!.textContent).toBe('Auto-detect')
  await userEvent.keyboard('an')
  await expect
    .poll(() =>
      page
        .getByRole('option')
        .elements()
        .map(({ textContent }) => textContent),
    )
    .toEqual(['German', 'Italian', 'Japanese', 'Korean', 'Mandarin Chinese', 'Spanish'])
  await page.getByRole('option', { name: 'Spanish' }).click()
  expect(onValueChange).toHaveBeenCalledExactlyOnceWith('es')
})

test('any duration is a choice as well', async () => {
  const onValueChange = vi.fn<(filter: DurationFilter | null) => void>()
  await show(<DurationFilterSelect value="over_90" onValueChange={onValueChange} />)
  const trigger = page.getByLabelText('Filter by duration')
  await expect.element(trigger).toHaveTextContent('Over 90 minutes')
  await trigger.click()
  await page.getByRole('option', { name: 'Any duration' }).click()
  expect(onValueChange).toHaveBeenCalledExactlyOnceWith(null)
})

/** Silence, one byte a sample. */
function createSound(seconds: number): string {
  const bytes = new Uint8Array(44 + seconds * 8000).fill(128)
  const view = new DataView(bytes.buffer)
  const write = (place: number, text: string) => bytes.set(new TextEncoder().encode(text), place)
  write(0, 'RIFF')
  view.setUint32(4, bytes.length - 8, true)
  write(8, 'WAVEfmt ')
  view.setUint32(16, 16, true)
  view.setUint32(20, 0x0001_0001, true)
  view.setUint32(24, 8000, true)
  view.setUint32(28, 8000, true)
  view.setUint32(32, 0x0008_0001, true)
  write(36, 'data')
  view.setUint32(40, seconds * 8000, true)
  return URL.createObjectURL(new Blob([bytes], { type: 'audio/wav' }))
}

test('a clip plays its own span, and again from its start', async () => {
  const src = createSound(6)
  // Without a gesture before it the browser plays no sound.
  await userEvent.click(document.body)
  const { container } = await show(<ClipPlayer src={src} hasVideo={false} clip={{ start: 2, end: 3 }} />)
  const media = container.querySelector('video')!
  await expect.poll(() => media.paused && media.currentTime).toBeGreaterThanOrEqual(3)
  expect(media.currentTime).toBeLessThan(3.6)
  await expect.element(page.getByText('0:01 / 0:01')).toBeVisible()
  await page.getByRole('button', { name: 'Play clip' }).click()
  await expect.element(page.getByRole('button', { name: 'Pause clip' })).toBeVisible()
  expect(media.currentTime).toBeLessThan(3)
})
