import type { RecordingRow } from '../data.ts'
import { everyone } from './people.ts'

const nameOf = (id: string) => everyone.find((person) => person.id === id)?.name ?? id

/** Lines of `speaker: what they said`, spread over the time that saying them takes, with a pause after each. */
export function transcribe(lines: string[], pause = 0.5): Pick<RecordingRow, 'transcript' | 'speakers' | 'duration'> {
  const speakers = new Map<string, string>()
  let clock = 2
  const captions = lines.map((line, index) => {
    const split = line.indexOf(': ')
    const [speaker, text] = [line.slice(0, split), line.slice(split + 2)]
    speakers.set(speaker, nameOf(speaker))
    const start = clock
    const end = start + 1 + text.length / 15
    clock = end + pause
    return { id: index + 1, start, end, text, speaker_id: speaker }
  })
  return {
    transcript: { version: 1, captions },
    speakers: [...speakers].map(([id, name]) => ({ id, name })),
    duration: Math.ceil(clock),
  }
}
