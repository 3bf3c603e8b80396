/*
 * Holds the content of the feature tours and finds the one that belongs to a path. A path is
 * reduced to its first segment, the segment is mapped to a tour id, and the id is looked up in the
 * list; a miss at either step ends in `undefined`. Texts are kept as message descriptors, not
 * strings, so this constant data can be built at load and translated when it is rendered. Callers
 * get the entries of the list themselves and may compare them by identity.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { TourPictureName } from './TourPicture.tsx'

/**
 * One step of a tour: a drawn scene and the words that go with it.
 */
export interface FeatureTourSlide {
  /**
   * The name of a scene, not a file or URL; it must be a key of the pictures in `TourPicture.tsx`.
   */
  image: TourPictureName
  title: MessageDescriptor
  /** Markdown, in which `[workspace]` stands for the key of the workspace in view. */
  description: MessageDescriptor
}

/**
 * Everything the help menu and the dialog need for one area of the app.
 */
export interface FeatureTourSection {
  /**
   * Names the tour, not the path: `scheduling` is reached from both `bookings` and
   * `booking-pages`. A new id needs an entry in the list and a segment that leads to it; the
   * compiler asks for neither.
   */
  id: 'recordings' | 'tasks' | 'projects' | 'chat' | 'scheduling' | 'reporting'
  /**
   * Put into the "About …" item of the help menu once translated, so it has to read well as a name
   * within that phrase.
   */
  menuLabel: MessageDescriptor
  slides: readonly FeatureTourSlide[]
}

/**
 * The ids must be unique, as the lookup takes the first match and a second entry with the same id
 * would never be found. The order of the tours has no bearing on the lookup. Links in the
 * descriptions keep the `[workspace]` mark in their text, so translations have to carry it over
 * unchanged.
 */
export const FEATURE_TOURS: readonly FeatureTourSection[] = [
  {
    id: 'recordings',
    menuLabel: msg`Recordings`,
    slides: [
      {
        image: 'notes-capture',
        title: msg`Record and transcribe meetings`,
        description: msg`Record a meeting in Tavrin or upload an audio or video file. Search the transcript by speaker and jump to any moment.`,
      },
      {
        image: 'notes-and-insights',
        title: msg`Focus on the conversation`,
        description: msg`Take notes during the meeting. Tavrin combines your notes with the transcript when generating the summary.`,
      },
      {
        image: 'notes-summary',
        title: msg`Structured AI summaries`,
        description: msg`Get a summary of the discussion, decisions, and next steps after each meeting. Choose a format in [Summary templates](/[workspace]/settings/summary-templates) or add custom instructions.`,
      },
      {
        image: 'notes-suggestions',
        title: msg`Suggested tasks`,
        description: msg`Review tasks suggested from the meeting transcript. Assign an owner and due date, or dismiss suggestions you don't need.`,
      },
      {
        image: 'real-time-transcript-and-insights',
        title: msg`Real-time transcript and insights`,
        description: msg`Follow the transcript and fix speaker names or terms in real time. Live insights surface key points and suggested questions during the conversation.`,
      },
      {
        image: 'tailored-live-assistance',
        title: msg`Customize live insights`,
        description: msg`Tell Tavrin what to focus on during a meeting, such as unanswered questions or risks. Choose which attached resources Tavrin can use.`,
      },
    ],
  },
  {
    id: 'tasks',
    menuLabel: msg`Tasks`,
    slides: [
      {
        image: 'tasks-board',
        title: msg`Flexible task views`,
        description: msg`View your team's tasks in a list or on a board grouped by status. Drag a task between columns to update its status, or use the list to review priorities and assignments.`,
      },
      {
        image: 'tasks-comments',
        title: msg`Task discussions`,
        description: msg`Discuss work, share files, and leave feedback in a task's comment thread.`,
      },
      {
        image: 'tasks-activity',
        title: msg`Complete activity history`,
        description: msg`See who changed a task's status, assignee, dates, or attachments, and when.`,
      },
    ],
  },
  {
    id: 'projects',
    menuLabel: msg`Projects`,
    slides: [
      {
        image: 'projects-roadmap',
        title: msg`Timeline and roadmaps`,
        description: msg`Plan project dates and milestones on a shared timeline. Track overlapping work, upcoming deadlines, and schedule changes.`,
      },
      {
        image: 'projects-updates',
        title: msg`Project status tracking`,
        description: msg`Share progress updates and mark a project as on track, at risk, or off track.`,
      },
      {
        image: 'projects-reports',
        title: msg`Delivery reporting`,
        description: msg`Track remaining work, scope changes, and how tasks move through statuses over time.`,
      },
    ],
  },
  {
    id: 'chat',
    menuLabel: msg`Tavrin AI`,
    slides: [
      {
        image: 'chat-ask',
        title: msg`Workspace-wide AI chat`,
        description: msg`Ask questions about your meetings, find tasks, or draft project updates using information across your workspace.`,
      },
      {
        image: 'chat-sources',
        title: msg`Sources`,
        description: msg`Check the sources behind an answer. Open a citation to jump to that moment in the recording or transcript.`,
      },
      {
        image: 'chat-anywhere',
        title: msg`Ask about this page`,
        description: msg`Open Ask Tavrin while viewing a recording, task, or project to ask questions or draft follow-ups about it.`,
      },
    ],
  },
  {
    id: 'scheduling',
    menuLabel: msg`Scheduling`,
    slides: [
      {
        image: 'booking-page',
        title: msg`Custom booking pages`,
        description: msg`Set your meeting duration, location, and availability in [Booking pages](/[workspace]/booking-pages). People pick a time from your link, and confirmed bookings go straight to your calendar.`,
      },
    ],
  },
  {
    id: 'reporting',
    menuLabel: msg`Reporting`,
    slides: [
      {
        image: 'reporting-analytics',
        title: msg`Workspace analytics`,
        description: msg`Review task completion, cycle times, and on-time performance across teams in [Reports](/[workspace]/reports/tasks). Compare trends and see where work is piling up.`,
      },
    ],
  },
]

/** By the first part of a path below the workspace. */
const FEATURE_TOUR_BY_SEGMENT: Record<string, FeatureTourSection['id']> = {
  recordings: 'recordings',
  tasks: 'tasks',
  projects: 'projects',
  chat: 'chat',
  bookings: 'scheduling',
  'booking-pages': 'scheduling',
  reports: 'reporting',
}

/**
 * Expects the path with the workspace key already taken off; with `/acme/tasks` the first segment
 * would be `acme`, which is no known area.
 */
export function featureTourForPath(path: string): FeatureTourSection | undefined {
  // Splitting `/tasks/12` gives an empty string, `tasks` and `12`; `find(Boolean)` skips the empty
  // one that the leading slash leaves. For `/` nothing remains and the segment is empty.
  const segment = path.split('/').find(Boolean) ?? ''
  // The segment comes from the URL, so the own-property check keeps words such as `constructor`
  // from finding what the object inherits.
  const id = Object.hasOwn(FEATURE_TOUR_BY_SEGMENT, segment) ? FEATURE_TOUR_BY_SEGMENT[segment] : undefined
  // With `id` undefined no entry matches, so an area without a tour needs no branch of its own.
  return FEATURE_TOURS.find((tour) => tour.id === id)
}
