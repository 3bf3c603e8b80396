/*
 * Runs the form of a template editor and saves it without a button. React state holds what is
 * shown, and a TemplateSaver holds the same form together with what was last stored, so each
 * change goes to both. Savers with unsaved text are kept in the user's memory under the template's
 * id, or the workspace's for a new template, and are picked up when the editor is mounted again.
 */
import { useEffectEvent, useLayoutEffect, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id, SummaryTemplate, SummaryTemplatePayload, SummaryTemplateSection } from '~/api/index.ts'
import { useSaveBeforeLeaving, useUnsavedText } from '~/ui/field/unsavedText.ts'
import { EMPTY_DRAFT } from '../../core/drafts/Drafts.ts'
import { useDrafts } from '../../core/drafts/useDrafts.ts'
import { useUserMemory } from '../../core/auth/userMemory.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { hasLostAccess } from '../../core/query/lostAccess.ts'
import { useReadNow } from '../../core/query/useReadNow.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { KeyedState } from '../../core/KeyedState.ts'
import {
  mergeSummaryTemplates,
  newSummaryTemplateForm,
  summaryTemplateFormOf,
  summaryTemplatePayloadOf,
  summaryTemplateText,
  type SummaryTemplateForm,
} from './summaryTemplateForm.ts'
import { useCreateSummaryTemplateMutation, useUpdateSummaryTemplateMutation } from './summaryTemplateHooks.ts'
import { TemplateSaver, type TemplateRequests } from './TemplateSaver.ts'

/** The page before this one has left mere forms. */
type Unsaved = TemplateSaver | SummaryTemplateForm

interface TemplateFormOptions {
  template: SummaryTemplate | null
  sections: readonly SummaryTemplateSection[]
  onCreated: (template: SummaryTemplate) => void
}

/**
 * A template's form, filled once. It saves by itself: when a field is left, or goes, and at every choice. What it couldn't
 * save is there again when the template is next opened.
 */
export function useTemplateForm({ template, sections, onCreated }: TemplateFormOptions) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { id: workspace_id, language } = useWorkspace()
  const readNow = useReadNow()
  const { mutateAsync: create } = useCreateSummaryTemplateMutation()
  const { mutateAsync: update } = useUpdateSummaryTemplateMutation()
  const canEdit = template === null || template.capabilities.can_update
  const drafts = useDrafts()
  // Fixed at the first render, so a failure that arrives after the user has moved on still names
  // the editor's own page.
  const [page] = useState(() => window.location.pathname)
  const unsaved = useUserMemory('templates', (store) => new KeyedState<Unsaved | undefined>(undefined, store))
  const openedAs = template?.id ?? workspace_id
  // Runs once, so a later refresh of the template doesn't overwrite what is being typed. A saver
  // left in memory is used again with its stored payload; a mere form is entered as a change, so
  // that it counts as unsaved.
  const [saver] = useState(() => {
    const left = canEdit ? unsaved.get(openedAs) : undefined
    if (left instanceof TemplateSaver) return left
    const stored = template ? summaryTemplateFormOf(template, sections) : newSummaryTemplateForm(language)
    const fresh = new TemplateSaver(stored, template, sections)
    if (left) fresh.change(left)
    return fresh
  })
  const [form, setForm] = useState(saver.form)
  useUnsavedText(canEdit)

  async function readStored(template_id: Id): Promise<SummaryTemplatePayload> {
    const path = { workspace_id, template_id }
    const reads = [
      readNow('fetchSummaryTemplate', { path }),
      readNow('fetchSummaryTemplateSections', { path }),
    ] as const
    return summaryTemplatePayloadOf(...(await Promise.all(reads)))
  }
  const requests: TemplateRequests = {
    create: (body) => create({ path: { workspace_id }, body }),
    // With an earlier payload, the current template is read first and only the differences made
    // here are put into it. Without one, the payload goes out as it is.
    update: async (template_id, payload, saved) =>
      update({
        path: { workspace_id, template_id },
        body: saved ? mergeSummaryTemplates(saved, payload, await readStored(template_id)) : payload,
      }),
    onFailure(action, error) {
      showFailure(action === 'create' ? t`Couldn't create template` : t`Couldn't save template`, error)
      if (!hasLostAccess(error)) return
      // A colleague has deleted it. The editor goes with the page.
      const text = summaryTemplateText(saver.form)
      drafts.set(`template:${saver.templateId}`, { ...EMPTY_DRAFT, text, page })
    },
    onCreated,
  }

  /** A new template may have its id by now. */
  function keep() {
    // Cleared first because the key may differ afterwards: a new template left under the
    // workspace's id would fill the next new one.
    unsaved.set(openedAs, undefined)
    if (saver.isUnsaved) unsaved.set(saver.templateId ?? workspace_id, saver)
  }
  const save = async () => canEdit && saver.save(requests).then(keep)

  const change = (changes: Partial<SummaryTemplateForm>) => {
    const next = { ...form, ...changes }
    setForm(next)
    saver.change(next)
    keep()
  }
  // The saver has the new form at once, so saving needn't wait for the next render.
  const commit = (changes: Partial<SummaryTemplateForm>) => {
    change(changes)
    void save()
  }

  useSaveBeforeLeaving((going) => {
    if (!going) void save()
    else if (canEdit) saver.saveNow(requests)
  })
  // React reports no blur for a field that goes with its dialog or page.
  const leave = useEffectEvent(() => void save())
  // With no dependencies the cleanup runs when the editor unmounts.
  useLayoutEffect(() => () => leave(), [])

  // After stopSaving the saver finds nothing to send, so the save at unmount can't write to a
  // deleted template.
  return { form, canEdit, change, commit, save, stopSaving: () => saver.stop() }
}
