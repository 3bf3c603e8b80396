/*
 * Turns summary templates into the form an editor works on, and that form back into the payload a
 * save sends. A stored template gets section ids made up here, while buildSummaryTemplatePayload
 * trims the form, drops blank sections and checks the limits. Since a save replaces the whole
 * template, mergeSummaryTemplates compares three payloads: the one stored before, the one to be
 * sent and the one stored by now. Sections carry no ids in a payload, so the merge first gives
 * them keys.
 */
import type {
  Id,
  SummaryTemplate,
  SummaryTemplateCategory,
  SummaryTemplatePayload,
  SummaryTemplateSection,
} from '~/api/index.ts'
import { isSameValue, mergeLists } from '../../core/edits/mergeLists.ts'
import { FIELD_LIMITS, type FieldLimit } from '../../core/limits/fieldLimits.ts'
import { SUMMARY_TEMPLATE_CATEGORIES } from './summaryTemplateVocabulary.ts'

export interface SummaryTemplateFormSection extends SummaryTemplateSection {
  /** Known only here. */
  id: Id
}

/** A template that is being edited. */
export interface SummaryTemplateForm extends Omit<SummaryTemplatePayload, 'sections'> {
  sections: SummaryTemplateFormSection[]
}

export const blankSummaryTemplateSection = (): SummaryTemplateFormSection => ({
  id: crypto.randomUUID(),
  title: '',
  prompt: '',
})

/**
 * Starts with one blank section. That section is dropped from the payload, so an untouched form
 * can't be saved.
 */
export const newSummaryTemplateForm = (language: SummaryTemplate['language']): SummaryTemplateForm => ({
  title: '',
  visibility: 'workspace',
  category: null,
  language,
  sections: [blankSummaryTemplateSection()],
})

/**
 * Picks the fields one by one, so that nothing else a template or section carries gets into the
 * payload or into comparisons with it. A missing category becomes null, as in a new form.
 */
export const summaryTemplatePayloadOf = (
  { title, visibility, category, language }: SummaryTemplate,
  sections: readonly SummaryTemplateSection[],
): SummaryTemplatePayload => ({
  title,
  visibility,
  category: category ?? null,
  language,
  sections: sections.map((section) => ({ title: section.title, prompt: section.prompt })),
})

/** To be copied. */
export const summaryTemplateText = ({ title, sections }: SummaryTemplateForm): string =>
  [title, ...sections.map((section) => `${section.title}\n${section.prompt}`)].join('\n\n').trim()

type Sections = readonly SummaryTemplateSection[]

interface KeyedSection {
  key: string
  section: SummaryTemplateSection
}

/** Sections have no ids: the second one of a title is told from the first, and one with a new title by what it asks for. */
function keySections(sections: Sections, before: readonly KeyedSection[] = []) {
  // The number counts earlier sections of the same title: two called "Notes" get the keys "0
  // Notes" and "1 Notes".
  const keyed = sections.map((section, index): KeyedSection => {
    const namesakes = sections.slice(0, index).filter(({ title }) => title === section.title)
    return { key: `${namesakes.length} ${section.title}`, section }
  })
  const has = (list: readonly KeyedSection[], wanted: string) => list.some(({ key }) => key === wanted)
  const gone = before.filter(({ key }) => !has(keyed, key))
  return keyed.map((each) => {
    // A key that existed before stays. Otherwise the section may be a renamed one: if "Risks"
    // became "Dangers" with the same prompt, "0 Dangers" takes over the key "0 Risks".
    const known = has(before, each.key) ? -1 : gone.findIndex(({ section }) => section.prompt === each.section.prompt)
    // Splicing takes the old key out of the list, so two sections with the same prompt can't both
    // claim it.
    return known < 0 ? each : { ...each, key: gone.splice(known, 1)[0]!.key }
  })
}

function mergeSections(from: Sections, to: Sections, current: Sections): SummaryTemplateSection[] {
  const before = keySections(from)
  // Both sides are keyed against the same earlier list, so a section renamed on one side still
  // meets its counterpart on the other.
  const [own, stored] = [keySections(to, before), keySections(current, before)]
  return mergeLists(before, own, stored, ({ key }) => key).map(({ key, section }) => {
    const [old, mine, theirs] = [before, own, stored].map((list) => list.find((each) => each.key === key)?.section)
    // With only one or two versions there is nothing to compare field by field, so the section
    // stays as the list merge chose it.
    if (!old || !mine || !theirs) return section
    // A field left alone here takes the stored value, and one changed here wins. A colleague's new
    // title and a prompt edited here therefore both survive.
    const merge = (name: keyof SummaryTemplateSection) => (mine[name] === old[name] ? theirs : mine)[name]
    return { title: merge('title'), prompt: merge('prompt') }
  })
}

/** Brings what was changed in an editor into the template as it is by now, since saving replaces all of it. */
export function mergeSummaryTemplates(
  from: SummaryTemplatePayload,
  to: SummaryTemplatePayload,
  current: SummaryTemplatePayload,
): SummaryTemplatePayload {
  // The same rule for whole fields: what is equal before and after the edit comes from the current
  // template.
  const merge = <Name extends keyof SummaryTemplatePayload>(name: Name) =>
    isSameValue(from[name], to[name]) ? current[name] : to[name]
  return {
    title: merge('title'),
    visibility: merge('visibility'),
    category: merge('category'),
    language: merge('language'),
    sections: mergeSections(from.sections, to.sections, current.sections),
  }
}

export function summaryTemplateFormOf(
  template: SummaryTemplate,
  sections: readonly SummaryTemplateSection[],
): SummaryTemplateForm {
  const payload = summaryTemplatePayloadOf(template, sections)
  // The ids are new at each call, so two forms of one template don't share them.
  return { ...payload, sections: payload.sections.map((section) => ({ ...section, id: crypto.randomUUID() })) }
}

/** Copies are for their maker, until they say otherwise. */
export const cloneSummaryTemplatePayload = (
  template: SummaryTemplate,
  sections: readonly SummaryTemplateSection[],
  title: string,
): SummaryTemplatePayload => ({ ...summaryTemplatePayloadOf(template, sections), title, visibility: 'private' })

export const isBlankSection = ({ title, prompt }: SummaryTemplateSection): boolean =>
  title.trim() === '' && prompt.trim() === ''

/**
 * Both limits are inclusive, and a limit that isn't given doesn't restrict. Length counts UTF-16
 * units, so many emoji count as two.
 */
const fits = (text: string, { field: { minLength = 0, maxLength = Infinity } }: FieldLimit): boolean =>
  text.length >= minLength && text.length <= maxLength

/** What the form sends, or nothing while it can't be saved. */
export function buildSummaryTemplatePayload(form: SummaryTemplateForm): SummaryTemplatePayload | null {
  const { visibility, category, language } = form
  const title = form.title.trim()
  // Blank sections go before the check, so an empty row at the end doesn't block saving. A section
  // with only one of its two texts stays and has to meet both limits.
  const sections = form.sections
    .filter((section) => !isBlankSection(section))
    .map((section) => ({ title: section.title.trim(), prompt: section.prompt.trim() }))
  const isValid =
    fits(title, FIELD_LIMITS.summaryTemplateTitle) &&
    sections.length > 0 &&
    sections.every(
      (section) =>
        fits(section.title, FIELD_LIMITS.summaryTemplateSectionTitle) &&
        fits(section.prompt, FIELD_LIMITS.summaryTemplateSectionPrompt),
    )
  return isValid ? { title, visibility, category, language, sections } : null
}

export interface SummaryTemplateCategoryGroup {
  category: SummaryTemplateCategory | null
  templates: SummaryTemplate[]
}

/** Whatever has no category that is known here comes last. */
export function groupTemplatesByCategory(templates: readonly SummaryTemplate[]): SummaryTemplateCategoryGroup[] {
  // A category missing from the vocabulary is treated as none; otherwise its templates would match
  // no group and vanish from the list.
  const categoryOf = ({ category }: SummaryTemplate) =>
    category && SUMMARY_TEMPLATE_CATEGORIES.includes(category) ? category : null
  // Groups follow the vocabulary's order, templates keep theirs within a group, and empty groups
  // are left out.
  return [...SUMMARY_TEMPLATE_CATEGORIES, null]
    .map((category) => ({ category, templates: templates.filter((template) => categoryOf(template) === category) }))
    .filter((group) => group.templates.length > 0)
}
