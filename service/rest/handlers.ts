import { chatHandlers } from './chat.ts'
import { directoryHandlers } from './directory.ts'
import { entityHandlers } from './entities.ts'
import type { Handlers } from './handler.ts'
import { libraryHandlers } from './library.ts'
import { memberHandlers } from './members.ts'
import { notificationHandlers } from './notifications.ts'
import { projectHandlers } from './projects.ts'
import { recordingHandlers } from './recordings.ts'
import { schedulingHandlers } from './scheduling.ts'
import { searchHandlers } from './search.ts'
import { sessionHandlers } from './session.ts'
import { taskHandlers } from './tasks.ts'
import { uploadHandlers } from './uploads.ts'
import { workspaceHandlers } from './workspaces.ts'

/** Every operation that is served; the others answer with an error that names them. */
export const handlers: Handlers = {
  ...chatHandlers,
  ...directoryHandlers,
  ...entityHandlers,
  ...libraryHandlers,
  ...memberHandlers,
  ...notificationHandlers,
  ...projectHandlers,
  ...recordingHandlers,
  ...schedulingHandlers,
  ...searchHandlers,
  ...sessionHandlers,
  ...taskHandlers,
  ...uploadHandlers,
  ...workspaceHandlers,
}
