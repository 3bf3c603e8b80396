/*
 * Creates or edits a booking page in a dialog. `useBookingPageValues` holds the draft together
 * with the page it started from, and `useBookingPageRequest` turns both into a request: a full
 * body for a new page, only the differences for an existing one. Field errors from the server open
 * the advanced section, as they may belong to a field in there. The scheduling mode decides
 * whether hosts or a calendar are asked for, and it can be chosen only while creating.
 */
import { useCallback, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { BookingPage } from '~/api/index.ts'
import { Field, FieldDescription, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { mergeLists } from '../../core/edits/mergeLists.ts'
import { getApiFieldErrors } from '../../core/errors/fieldErrors.ts'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { IdentifierInput } from '../../core/limits/IdentifierInput.tsx'
import { hostnameWithoutWww } from '../../core/limits/strings.ts'
import { useDialogState } from '../../core/page/dialogDraft.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { RequestDialog, RequestForm } from '../../core/page/RequestDialog.tsx'
import { useReadNow } from '../../core/query/useReadNow.ts'
import { useSession, useWorkspace } from '../../core/session/session.ts'
import { MemberMultiSelect } from '../../workspaces/MemberMultiSelect.tsx'
import { useCreateBookingPage, useUpdateBookingPage } from '../bookingHooks.ts'
import {
  bookingPageCreateBody,
  bookingPageFormValues,
  bookingPageSlug,
  bookingPageUpdateBody,
  canSubmitBookingPage,
  chosenCalendar,
  withCalendar,
  type BookingPageFormValues,
} from '../bookingPageForm.ts'
import { BOOKING_DURATIONS } from '../bookingVocabulary.ts'
import { BookingCalendarSelect } from './BookingCalendarSelect.tsx'
import { ADVANCED_FIELDS, BookingPageAdvancedFields } from './BookingPageAdvancedFields.tsx'
import { HostChoice, LocationField, NumberField, type ChangeField } from './BookingPageFields.tsx'

interface BookingPageFormDialogProps {
  /** Absent for a new one. */
  page?: BookingPage
  open: boolean
  onOpenChange: (open: boolean) => void
}

/**
 * The form is a child of the dialog, apart from the open state, which stays with whoever shows it.
 */
export const BookingPageFormDialog = ({ page, ...dialog }: BookingPageFormDialogProps) => (
  <RequestDialog {...dialog} size="lg">
    <BookingPageForm page={page} />
  </RequestDialog>
)

/**
 * Holds both `host_user_ids` and `target_calendar`, though the mode lets just one of them show at
 * a time.
 */
const MAIN_FIELDS = ['title', 'slug', 'duration_minutes', 'location_type', 'host_user_ids', 'target_calendar']
const idsOf = (hosts: BookingPage['hosts']) => hosts.map(({ id }) => id)
/**
 * Used in three places: spread onto the input, as the minimum in its check, and as the length to
 * which a slug made from the title is cut.
 */
const SLUG = FIELD_LIMITS.calendarBookingPageSlug.field

function BookingPageForm({ page: current }: { page?: BookingPage }) {
  const { t } = useLingui()
  // From here on `page` is the one the draft began with, not the latest `current`. Comparing with
  // the latest would make another person's change look like an edit made here.
  const { page, values, setValues, change, changeTitle, changeSlug } = useBookingPageValues(current)
  const [advancedOpen, setAdvancedOpen] = useState(false)
  // The callback opens the advanced section, which is drawn for an existing page only.
  const request = useBookingPageRequest(page, values, () => setAdvancedOpen(true))

  return (
    <RequestForm
      request={request}
      title={page ? t`Edit booking page` : t`New booking page`}
      description={
        page
          ? t`Update details, availability, and calendar settings.`
          : t`Create a link for people to book time with you.`
      }
      submitLabel={page ? t`Save changes` : t`Create booking page`}
      canSubmit={canSubmitBookingPage(values)}
    >
      <Field name="title">
        <FieldLabel required>{t`Title`}</FieldLabel>
        <TextInput
          // eslint-disable-next-line jsx-a11y/no-autofocus
          autoFocus
          value={values.title}
          onValueChange={changeTitle}
          placeholder={t`Intro call`}
          {...FIELD_LIMITS.calendarBookingPageTitle.field}
        />
        <FieldError />
      </Field>
      <Field
        name="slug"
        // Browsers only check the length of what was typed, and the title may have filled the field.
        validate={(text) =>
          String(text).length < SLUG.minLength! ? t`Use at least ${{ minimum: SLUG.minLength! }} characters.` : null
        }
      >
        <FieldLabel required>{t`URL`}</FieldLabel>
        <IdentifierInput
          value={values.slug}
          onValueChange={changeSlug}
          placeholder="intro_call"
          leadingAddon={`${hostnameWithoutWww(import.meta.env.CALENDAR_APP_URL)}/book/`}
          {...SLUG}
        />
        <FieldError />
      </Field>
      <NumberField
        name="duration_minutes"
        label={t`Duration`}
        required
        options={BOOKING_DURATIONS}
        value={values.duration_minutes}
        onChange={change}
      />
      <LocationField value={values.location_type} onChange={change} />
      {!page && <HostChoice value={values.scheduling_mode} onChange={change} />}
      {values.scheduling_mode === 'round_robin' ? (
        <HostsField page={page} value={values.host_user_ids} onChange={change} />
      ) : (
        <Field name="target_calendar">
          <FieldLabel required>{t`Calendar`}</FieldLabel>
          <FieldDescription>{t`Booked meetings are added to this calendar.`}</FieldDescription>
          <BookingCalendarSelect
            value={chosenCalendar(values)}
            onValueChange={(calendar) => setValues((latest) => withCalendar(latest, calendar))}
          />
          <FieldError />
        </Field>
      )}
      {page && (
        <BookingPageAdvancedFields
          values={values}
          onChange={change}
          open={advancedOpen}
          onOpenChange={setAdvancedOpen}
        />
      )}
    </RequestForm>
  )
}

/**
 * Keeps the draft under a key of the page's id, or the workspace's for a new page, so that drafts
 * of different pages stay apart.
 */
function useBookingPageValues(current: BookingPage | undefined) {
  const { timezone } = useSession().session.user
  const { id: workspaceId } = useWorkspace()
  // What someone else changes meanwhile isn't taken back by saving another field.
  const [{ page, values }, setForm] = useDialogState(`booking-page:${current?.id ?? workspaceId}`, {
    page: current,
    values: bookingPageFormValues(current, timezone),
  })
  // True from the start for an existing page: a new title must not move an address that people may
  // already have.
  const [slugEdited, setSlugEdited] = useState(Boolean(page))
  // The same at all times, so that a letter in the title draws no other field again.
  const setValues = useCallback(
    (update: (latest: BookingPageFormValues) => BookingPageFormValues) =>
      setForm((form) => ({ ...form, values: update(form.values) })),
    [setForm],
  )
  // Builds on the latest values instead of those of this render, so two changes in a row both
  // last. Its identity is stable too, which the memoized fields rely on.
  const change: ChangeField = useCallback(
    (field, value) => setValues((latest) => ({ ...latest, [field]: value })),
    [setValues],
  )
  // On a new page the slug follows the title, "Intro call" giving "intro_call", until the slug is
  // typed by hand; from then on the title leaves it alone.
  const changeTitle = (title: string) =>
    setValues((latest) => ({
      ...latest,
      title,
      slug: slugEdited ? latest.slug : bookingPageSlug(title, SLUG.maxLength!),
    }))
  // Emptying the field counts as an edit too, so the title doesn't fill it again.
  const changeSlug = (slug: string) => {
    setSlugEdited(true)
    change('slug', slug)
  }
  return { page, values, setValues, change, changeTitle, changeSlug }
}

/**
 * Prepares the request that the dialog's form submits. `send` gives the title of the success
 * message, or nothing if there was nothing to save.
 */
function useBookingPageRequest(
  page: BookingPage | undefined,
  values: BookingPageFormValues,
  onFieldErrors: () => void,
) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { id: workspace_id } = useWorkspace()
  const create = useCreateBookingPage()
  const update = useUpdateBookingPage()
  const readNow = useReadNow()

  async function send() {
    if (!page) {
      await create.mutateAsync({ path: { workspace_id }, body: bookingPageCreateBody(values) })
      return t`Booking page created`
    }
    // Compared with the page as the draft first saw it, so fields untouched here aren't sent and
    // can't overwrite what others saved meanwhile.
    const body = bookingPageUpdateBody(page, values)
    // No request and no message: `onSuccess` gets no title and shows no toast.
    if (Object.keys(body).length === 0) return undefined
    const path = { workspace_id, booking_page_id: page.id }
    // Hosts are sent as one whole list, so the difference by field isn't enough. If the page had a
    // and b, the draft has a and c, and someone else has added d, sending the draft's list would
    // drop d.
    if (body.host_user_ids) {
      // Read right before the save, as the hosts in `page` may be outdated. Should this read fail,
      // `send` fails with it and nothing is updated.
      const { hosts } = await readNow('fetchBookingPage', { path })
      // Merges three lists: the hosts the draft began with, those chosen here and those saved now.
      // The first tells a host removed here from one added elsewhere.
      body.host_user_ids = mergeLists(idsOf(page.hosts), body.host_user_ids, idsOf(hosts))
    }
    await update.mutateAsync({ path, body })
    return t`Booking page saved`
  }

  return useDialogRequest({
    send,
    failureTitle: page ? t`Couldn't save booking page` : t`Couldn't create booking page`,
    fields: page ? [...MAIN_FIELDS, ...ADVANCED_FIELDS] : [...MAIN_FIELDS, 'owner'],
    // `title` is what `send` returned, translated already.
    onSuccess: (title) => title && toasts.add({ title, type: 'success' }),
    onError(error) {
      // Other errors, such as a lost connection, leave the section as it is.
      if (getApiFieldErrors(error)) onFieldErrors()
      return false
    },
  })
}

interface HostsFieldProps {
  /**
   * Undefined for a new page, which has no saved hosts to pass on as extra users.
   */
  page: BookingPage | undefined
  value: string[]
  onChange: ChangeField
}

/**
 * Shown for round robin alone. It reports the whole list of chosen ids on each change, not the one
 * added or removed.
 */
function HostsField({ page, value, onChange }: HostsFieldProps) {
  const { t } = useLingui()
  return (
    <Field name="host_user_ids">
      <FieldLabel required>{t`Hosts`}</FieldLabel>
      <FieldDescription>{t`Each booking goes to the assigned host's primary calendar.`}</FieldDescription>
      <MemberMultiSelect
        workspaceId={useWorkspace().id}
        value={value}
        onValueChange={(ids) => onChange('host_user_ids', ids)}
        extraUsers={page?.hosts}
        placeholder={t`Select hosts`}
      />
      <FieldError />
    </Field>
  )
}
