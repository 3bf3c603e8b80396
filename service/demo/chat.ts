import type { ChatData } from '../data.ts'
import type { Clock } from './clock.ts'

export const createChat = (at: Clock) =>
  ({
    threads: [
      {
        id: 'thread-1',
        workspace_id: 'senna',
        user_id: 'linh',
        title: 'Questions for Praxis Nord',
        current_message_id: null,
        task_id: null,
        project_id: null,
        entity_id: null,
        updated_at: at(-1, '09:12'),
      },
    ],
  }) satisfies ChatData
