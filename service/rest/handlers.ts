import { activityHandlers } from './activities.ts'
import { attachmentHandlers } from './attachments.ts'
import { bookingHandlers } from './bookings.ts'
import { chatHandlers } from './chat.ts'
import { commentHandlers } from './comments.ts'
import { departureHandlers } from './departures.ts'
import { directoryHandlers } from './directory.ts'
import { docHandlers } from './docs.ts'
import { entityHandlers } from './entities.ts'
import type { Handlers } from './handler.ts'
import { integrationsHandlers } from './integrations.ts'
import { intelligenceHandlers } from './intelligence.ts'
import { libraryHandlers } from './library.ts'
import { liveHandlers } from './live.ts'
import { memberHandlers } from './members.ts'
import { moveHandlers } from './moves.ts'
import { notificationHandlers } from './notifications.ts'
import { projectHandlers } from './projects.ts'
import { projectUpdateHandlers } from './projectUpdates.ts'
import { recordingHandlers } from './recordings.ts'
import { schedulingHandlers } from './scheduling.ts'
import { searchHandlers } from './search.ts'
import { sessionHandlers } from './session.ts'
import { statusHandlers } from './statuses.ts'
import { suggestionHandlers } from './suggestions.ts'
import { summaryHandlers } from './summaries.ts'
import { summaryTemplateHandlers } from './summaryTemplates.ts'
import { taskRelationHandlers } from './taskRelations.ts'
import { taskReportHandlers } from './taskReports.ts'
import { taskHandlers } from './tasks.ts'
import { transcriptHandlers } from './transcripts.ts'
import { workspaceHandlers } from './workspaces.ts'

/** Every operation. A new one that is missing here fails the type check. */
export const handlers: Required<Handlers> = {
  ...activityHandlers,
  ...attachmentHandlers,
  ...bookingHandlers,
  ...chatHandlers,
  ...commentHandlers,
  ...departureHandlers,
  ...directoryHandlers,
  ...docHandlers,
  ...entityHandlers,
  ...integrationsHandlers,
  ...intelligenceHandlers,
  ...libraryHandlers,
  ...liveHandlers,
  ...memberHandlers,
  ...moveHandlers,
  ...notificationHandlers,
  ...projectHandlers,
  ...projectUpdateHandlers,
  ...recordingHandlers,
  ...schedulingHandlers,
  ...searchHandlers,
  ...sessionHandlers,
  ...statusHandlers,
  ...suggestionHandlers,
  ...summaryHandlers,
  ...summaryTemplateHandlers,
  ...taskHandlers,
  ...taskRelationHandlers,
  ...taskReportHandlers,
  ...transcriptHandlers,
  ...workspaceHandlers,
}
