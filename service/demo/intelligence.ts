/*
 * Fills one array with suggestions for three meetings and returns it with an empty feedback list
 * and the summary templates. An inner helper appends one row per call and takes the row's id and
 * position from what the array holds at that moment. The order of the calls is therefore data:
 * moving one, or putting one in between, renumbers later rows of the same meeting.
 */
import type { Id, SuggestionKind } from '~/api/records.ts'
import type { IntelligenceData, SuggestionRow } from '../data.ts'
import type { Clock } from './clock.ts'
import { createSummaryTemplates } from './summaryTemplates.ts'

/**
 * Takes the row type that belongs to the kind and drops what suggest fills in. State, action and
 * subject_id come back as optional, since they have defaults that a call may replace.
 */
type Fields<Kind extends SuggestionKind> = Omit<
  Extract<SuggestionRow, { suggestion_type: Kind }>,
  'id' | 'workspace_id' | 'entity_id' | 'suggestion_type' | 'position' | 'state' | 'action' | 'subject_id'
> &
  Partial<Pick<SuggestionRow, 'state' | 'action' | 'subject_id'>>

/** What came out of the meetings: of every kind and state, for new records and for those that exist. */
export function createIntelligence(at: Clock): IntelligenceData {
  const suggestions: SuggestionRow[] = []
  const suggest = <Kind extends SuggestionKind>(entity_id: Id, suggestion_type: Kind, fields: Fields<Kind>): void => {
    // Counted before the push, from zero and for this entity alone. The third call for
    // 'portal-kickoff' finds two rows, so it gets position 2 and the id
    // 'portal-kickoff-suggestion-3'; 'training-call' begins again at 0.
    const position = suggestions.filter((row) => row.entity_id === entity_id).length
    // The fields come last and so win over the defaults. The cast is there because TypeScript
    // can't match a generic kind to one member of the union; what a caller passes is still checked
    // against Fields.
    suggestions.push({
      id: `${entity_id}-suggestion-${position + 1}`,
      workspace_id: 'senna',
      entity_id,
      suggestion_type,
      position,
      state: 'open',
      action: 'create',
      subject_id: null,
      ...fields,
    } as unknown as SuggestionRow)
  }

  suggest('portal-kickoff', 'task', {
    title: 'Make the sign-in link good for an hour and for one use',
    description: 'Some mail servers deliver later than ten minutes.',
    team_id: 'eng',
    assignee_id: 'priya',
    priority: 'high',
    due_at: at(3, '17:00'),
  })
  suggest('portal-kickoff', 'task', {
    title: 'Put the clinic’s phone number at the top of the booking page',
    team_id: 'pd',
    assignee_id: 'aisha',
    estimate: 2,
  })
  suggest('portal-kickoff', 'task', {
    title: 'Ask the clinics for their reminder texts',
    team_id: 'care',
    assignee_name: 'Cô Thu',
  })
  // An update names its record in subject_id and lists just what is to change, so there is no
  // title here.
  suggest('portal-kickoff', 'task', {
    action: 'update',
    subject_id: 'pd-1',
    priority: 'urgent',
    due_at: at(9, '17:00'),
  })
  suggest('portal-kickoff', 'task', {
    action: 'update',
    subject_id: 'eng-1',
    assignee_id: 'bao',
    priority: 'urgent',
  })
  suggest('portal-kickoff', 'task', { title: 'Order lunch for the workshop', team_id: 'pd', state: 'dismissed' })
  // Accepted, with the default action 'create' and a subject_id: a filled subject_id alone doesn't
  // tell an update from a new record.
  suggest('portal-kickoff', 'task', {
    title: 'Sign-in link expires while the mail is on its way',
    team_id: 'eng',
    state: 'accepted',
    subject_id: 'eng-2',
  })
  suggest('portal-kickoff', 'project', {
    name: 'Pilot in two clinics',
    description: 'An Bình first, then one clinic outside Vietnam.',
    lead_id: 'linh',
    priority: 'high',
    end_date: at(35),
  })
  suggest('portal-kickoff', 'project', {
    action: 'update',
    subject_id: 'portal',
    priority: 'urgent',
    lead_name: 'Dana Whitfield',
  })
  suggest('portal-kickoff', 'project_update', {
    project_id: 'portal',
    health: 'on_track',
    content: 'The first release is settled: **book, move and cancel**. Reminders follow two weeks later.',
  })
  suggest('portal-kickoff', 'contact', {
    name: 'Jonas Keller',
    job_title: 'Practice manager',
    email: 'jonas.keller@praxis-nord.example',
  })
  suggest('portal-kickoff', 'contact', {
    action: 'update',
    subject_id: 'greta',
    name: 'Greta Lindqvist',
    job_title: 'Managing partner',
    phone: '+49 40 5550 0199',
  })
  suggest('portal-kickoff', 'company', { name: 'Zorg aan Zee', domain: 'zorg-aan-zee.example', industry: 'healthcare' })
  suggest('portal-kickoff', 'company', {
    action: 'update',
    subject_id: 'praxis-nord',
    name: 'Praxis Nord',
    employee_range: 'eleven_to_fifty',
  })

  suggest('training-call', 'task', {
    title: 'Gửi cô Thu hướng dẫn khôi phục lịch đã xóa',
    team_id: 'care',
    assignee_id: 'han',
    due_at: at(1, '17:00'),
  })
  suggest('training-call', 'contact', { name: 'Cô Thu', email: 'thu@anbinh.example', job_title: 'Lễ tân' })
  // What it was to change is deleted by now.
  suggest('training-call', 'company', { action: 'update', name: 'Phòng khám Sao Mai', industry: 'healthcare' })
  // Somebody has done so already.
  suggest('training-call', 'contact', { action: 'update', subject_id: 'thu', email: 'thu@anbinh.example' })
  // No subject_id is passed, so it stays null beside the action 'update'.
  suggest('standup', 'task', {
    action: 'update',
    title: 'Offline list of the next seven days',
    assignee_id: 'tomas',
  })

  return { suggestions, feedback: [], summaryTemplates: createSummaryTemplates(at) }
}
