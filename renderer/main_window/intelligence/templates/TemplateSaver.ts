import type { Id, SummaryTemplate, SummaryTemplatePayload, SummaryTemplateSection } from '~/api/index.ts'
import { isSameValue } from '../../core/edits/mergeLists.ts'
import {
  buildSummaryTemplatePayload,
  isBlankSection,
  summaryTemplatePayloadOf,
  type SummaryTemplateForm,
} from './summaryTemplateForm.ts'

export interface TemplateRequests {
  create: (payload: SummaryTemplatePayload) => Promise<SummaryTemplate>
  /** `saved` is what this editor has stored before; without it there is no time to look what others have changed. */
  update: (templateId: Id, payload: SummaryTemplatePayload, saved?: SummaryTemplatePayload) => Promise<SummaryTemplate>
  onFailure: (action: 'create' | 'update', error: unknown) => void
  /** The new template is on the service as it was typed. */
  onCreated: (template: SummaryTemplate) => void
}

/** Saves that may still be on their way when their template is opened again. */
const running = new Map<Id, Promise<void>>()

export const waitForTemplateSave = (templateId: Id): Promise<void> => running.get(templateId) ?? Promise.resolve()

/**
 * Saves a template that is being edited, one request after the other, and each only when there is something new. The
 * first save of a new template creates it, and it is never created twice.
 */
export class TemplateSaver {
  #form: SummaryTemplateForm
  #templateId: Id | undefined
  #saved: SummaryTemplatePayload | undefined
  #isSending = false
  #isChanged = false
  #isDeleted = false
  #created: SummaryTemplate | undefined

  constructor(
    form: SummaryTemplateForm,
    template: SummaryTemplate | null,
    sections: readonly SummaryTemplateSection[],
  ) {
    this.#form = form
    if (!template) return
    this.#templateId = template.id
    this.#saved = summaryTemplatePayloadOf(template, sections)
  }

  get form(): SummaryTemplateForm {
    return this.#form
  }

  /** None before a new one has been saved. */
  get templateId(): Id | undefined {
    return this.#templateId
  }

  /** Whether something would be lost with the form: what couldn't be saved, or can't be before it is complete. */
  get isUnsaved(): boolean {
    if (!this.#isChanged || this.#isDeleted) return false
    const { title, sections } = this.#form
    const isBlank = title.trim() === '' && sections.every(isBlankSection)
    return buildSummaryTemplatePayload(this.#form) ? this.#unsaved() !== null : !isBlank
  }

  /** What the next page needs of it. */
  toJSON(): SummaryTemplateForm {
    return this.#form
  }

  change(form: SummaryTemplateForm): void {
    this.#form = form
    this.#isChanged = true
  }

  /** Nothing may bring the template back. */
  stop(): void {
    this.#isDeleted = true
  }

  /** A change made while a request runs is sent after it. */
  async save(requests: TemplateRequests): Promise<void> {
    if (this.#isSending) return
    for (let payload = this.#unsaved(); payload; payload = this.#unsaved()) {
      this.#isSending = true
      const isSent = await this.#send(payload, requests, this.#saved)
      this.#isSending = false
      if (!isSent) return
      this.#saved = payload
    }
    const created = this.#created
    this.#created = undefined
    if (created) requests.onCreated(created)
  }

  /** The page is going: what runs can't be waited for. */
  saveNow(requests: TemplateRequests): void {
    const payload = this.#unsaved()
    if (payload && (this.#templateId || !this.#isSending)) void this.#send(payload, requests)
  }

  /** What there is to send; nothing while the form can't be saved. */
  #unsaved(): SummaryTemplatePayload | null {
    const payload = this.#isDeleted ? null : buildSummaryTemplatePayload(this.#form)
    return payload && !isSameValue(payload, this.#saved) ? payload : null
  }

  async #send(
    payload: SummaryTemplatePayload,
    { create, update, onFailure }: TemplateRequests,
    saved?: SummaryTemplatePayload,
  ): Promise<boolean> {
    const id = this.#templateId
    try {
      if (id) await markRunning(id, update(id, payload, saved))
      else {
        this.#created = await create(payload)
        this.#templateId = this.#created.id
      }
      return true
    } catch (error) {
      onFailure(id ? 'update' : 'create', error)
      return false
    }
  }
}

async function markRunning(templateId: Id, request: Promise<unknown>): Promise<void> {
  const ended = request.then(
    () => undefined,
    () => undefined,
  )
  running.set(templateId, ended)
  try {
    await request
  } finally {
    if (running.get(templateId) === ended) running.delete(templateId)
  }
}
