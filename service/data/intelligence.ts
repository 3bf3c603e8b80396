import type {
  AiFeedbackBody,
  CompanySuggestion,
  ContactSuggestion,
  Id,
  ProjectSuggestion,
  ProjectUpdateSuggestion,
  SummaryTemplate,
  SummaryTemplateSection,
  TaskSuggestion,
  Timestamp,
} from '~/api/records.ts'

export interface IntelligenceData {
  suggestions: SuggestionRow[]
  feedback: FeedbackRow[]
  summaryTemplates: SummaryTemplateRow[]
}

export interface SummaryTemplateRow extends Omit<SummaryTemplate, 'user' | 'capabilities'> {
  /** Nobody's, when it comes with the service. */
  user_id: Id
  sections: SummaryTemplateSection[]
  created_at: Timestamp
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
