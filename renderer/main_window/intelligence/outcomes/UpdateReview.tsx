/*
 * Shows what a suggestion would change in its record and saves those changes. UpdateReview needs
 * the record: without it an error stands in place of the form. UpdateForm asks changedFields which
 * fields differ, and that one list feeds the rows, the submit button and the request, so what is
 * sent is what was shown. Once saving succeeds, the suggestion is marked accepted and a toast
 * appears.
 */
import type { MessageDescriptor } from '@lingui/core'
import { useLingui } from '@lingui/react/macro'
import type { Suggestion } from '~/api/index.ts'
import { DialogBody, DialogDescription, DialogHeader, DialogTitle } from '~/ui/dialog/Dialog.tsx'
import { PropertyList } from '~/ui/property-list/PropertyList.tsx'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { RequestForm } from '../../core/page/RequestDialog.tsx'
import { EmptyValueLabel, ProposedChangeRow, ProposedFieldChange, ProposedTextField } from './ProposedChanges.tsx'
import { changedFields, type ReviewField } from './reviewFields.tsx'
import { useMarkAccepted } from './useAcceptance.tsx'

/** What is sent of a suggestion: only what differs, and nothing that is empty. */
export type Changes<Values> = { [Field in keyof Values]?: NonNullable<Values[Field]> }

export interface UpdateReviewTexts {
  title: MessageDescriptor
  missing: MessageDescriptor
  upToDate: MessageDescriptor
  success: MessageDescriptor
  failure: MessageDescriptor
}

interface UpdateReviewProps<Values> {
  /**
   * The suggestion carries the proposed values under the same names as the record, which lets one
   * field description read both.
   */
  suggestion: Suggestion & Values
  /** The record as it came with the suggestion. */
  current: Values | null | undefined
  fields: readonly ReviewField<Values>[]
  texts: UpdateReviewTexts
  save: (changes: Changes<Values>) => Promise<unknown>
}

/** Inside a dialog: what a suggestion would change in its record, to be applied or left. */
export function UpdateReview<Values>({ current, ...review }: UpdateReviewProps<Values>) {
  const { t } = useLingui()
  if (current) return <UpdateForm {...review} current={current} />
  return (
    <>
      <DialogHeader>
        <DialogTitle>{t(review.texts.title)}</DialogTitle>
        <DialogDescription>{t`Review proposed updates before applying them.`}</DialogDescription>
      </DialogHeader>
      <DialogBody>
        <ErrorState title={t(review.texts.missing)} />
      </DialogBody>
    </>
  )
}

function UpdateForm<Values>(props: UpdateReviewProps<Values> & { current: Values }) {
  const { suggestion, current, fields, texts, save } = props
  const { t } = useLingui()
  const toasts = useToastManager()
  const markAccepted = useMarkAccepted(suggestion)
  // Worked out anew on each render, so if the record passed in changes while the dialog is open,
  // the rows and the request change with it.
  const changed = changedFields<Values>(fields, current, suggestion)
  const request = useDialogRequest({
    send: () => save(Object.fromEntries(changed.map(({ field }) => [field, suggestion[field]])) as Changes<Values>),
    failureTitle: t(texts.failure),
    onSuccess: () => {
      markAccepted()
      toasts.add({ title: t(texts.success), type: 'success' })
    },
  })
  // With no difference left, the up-to-date text takes the place of the list and canSubmit is
  // false, so that an empty change isn't offered for sending.
  return (
    <RequestForm
      request={request}
      title={t(texts.title)}
      description={t`Review proposed updates before applying them.`}
      submitLabel={t(texts.title)}
      canSubmit={changed.length > 0}
    >
      {changed.length > 0 ? (
        <PropertyList>
          {changed.map((field) => (
            <ChangedField key={field.field} {...field} current={current} proposed={suggestion} />
          ))}
        </PropertyList>
      ) : (
        <Text variant="body2" color="textSecondary">
          {t(texts.upToDate)}
        </Text>
      )}
    </RequestForm>
  )
}

function ChangedField<Values>(props: ReviewField<Values> & { current: Values; proposed: Values }) {
  const { label, show, absent, layout, current, proposed } = props
  const { t, i18n } = useLingui()
  // A falsy result of show, such as '' or null, is replaced by the label for an absent value where
  // the field defines one. That way a change from nothing still has something to show on its old
  // side.
  const valueOf = (values: Values) => show(values, i18n) || (absent && <EmptyValueLabel label={t(absent)} />)
  // Text is shown as proposed, without the old one; the other layouts set the old and the new
  // value against each other.
  if (layout === 'text') return <ProposedTextField label={t(label)} text={valueOf(proposed)} />
  // Capitalised because JSX takes a lowercase name for an HTML element.
  const Change = layout === 'name' ? ProposedFieldChange : ProposedChangeRow
  return <Change label={t(label)} from={valueOf(current)} to={valueOf(proposed)} />
}
