import { useParams } from '@tanstack/react-router'
import type { ChatThread, Id, ThreadScope } from '~/api/index.ts'
import type { RouteParams } from '../core/navigation/routeParams.ts'

/** The item that the user looks at, which a new chat is about. */
export type ChatContextSource =
  | { type: 'task'; taskId: Id }
  | { type: 'project'; projectId: Id }
  /** A thread knows only its entity's id, not the kind. */
  | { type: 'contact' | 'company' | 'recording' | 'file' | 'unknown'; entityId: Id }

export function threadScopeParams(source: ChatContextSource | undefined): ThreadScope {
  if (!source) return {}
  if ('taskId' in source) return { task_id: source.taskId }
  return 'projectId' in source ? { project_id: source.projectId } : { entity_id: source.entityId }
}

/** The same for an entity whether its kind is known or not. */
export function contextSourceKey(source: ChatContextSource | undefined): string {
  if (!source) return 'workspace'
  if ('taskId' in source) return `task:${source.taskId}`
  return 'projectId' in source ? `project:${source.projectId}` : `entity:${source.entityId}`
}

const ENTITY_PARAMS = { contact_id: 'contact', company_id: 'company', file_id: 'file' } as const

export function contextSourceFromParams(params: Partial<RouteParams>): ChatContextSource | undefined {
  if (params.recording_id) return { type: 'recording', entityId: params.recording_id }
  if (params.task_id) return { type: 'task', taskId: params.task_id }
  if (params.project_id) return { type: 'project', projectId: params.project_id }
  for (const [name, type] of Object.entries(ENTITY_PARAMS)) {
    const entityId = params[name as keyof typeof ENTITY_PARAMS]
    if (entityId) return { type, entityId }
  }
  return undefined
}

export function contextSourceFromThread({
  task_id,
  project_id,
  entity_id,
}: Pick<ChatThread, 'task_id' | 'project_id' | 'entity_id'>): ChatContextSource | undefined {
  if (task_id) return { type: 'task', taskId: task_id }
  if (project_id) return { type: 'project', projectId: project_id }
  return entity_id ? { type: 'unknown', entityId: entity_id } : undefined
}

/** What the window's page is about, if it is about one item. */
export const useRouteContextSource = (): ChatContextSource | undefined =>
  useParams({ strict: false, select: contextSourceFromParams, structuralSharing: true })

/** Names the draft of a new chat: each item has one of its own, apart from the workspace's. */
export const landingDraftKey = (source: ChatContextSource | undefined): string => `landing:${contextSourceKey(source)}`
