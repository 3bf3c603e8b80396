import { PHONE_PATTERN } from './validators.ts'

/** `field` is spread onto the text control as its constraints. Lengths count as the control counts them. */
export interface FieldLimit {
  field: { minLength?: number; maxLength?: number; required?: boolean; pattern?: string }
}

const KEY_PATTERN = '^[a-z0-9]+(_[a-z0-9]+)*$'
/** `/join` is the address of the page for joining a workspace, and `/share` belongs to the web app. */
const WORKSPACE_KEY_PATTERN = '^(?!(?:join|share)$)[a-z0-9]+(_[a-z0-9]+)*$'

const required = (minLength: number, maxLength: number, pattern?: string) => ({
  field: { minLength, maxLength, required: true, pattern },
})
const optional = (maxLength: number, pattern?: string) => ({ field: { maxLength, pattern } })

/** What the service accepts, so that a name or a key is limited in the same way in every form. */
export const FIELD_LIMITS = {
  calendarBookingPageTitle: required(1, 120),
  calendarBookingPageSlug: required(4, 20, KEY_PATTERN),
  calendarBookingPageDescription: optional(2000),
  fileName: required(1, 255),
  driveSearch: optional(200),
  contactName: required(1, 255),
  contactEmail: optional(320),
  contactPhone: optional(64, PHONE_PATTERN.source),
  contactJobTitle: optional(255),
  contactDescription: optional(10_000),
  companyName: required(1, 255),
  companyDescription: optional(10_000),
  /** A scheme, the longest host and a slash. */
  companyDomain: optional(262),
  taskTitle: required(1, 200),
  fileTitle: required(1, 200),
  aiFeedbackComment: optional(5000),
  commentBody: required(1, 12_000),
  workspaceName: required(1, 50),
  workspaceUrlKey: required(4, 20, WORKSPACE_KEY_PATTERN),
  projectStatusName: required(1, 25),
  projectStatusDescription: optional(255),
  userName: required(2, 70),
  userJobTitle: optional(128),
  userBio: optional(1024),
  recordingTitle: required(1, 100),
  recordingLocation: { field: { minLength: 1, maxLength: 100 } },
  taskStatusName: required(1, 25),
  taskStatusDescription: optional(255),
  projectName: required(1, 100),
  projectUpdateContent: required(1, 12_000),
  liveAssistCustomInstruction: optional(8000),
  summaryTemplateTitle: required(1, 255),
  summaryTemplateSectionTitle: required(1, 255),
  summaryTemplateSectionPrompt: required(1, 1500),
  threadTitle: required(1, 100),
  teamName: required(1, 50),
  teamKey: required(1, 4, '^[A-Z]+$'),
  bookingInviteeName: required(1, 120),
  bookingInviteeEmail: { field: { maxLength: 320, required: true } },
  bookingCancellationReason: optional(500),
  bookingInviteeNote: optional(1000),
} satisfies Record<string, FieldLimit>
