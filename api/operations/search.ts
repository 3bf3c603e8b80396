/*
 * Declares the searches of a workspace: one query over everything, and one paged read for each
 * kind of record. These are reads only, so no repeat rule applies.
 */
import { answer, paged, query } from '../operation.ts'
import type {
  Company,
  CompanyFilter,
  Contact,
  FileRecord,
  Project,
  ProjectFilter,
  Recording,
  RecordingFilter,
  SearchHit,
  Task,
  TaskFilter,
  WorkspaceSearchResult,
} from '../records.ts'
import { workspace } from './workspace.ts'

/**
 * `paged` adds `page` and `page_size` to each query type, so the entries name only `q` and the
 * filters. Contacts and files take no filter beyond `q`.
 */
export const searchOperations = {
  searchWorkspace: query(`${workspace}/search`, answer<WorkspaceSearchResult, { q?: string }>()),
  searchCompanies: paged(`${workspace}/search/companies`, answer<SearchHit<Company>, { q?: string } & CompanyFilter>()),
  searchContacts: paged(`${workspace}/search/contacts`, answer<SearchHit<Contact>, { q?: string }>()),
  searchFiles: paged(`${workspace}/search/files`, answer<SearchHit<FileRecord>, { q?: string }>()),
  searchProjects: paged(`${workspace}/search/projects`, answer<SearchHit<Project>, { q?: string } & ProjectFilter>()),
  searchRecordings: paged(
    `${workspace}/search/recordings`,
    answer<SearchHit<Recording>, { q?: string } & RecordingFilter>(),
  ),
  searchTasks: paged(`${workspace}/search/tasks`, answer<SearchHit<Task>, { q?: string } & TaskFilter>()),
} as const
