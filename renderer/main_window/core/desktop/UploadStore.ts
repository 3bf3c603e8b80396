/*
 * Mirrors the host's list of upload jobs for the page and forwards commands to the host. The list
 * starts empty, is filled by one question to the host, and is then replaced with each
 * announcement. Commands leave the list alone, so their effect arrives through the same
 * announcements.
 */
import type { Desktop, UploadJob, UploadRequest, UploadSource } from '~/bridge/index.ts'
import { HostState } from './HostState.ts'

type Uploads = Desktop['uploads']

/** The host's upload jobs, and the commands on them. How a job ends shows in its state, so no command is waited for. */
export class UploadStore {
  readonly #group: Uploads
  readonly #jobs: HostState<UploadJob[]>
  readonly onCreated: Uploads['onCreated']
  readonly onFailed: Uploads['onFailed']

  constructor(group: Uploads) {
    this.#group = group
    // If an announcement comes before the answer of `getJobs`, the answer is dropped as possibly
    // older.
    this.#jobs = new HostState<UploadJob[]>([], {
      read: () => group.getJobs(),
      onChange: (listener) => group.onChange(listener),
    })
    this.onCreated = (listener) => group.onCreated(listener)
    this.onFailed = (listener) => group.onFailed(listener)
  }

  readonly getJobs = (): UploadJob[] => this.#jobs.getSnapshot()

  readonly subscribe = (listener: () => void): (() => void) => this.#jobs.subscribe(listener)

  /**
   * Unlike the commands below, this one has an answer that the caller needs, so its promise is
   * returned.
   */
  addSource(file: File): Promise<UploadSource> {
    return this.#group.resolveFile(file)
  }

  start(request: UploadRequest, jobId?: string): void {
    void this.#group.start(request, jobId)
  }

  retry(jobId: string): void {
    void this.#group.retry(jobId)
  }

  remove(jobId: string): void {
    void this.#group.remove(jobId)
  }
}
