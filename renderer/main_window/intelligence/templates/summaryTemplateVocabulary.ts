/*
 * Holds the labels for a template's visibility and category, and derives from them the lists of
 * values to choose from. The labels are message descriptors, which are translated only where they
 * are shown.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { Language, SummaryTemplateCategory, SummaryTemplateVisibility } from '~/api/index.ts'
import { UI_LANGUAGES } from '../../core/locale/languages.ts'
import { closedSet } from '../../core/vocabulary/closedSet.ts'

// Values in the order in which they are shown.

type Labels<Value extends string> = Record<Value, MessageDescriptor>

export const SUMMARY_TEMPLATE_VISIBILITY_LABELS: Labels<SummaryTemplateVisibility> = closedSet(
  {
    private: msg`Only you`,
    workspace: msg`Workspace`,
    global: msg`Everyone`,
  },
  (known) => known.private,
)
/**
 * Object.keys keeps the order in which the labels are written, so moving a label above moves its
 * choice too.
 */
export const SUMMARY_TEMPLATE_VISIBILITIES = Object.keys(
  SUMMARY_TEMPLATE_VISIBILITY_LABELS,
) as SummaryTemplateVisibility[]

/**
 * The Labels type asks for an entry for each category of the API type, so a new category there
 * fails the type check until it is named here.
 */
export const SUMMARY_TEMPLATE_CATEGORY_LABELS: Labels<SummaryTemplateCategory> = closedSet(
  {
    team: msg`Team meetings`,
    engineering: msg`Engineering`,
    commercial: msg`Sales & customers`,
    leadership: msg`Leadership`,
    recruiting: msg`Recruiting`,
    venture_capital: msg`Venture capital`,
    finance: msg`Finance`,
    consulting: msg`Consulting`,
    healthcare: msg`Healthcare`,
    legal: msg`Legal`,
    real_estate: msg`Real estate`,
    education: msg`Education`,
    construction: msg`Construction`,
  },
  () => msg`Other`,
)
/**
 * Also decides the order of the groups in groupTemplatesByCategory, and which categories count as
 * known there.
 */
export const SUMMARY_TEMPLATE_CATEGORIES = Object.keys(SUMMARY_TEMPLATE_CATEGORY_LABELS) as SummaryTemplateCategory[]

export const SUMMARY_TEMPLATE_LANGUAGES: readonly Language[] = UI_LANGUAGES
