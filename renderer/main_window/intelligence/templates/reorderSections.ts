/*
 * Works out the order of a form's sections after a drag. Null tells the caller that there is
 * nothing to change.
 */
import type { DndListDropEvent } from '~/ui/dnd-list/DndList.tsx'
import type { SummaryTemplateFormSection } from './summaryTemplateForm.ts'

type Drop = Pick<DndListDropEvent<SummaryTemplateFormSection>, 'itemId' | 'previousItemId' | 'nextItemId'>

/** The sections in their new order; nothing when it is the old one. */
export function reorderSections(
  sections: readonly SummaryTemplateFormSection[],
  { itemId, previousItemId, nextItemId }: Drop,
): SummaryTemplateFormSection[] | null {
  if (previousItemId === itemId || nextItemId === itemId) return null
  const moved = sections.find(({ id }) => id === itemId)
  if (!moved) return null
  const others = sections.filter((section) => section !== moved)
  // Looks among the other sections, so the moved one's old place can't shift the result. A null or
  // unknown id gives -1.
  const placeOf = (id: string | null) => others.findIndex((section) => section.id === id)
  const next = nextItemId === null ? others.length : placeOf(nextItemId)
  if (next === -1) return null
  // Dragging A behind C in A, B, C leaves B, C: C is at 1, so A goes in at 2.
  const place = nextItemId === null && placeOf(previousItemId) !== -1 ? placeOf(previousItemId) + 1 : next
  const reordered = others.toSpliced(place, 0, moved)
  return reordered.every((section, index) => section === sections[index]) ? null : reordered
}
