/*
 * Describes the answer to a workspace search as one group of hits per kind of record. Each group
 * counts its own matches, so its `total` may exceed the number of `items` it carries.
 */
import type { SearchHit } from './base.ts'
import type { Company, Contact } from './directory.ts'
import type { FileRecord } from './files.ts'
import type { Project } from './projects.ts'
import type { Recording } from './recordings.ts'
import type { Task } from './tasks.ts'

interface SearchGroup<Item> {
  items: SearchHit<Item>[]
  /** How many matches there are in all. */
  total: number
  has_next: boolean
}

export interface WorkspaceSearchResult {
  groups: {
    tasks: SearchGroup<Task>
    projects: SearchGroup<Project>
    recordings: SearchGroup<Recording>
    contacts: SearchGroup<Contact>
    companies: SearchGroup<Company>
    files: SearchGroup<FileRecord>
  }
}
