/*
 * Drives four recording fields in a real browser page with keys, clicks and a paste, and checks
 * both what they show and what they report. Each test mounts through `show`, which puts a fake
 * desktop and a fake service around the field. Two small harness components keep the value in
 * state and feed it back; the language and duration selects get a fixed value and a spy instead,
 * so they are judged by the single call they make.
 */
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { paste } from '~/ui/kit/paste.ts'
import { createFakeDesktop } from '../core/testing/fakeDesktop.ts'
import { createFakeService } from '../core/testing/fakeService.ts'
import { TestProviders } from '../core/testing/TestProviders.tsx'
import { DurationFilterSelect } from './fields/DurationFilterSelect.tsx'
import { LanguageSelect } from './fields/LanguageSelect.tsx'
import { SpeakerNamePicker } from './fields/SpeakerNamePicker.tsx'
import { TranscriptionTermsField } from './fields/TranscriptionTermsField.tsx'
import type { DurationFilter } from './recordingVocabulary.ts'

const show = (children: React.ReactNode) =>
  render(
    <TestProviders host={createFakeDesktop()} client={createFakeService({}).client}>
      {children}
    </TestProviders>,
  )

/**
 * The picker gets its text back through `value`, so the name has to live in state; the spy alone
 * would leave the field at an empty string.
 */
function Names({ onName }: { onName: (name: string) => void }) {
  const [name, setName] = useState('')
  const change = (next: string) => {
    setName(next)
    onName(next)
  }
  // The group without names is there for the check that its label stays hidden.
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
  await userEvent.keyboard('lin')
  // A function, so that `expect.poll` reads the options anew at each try.
  const options = () =>
    page
      .getByRole('option')
      .elements()
      .map(({ textContent }) => textContent)
  await expect.poll(options).toEqual(['Add ‘lin’ as new speaker', 'Linh'])
  await userEvent.keyboard('h')
  // `linh` equals the suggestion apart from case, so the offer to add it goes. This waiting check
  // comes first, since the two after it look just once.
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

/**
 * Save reports the terms of the latest render, so a term still being typed counts only if the
 * field hands it over before the click is handled.
 */
function Terms({ onSave }: { onSave: (terms: string[]) => void }) {
  const [terms, setTerms] = useState<string[]>([])
  return (
    <>
      <button onClick={() => onSave(terms)}>Save</button>
      <TranscriptionTermsField value={terms} onValueChange={setTerms} />
    </>
  )
}

test('a key term that was typed last counts, however one goes on', async () => {
  const onSave = vi.fn<(terms: string[]) => void>()
  await show(<Terms onSave={onSave} />)
  await page.getByRole('combobox', { name: 'Key terms' }).click()
  // Enter completes the first term. `Senna` is left unfinished while Shift and two Tabs walk back
  // to Save, which the last Enter presses.
  await userEvent.keyboard('Praxis Nord{Enter}Senna{Shift>}{Tab}{Tab}{/Shift}{Enter}')
  await page.getByRole('combobox', { name: 'Key terms' }).click()
  await userEvent.keyboard('An Bình')
  await page.getByText('Save').click()
  await page.getByRole('combobox', { name: 'Key terms' }).click()
  // Comma, semicolon and line break all separate terms; `senna` repeats `Senna` in another case
  // and is dropped, which leaves two new ones.
  paste('Zalo, senna;\r\nMediBridge')
  await page.getByText('Save').click()
  expect(onSave.mock.calls).toEqual([
    [['Praxis Nord', 'Senna']],
    [['Praxis Nord', 'Senna', 'An Bình']],
    [['Praxis Nord', 'Senna', 'An Bình', 'Zalo', 'MediBridge']],
  ])
})

test('languages are searched by their name, and finding one by itself comes first', async () => {
  const onValueChange = vi.fn<(code: string) => void>()
  await show(<LanguageSelect value={null} onValueChange={onValueChange} />)
  const trigger = page.getByLabelText('Recording language')
  await expect.element(trigger).toHaveTextContent('Auto-detect')
  await trigger.click()
  expect(page.getByRole('option').elements()[0]!.textContent).toBe('Auto-detect')
  await userEvent.keyboard('an')
  // All six contain `an` somewhere, as in Korean or Mandarin, so a match need not be at the start.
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
