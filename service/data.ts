import type { AccountData } from './data/account.ts'
import type { ActivitiesData } from './data/activities.ts'
import type { AttachmentsData } from './data/attachments.ts'
import type { ChatData } from './data/chat.ts'
import type { CommentsData } from './data/comments.ts'
import type { DirectoryData } from './data/directory.ts'
import type { EntitiesData } from './data/entities.ts'
import type { IntegrationsData } from './data/integrations.ts'
import type { IntelligenceData } from './data/intelligence.ts'
import type { LibraryData } from './data/library.ts'
import type { LiveData } from './data/live.ts'
import type { NotificationsData } from './data/notifications.ts'
import type { ProjectsData } from './data/projects.ts'
import type { RecordingsData } from './data/recordings.ts'
import type { SchedulingData } from './data/scheduling.ts'
import type { TasksData } from './data/tasks.ts'
import type { WorkspacesData } from './data/workspaces.ts'
import type { Release } from './updateFeed.ts'

export type * from './data/account.ts'
export type * from './data/activities.ts'
export type * from './data/attachments.ts'
export type * from './data/chat.ts'
export type * from './data/comments.ts'
export type * from './data/directory.ts'
export type * from './data/entities.ts'
export type * from './data/integrations.ts'
export type * from './data/intelligence.ts'
export type * from './data/library.ts'
export type * from './data/live.ts'
export type * from './data/notifications.ts'
export type * from './data/projects.ts'
export type * from './data/recordings.ts'
export type * from './data/scheduling.ts'
export type * from './data/tasks.ts'
export type * from './data/workspaces.ts'

/**
 * Everything that the service knows, as plain records that refer to each other by id. What differs from user to user
 * (capabilities, favourites, the records that are embedded in others) is worked out for each answer, in `views/`.
 */
export interface ServiceData
  extends
    AccountData,
    ActivitiesData,
    AttachmentsData,
    ChatData,
    CommentsData,
    DirectoryData,
    EntitiesData,
    IntegrationsData,
    IntelligenceData,
    LibraryData,
    LiveData,
    NotificationsData,
    ProjectsData,
    RecordingsData,
    SchedulingData,
    TasksData,
    WorkspacesData {
  /** What the update feeds offer. */
  release: Release
}
