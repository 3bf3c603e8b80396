/*
 * Gives one assist that is still running, for the recording 'all-hands', with its insights, a
 * summary so far and settings that are all null.
 */
import type { LiveData } from '../data.ts'
import type { Clock } from './clock.ts'

/**
 * The insights stand in the order in which they were made, 07:34 before 07:39, one outdated and
 * one active. 'Decisions' has a title and an empty content, so whoever shows the summary meets a
 * section without text.
 */
export const createLive = (at: Clock) =>
  ({
    liveAssists: [
      {
        recording_id: 'all-hands',
        completed: false,
        insights: [
          {
            id: 'all-hands-1',
            kind: 'heads-up',
            status: 'outdated',
            title: 'The hiring plan comes last',
            content: 'Wilhelmina asked to move it to the end, after the release.',
            follow_up_queries: [],
            created_at: at(0, '07:34'),
          },
          {
            id: 'all-hands-2',
            kind: 'mismatch',
            status: 'active',
            title: 'Two dates for the portal',
            content: 'Marcus said **end of January**; the project’s plan says *12 February*.',
            follow_up_queries: ['Which tasks are still open for the portal?', 'Who set the date in the plan?'],
            created_at: at(0, '07:39'),
          },
        ],
        summary: {
          summary_sections: [
            { title: 'So far', content: 'The reminders are out at **38 clinics**. Support had a quiet week.' },
            { title: 'Decisions', content: '' },
          ],
        },
        customization: { custom_instruction: null, insight_interval_seconds: null, use_entity_context: null },
      },
    ],
  }) satisfies LiveData
