/*
 * Lets the user choose the summary template for an upload, or leave it at the default, and opens
 * the dialog that manages the templates. The outer field keeps only whether that dialog is open,
 * and the select keeps the search text. The text reaches the options query after a debounce, and a
 * choice goes to the parent as a whole template, or as null for the default.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { Button } from '~/ui/button/Button.tsx'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { SearchPicker } from '~/ui/select/SearchPicker.tsx'
import { useDebouncedValue } from '../core/useDebouncedValue.ts'
import { ManageSummaryTemplatesDialog } from '../intelligence/templates/ManageSummaryTemplatesDialog.tsx'
import { useSummaryTemplateOptions } from '../intelligence/templates/useSummaryTemplateOptions.ts'
import type { UploadDraft } from './uploadDraft.ts'

/** Stands among the ids of the templates for none of them. */
const DEFAULT_TEMPLATE_VALUE = '__default__'

interface SummaryTemplateFieldProps {
  value: UploadDraft['summaryTemplate']
  onValueChange: (template: UploadDraft['summaryTemplate']) => void
}

export function SummaryTemplateField(props: SummaryTemplateFieldProps) {
  const { t } = useLingui()
  const [managing, setManaging] = useState(false)
  return (
    <Field name="summary_template_id">
      <Row align="center" justify="between">
        <FieldLabel>{t`Summary template`}</FieldLabel>
        <Button variant="link" size="sm" onClick={() => setManaging(true)}>
          {t`Manage`}
        </Button>
      </Row>
      <SummaryTemplateSelect {...props} />
      <FieldError />
      <ManageSummaryTemplatesDialog open={managing} onOpenChange={setManaging} />
    </Field>
  )
}

function SummaryTemplateSelect({ value, onValueChange }: SummaryTemplateFieldProps) {
  const { t } = useLingui()
  const [search, setSearch] = useState('')
  // Trimmed after the debounce, so spaces around a word do not change the query.
  const query = useDebouncedValue(search).trim()
  const { templates, isPending, settled, onEndReached } = useSummaryTemplateOptions(query)
  // What is chosen stays in view under any search.
  const listed = value && !templates.some(({ id }) => id === value.id) ? [value, ...templates] : templates
  // The picker works with id strings, so a chosen id is looked up in listed. The default's value
  // matches no template and becomes null. The search counts as settled only once the query has
  // caught up with the field: with "weekly" typed and "week" still being asked for, it is false.
  return (
    <SearchPicker<string>
      value={value?.id ?? DEFAULT_TEMPLATE_VALUE}
      onValueChange={(id) => onValueChange(listed.find((template) => template.id === id) ?? null)}
      options={[
        { value: DEFAULT_TEMPLATE_VALUE, label: t`Default template`, fixed: true },
        ...listed.map(({ id, title }) => ({ value: id, label: title })),
      ]}
      search={{
        text: search,
        onTextChange: setSearch,
        placeholder: t`Search templates`,
        settled: settled && search.trim() === query && !isPending,
      }}
      loading={isPending}
      onEndReached={onEndReached}
      trigger={{ 'aria-label': t`Summary template` }}
    />
  )
}
