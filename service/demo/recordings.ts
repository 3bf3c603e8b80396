import type { RecordingRow, ServiceData } from '../data.ts'
import { createRecordingRow, forEveryone } from '../rows.ts'
import type { Clock } from './clock.ts'
import { everyone, participantOf, people } from './people.ts'
import { transcribe } from './transcribe.ts'
import { kickoff, standup, trainingCall } from './transcripts.ts'
import { createMeetings } from './year/meetings.ts'

export const participant = (id: string) => participantOf([...people, ...everyone].find((person) => person.id === id)!)

export function createRecordings(at: Clock) {
  const recording = (id: string, title: string, start_time: string, owner_id: string, fields: Partial<RecordingRow>) =>
    createRecordingRow({
      id,
      workspace_id: 'senna',
      title,
      start_time,
      created_at: start_time,
      updated_at: start_time,
      owner_id,
      permissions: [forEveryone('senna', 'viewer')],
      participants: [participant(owner_id)],
      ...fields,
    })

  return {
    recordings: [
      recording('portal-kickoff', 'Patient portal kick-off', at(-5, '10:00'), 'linh', {
        ...transcribe(kickoff),
        accessory: { type: 'emoji', emoji: 'rocket' },
        location: { type: 'workspace' },
        has_video: true,
        language: 'en',
        participants: ['linh', 'marcus', 'aisha', 'priya'].map(participant),
        summary: [
          {
            title: 'Overview',
            content:
              'The team agreed on what the first release of the portal does: **book, move and cancel**. Reminders follow two weeks later.',
          },
          {
            title: 'Decisions',
            content: '- One sign-in for all clinics\n- SMS and Zalo, no e-mail reminders\n- Pilot in two clinics',
          },
          { title: 'Next steps', content: '1. Linh writes the reminder texts\n2. Priya mends the sign-in link' },
        ],
        note: 'Ask Praxis Nord whether they want to be the second pilot.',
      }),
      recording('standup', 'Engineering stand-up', at(-1, '16:00'), 'marcus', {
        ...transcribe(standup),
        language: 'en',
        participants: ['marcus', 'bao', 'tomas', 'nam', 'priya'].map(participant),
      }),
      recording('training-call', 'Đào tạo lễ tân: Phòng khám Vật lý trị liệu An Bình', at(-3, '14:30'), 'han', {
        ...transcribe(trainingCall),
        location: { type: 'workspace' },
        language: 'vi',
        participants: [
          participant('han'),
          { id: 'participant-thu', name: 'Cô Thu', email: 'thu@anbinh.example', user_id: null },
        ],
      }),
      recording('renewal', 'Renewal call with Praxis Nord', at(0, '08:15'), 'linh', {
        status: 'processing',
        transcription_status: 'processing',
        summary_status: 'pending',
        duration: 1894,
        permissions: [],
      }),
      recording('interview', 'Clinic owner interview (first try, microphone was off)', at(-12, '11:00'), 'linh', {
        status: 'failed',
        transcription_status: 'failed',
        summary_status: 'failed',
        duration: 41,
        permissions: [],
      }),
      recording('garden-plan', 'Họp nhóm vườn', at(-7, '19:00'), 'minh', {
        workspace_id: 'garden',
        permissions: [forEveryone('garden')],
        duration: 2400,
        language: 'vi',
      }),
      ...createMeetings(at),
    ],
  } satisfies Partial<ServiceData>
}
