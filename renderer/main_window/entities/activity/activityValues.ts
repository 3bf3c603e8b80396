/*
 * Turns the raw values of an activity into words for the feeds. A change has both of its ends
 * formatted, with known keys swapped for their labels; null means that there is nothing to show,
 * and the feed chooses its sentence by it. Labels are kept as message descriptors and translated
 * only when they are needed, so they follow the reader's language.
 */
import type { I18n, MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { ActivityChange, ActivityField, ActivityValue } from '~/api/index.ts'
import { formatShortDate } from '~/ui/format/date.ts'
import type { Translate } from '~/ui/format/format.ts'
import { EMPLOYEE_RANGE_LABELS, INDUSTRY_LABELS } from '../../directory/directoryLabels.ts'

export const ACTIVITY_FIELD_LABELS: Record<ActivityField, MessageDescriptor> = {
  summary_template: msg`summary template`,
  recording_title: msg`title`,
  recording_language: msg`language`,
  recording_transcription_terms: msg`transcription terms`,
  recording_expected_speaker_count: msg`speaker count`,
  recording_retranscribe_after_live: msg`retranscription`,
  recording_calendar_event: msg`calendar event`,
  contact_name: msg`name`,
  contact_email: msg`email`,
  contact_phone: msg`phone`,
  contact_job_title: msg`job title`,
  contact_image: msg`image`,
  contact_description: msg`description`,
  company_name: msg`name`,
  company_domain: msg`domain`,
  company_image: msg`image`,
  company_description: msg`description`,
  company_industry: msg`industry`,
  company_employee_range: msg`employees`,
}

/** Too long to be told, or nothing to read. */
export const VALUELESS_ACTIVITY_FIELDS: ReadonlySet<ActivityField> = new Set([
  'recording_transcription_terms',
  'contact_image',
  'contact_description',
  'company_image',
  'company_description',
])

/** Nothing for an empty value. */
export function formatActivityValue(value: ActivityValue | undefined, translate: Translate): string | null {
  // 0 and `false` are values and pass this check, to become `0` and the word for off.
  if (value === null || value === undefined || value === '') return null
  if (Array.isArray(value)) return value.length > 0 ? value.join(', ') : null
  if (typeof value === 'boolean') return translate(value ? msg`on` : msg`off`)
  return String(value)
}

const VALUE_LABELS: { [Field in ActivityField]?: Record<string, MessageDescriptor> } = {
  company_industry: INDUSTRY_LABELS,
  company_employee_range: EMPLOYEE_RANGE_LABELS,
}

export function formatActivityChange({ field, from, to }: ActivityChange, translate: Translate) {
  const labels = VALUE_LABELS[field]
  const format = (value: ActivityValue) => {
    // `hasOwn` keeps a text such as `constructor` from finding an inherited member. `healthcare`
    // becomes its label, and a key without one is shown as it came.
    const text = formatActivityValue(value, translate)
    // The service may know more keys than this version.
    return text !== null && labels && Object.hasOwn(labels, text) ? translate(labels[text]!) : text
  }
  return { from: format(from), to: format(to) }
}

/** A date without a time is that day wherever the reader is. */
export function formatActivityDate(i18n: I18n, date: string): string {
  const isDay = /^\d{4}-\d\d-\d\d$/.test(date)
  // `Date` reads a bare day as midnight UTC, when it is still 3 March in New York for
  // `2020-03-04`. With a time and no zone it is read as local time.
  return formatShortDate(i18n, isDay ? `${date}T00:00` : date)
}
