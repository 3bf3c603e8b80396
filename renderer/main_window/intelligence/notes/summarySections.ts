import type { SummarySection } from '~/api/index.ts'
import type { SectionNavItem } from '~/ui/sections-nav/sections.ts'

export const summarySectionId = (title: string): string =>
  `summary-${title.toLowerCase().replaceAll(/[^a-z0-9]+/g, '-')}`

/** Titles without a Latin letter or digit would all have the same. */
export function sectionAnchorId({ title }: SummarySection, index: number): string {
  const id = summarySectionId(title)
  return id === 'summary--' ? `${id}${index + 1}` : id
}

export const toSectionNavItem = (section: SummarySection, index: number): SectionNavItem => ({
  id: sectionAnchorId(section, index),
  label: section.title,
})
