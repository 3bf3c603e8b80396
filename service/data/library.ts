import type { EntityRow } from './entities.ts'

export interface LibraryData {
  files: FileRow[]
}

export type FileRow = EntityRow & { title: string; revision: number }
