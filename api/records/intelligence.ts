/*
 * Shapes for generated output and what users do with it: summaries and the events that stream
 * them, ratings, suggested records, transcript corrections and summary templates. The suggestions
 * share one set of base fields, to which each kind adds its proposed values, and `suggestion_type`
 * tells them apart. A `generation_id` appears both on a summary and on a stored rating, which
 * connects the two.
 */
import type { Id, Language, Timestamp } from './base.ts'
import type { CompanyIndustry, Company, Contact, EmployeeRange } from './directory.ts'
import type { ProcessingStatus } from './entity.ts'
import type { UserSummary } from './people.ts'
import type { Project } from './projects.ts'
import type { Task } from './tasks.ts'
import type { Priority, ProjectHealth, Status } from './work.ts'

/** The signed-in user's rating of an output. */
export interface AiFeedback {
  id: Id
  rating: 'up' | 'down'
}

/**
 * Each kind of output brings its own ids, so `type` has to be checked before one is read. Meeting
 * prep is the one that needs a generation's id besides its own.
 */
export type AiFeedbackTarget =
  | { type: 'summary'; summary_id: Id }
  | { type: 'chat_response'; message_id: Id }
  | { type: 'meeting_prep'; meeting_prep_id: Id; generation_id: Id }

export type AiFeedbackReason = 'inaccurate' | 'incomplete' | 'irrelevant' | 'poor_formatting' | 'unsafe' | 'other'

export interface AiFeedbackBody {
  target: AiFeedbackTarget
  /**
   * Borrowed from the rating that is read back, so the values that can be sent and received stay
   * the same.
   */
  rating: AiFeedback['rating']
  reasons?: AiFeedbackReason[]
  comment?: string | null
  allow_content_review?: boolean
  /** Which notice on sharing the user accepted. */
  consent_notice_version?: string | null
}

export interface StoredAiFeedback extends AiFeedback {
  workspace_id: Id
  /** Names the output that is rated. */
  generation_id: Id
}

export interface EntityNote {
  /** Markdown. */
  content: string
}

export interface SummarySection {
  title: string
  /** Markdown. */
  content: string
}

export interface EntitySummary {
  summary_status: ProcessingStatus
  /**
   * The types don't tie this to `summary_status`: a status of `processed` doesn't narrow it, so
   * test for null separately.
   */
  summary: {
    id: Id
    generation_id: Id
    created_at: Timestamp
    summary_sections: SummarySection[]
    summary_version: number
    feedback: AiFeedback | null
  } | null
  summary_template: { id: Id; title: string } | null
}

/** What arrives while a summary is being written. */
export type SummaryStreamEvent =
  | { type: 'delta'; title_delta?: string; content_delta?: string }
  | ({ type: 'section' } & SummarySection)
  | ({ type: 'response' } & EntitySummary)
  | { type: 'error'; message: string }

export type SuggestionState = 'open' | 'accepted' | 'dismissed'

/**
 * Base of the suggestion kinds. The type parameter puts a literal into `suggestion_type`, which is
 * what lets the union of suggestions be narrowed: after a check for `'task'` only a TaskSuggestion
 * is left.
 */
interface SuggestionFields<Kind extends string> {
  id: Id
  workspace_id: Id
  /** What it was drawn from. */
  entity_id: Id
  suggestion_type: Kind
  state: SuggestionState
  action: 'create' | 'update'
  position: number
}

/**
 * Makes each field both optional and nullable: `title: string` becomes `title?: string | null`.
 * Readers must therefore cope with a missing value as well as null, for embedded records too.
 */
type Proposed<Fields> = { [Field in keyof Fields]?: Fields[Field] | null }
type Person = Pick<UserSummary, 'name' | 'avatar_url'>
/**
 * Enough to show the status; its id is proposed in a field of its own, `status_id`.
 */
type ProposedStatus = Pick<Status, 'name' | 'category'>

// The embedded record is the one to change or, once a new one was accepted, the one that was made.

export type TaskSuggestion = SuggestionFields<'task'> &
  Proposed<{
    title: string
    description: string
    status_id: Id
    status: ProposedStatus
    priority: Priority
    assignee_id: Id
    assignee: Person
    /** Given for someone who isn't a member. */
    assignee_name: string
    start_date: Timestamp
    due_at: Timestamp
    estimate: number
    team_id: Id
    task: Task
  }>

export type ProjectSuggestion = SuggestionFields<'project'> &
  Proposed<{
    name: string
    description: string
    status_id: Id
    status: ProposedStatus
    priority: Priority
    lead_id: Id
    lead: Person
    /** Given for someone who isn't a member. */
    lead_name: string
    start_date: Timestamp
    end_date: Timestamp
    project: Project
  }>

export type ProjectUpdateSuggestion = SuggestionFields<'project_update'> &
  Proposed<{ project_id: Id; project: Project; content: string; health: ProjectHealth }>

export type ContactSuggestion = SuggestionFields<'contact'> &
  Proposed<{
    name: string
    job_title: string
    email: string
    phone: string
    description: string
    contact: Contact
  }>

export type CompanySuggestion = SuggestionFields<'company'> &
  Proposed<{
    name: string
    domain: string
    description: string
    industry: CompanyIndustry
    employee_range: EmployeeRange
    company: Company
  }>

export type Suggestion =
  | TaskSuggestion
  | ProjectSuggestion
  | ProjectUpdateSuggestion
  | ContactSuggestion
  | CompanySuggestion
/**
 * Derived from the union, so a kind added there appears here by itself, whereas EntitySuggestions
 * needs a new list written by hand.
 */
export type SuggestionKind = Suggestion['suggestion_type']

export interface EntitySuggestions {
  task_suggestions: TaskSuggestion[]
  project_suggestions: ProjectSuggestion[]
  project_update_suggestions: ProjectUpdateSuggestion[]
  contact_suggestions: ContactSuggestion[]
  company_suggestions: CompanySuggestion[]
  total: number
  open_total: number
}

/**
 * The kind travels with the id, so whoever receives it knows which list of EntitySuggestions to
 * look in.
 */
export interface SuggestionReference {
  suggestion_id: Id
  suggestion_type: SuggestionKind
}

/**
 * A new speaker already has an id here, next to the name, so a later change in the same set can
 * refer to it by `speaker_id`.
 */
export type SpeakerRef = { type: 'existing'; speaker_id: Id } | { type: 'new'; speaker_id: Id; name: string }

/**
 * Captions are addressed by number, speakers by id. The order within a set matters: once caption 7
 * is deleted, a later `update_caption` for 7 has nothing to act on. An inserted caption carries no
 * id, so later changes in the same set can't address it.
 */
export type TranscriptChange =
  | { type: 'update_caption'; caption_id: number; text: string }
  | { type: 'delete_caption'; caption_id: number }
  | { type: 'assign_captions'; caption_ids: number[]; speaker: SpeakerRef }
  /** The range is in seconds. */
  | { type: 'insert_caption'; range: { start: number; end: number }; text: string; speaker: SpeakerRef }
  | { type: 'rename_speaker'; speaker_id: Id; name: string }
  | { type: 'merge_speakers'; speaker_id: Id; target_id: Id }

/** Changes to the transcript of this version, applied in order, all or none. */
export interface TranscriptChangeSet {
  version: number
  changes: TranscriptChange[]
}

export type SummaryTemplateVisibility = 'private' | 'workspace' | 'global'
export type SummaryTemplateCategory =
  | 'team'
  | 'engineering'
  | 'commercial'
  | 'leadership'
  | 'recruiting'
  | 'venture_capital'
  | 'finance'
  | 'consulting'
  | 'healthcare'
  | 'legal'
  | 'real_estate'
  | 'education'
  | 'construction'

export interface SummaryTemplate {
  id: Id
  workspace_id: Id
  user_id: Id
  /** The author. */
  user: Person
  title: string
  visibility: SummaryTemplateVisibility
  category: SummaryTemplateCategory | null
  language: Language
  is_recommended: boolean
  capabilities: { can_update: boolean; can_delete: boolean; can_clone: boolean }
}

export interface SummaryTemplateSection {
  title: string
  prompt: string
}

/**
 * The picked fields stay required, so a sender gives the template in full; `category` may be null
 * but not left out. The sections are sent here although SummaryTemplate, the type that is read,
 * doesn't carry them.
 */
export interface SummaryTemplatePayload extends Pick<
  SummaryTemplate,
  'title' | 'visibility' | 'category' | 'language'
> {
  sections: SummaryTemplateSection[]
}

export interface SummaryTemplateQuery {
  q?: string
  language?: Language
  category?: SummaryTemplateCategory
}
