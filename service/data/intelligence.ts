import type {
  AiFeedbackBody,
  CompanySuggestion,
  ContactSuggestion,
  Id,
  ProjectSuggestion,
  ProjectUpdateSuggestion,
  TaskSuggestion,
} from '~/api/records.ts'

export interface IntelligenceData {
  suggestions: SuggestionRow[]
  feedback: FeedbackRow[]
}

interface Concerns {
  /** The record to change or, once a new one was accepted, the one that was made. */
  subject_id: Id | null
}

/** The records that a suggestion embeds are looked up for each answer. */
export type SuggestionRow =
  | (Omit<TaskSuggestion, 'status' | 'assignee' | 'task'> & Concerns)
  | (Omit<ProjectSuggestion, 'status' | 'lead' | 'project'> & Concerns)
  | (Omit<ProjectUpdateSuggestion, 'project'> & Concerns)
  | (Omit<ContactSuggestion, 'contact'> & Concerns)
  | (Omit<CompanySuggestion, 'company'> & Concerns)

/** A user's rating of what one generation wrote. */
export interface FeedbackRow extends Omit<AiFeedbackBody, 'target'> {
  id: Id
  workspace_id: Id
  user_id: Id
  generation_id: Id
}
