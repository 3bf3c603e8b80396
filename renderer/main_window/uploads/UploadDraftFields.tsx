/*
 * Lays out the fields of an upload's draft: the title, a row of chips, the labelled settings, and
 * the advanced ones folded away. It keeps no copy of the draft. Each control is given its part,
 * and a change leaves as a new draft with that one field replaced, which the parent has to pass
 * back in before the control shows it. Labels, hints and error places are added here, around
 * controls that know nothing of the draft.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { Collapsible, CollapsiblePanel, CollapsibleTrigger } from '~/ui/collapsible/Collapsible.tsx'
import { ChipField, ChipRow } from '~/ui/field/ChipField.tsx'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Separator } from '~/ui/layout/Separator.tsx'
import { InfoTooltip } from '~/ui/tooltip/InfoTooltip.tsx'
import { FIELD_LIMITS } from '../core/limits/fieldLimits.ts'
import { GeneralAccessEditor } from '../entities/sharing/GeneralAccessEditor.tsx'
import { ProjectSelect } from '../projects/ProjectSelect.tsx'
import { ExpectedSpeakersField } from '../recordings/fields/ExpectedSpeakersField.tsx'
import { LanguageSelect } from '../recordings/fields/LanguageSelect.tsx'
import { LocationField } from '../recordings/fields/LocationField.tsx'
import { RecapRecipientsSelect } from '../recordings/fields/RecapRecipientsSelect.tsx'
import { TranscriptionTermsField } from '../recordings/fields/TranscriptionTermsField.tsx'
import type { UploadDraft } from './uploadDraft.ts'
import { CalendarEventField, ParticipantsField, RelatedItemsField } from './UploadDraftChips.tsx'
import { SummaryTemplateField } from './SummaryTemplateField.tsx'

export interface UploadDraftFieldsProps {
  workspaceId: Id
  /**
   * Read afresh at each render and never changed in place.
   */
  draft: UploadDraft
  /**
   * Gets the whole draft and not just the part that changed, so the parent can store it as it is.
   */
  onDraftChange: (draft: UploadDraft) => void
}

export function UploadDraftFields({ workspaceId, draft, onDraftChange }: UploadDraftFieldsProps) {
  const { t } = useLingui()
  // Takes the field's name first and its value second, so set('title') is a ready handler for the
  // title, and calling it with "Intake" reports the draft with title "Intake" and the rest as
  // before. The type parameter ties the value to the name, so a handler for the wrong field does
  // not compile. The copy starts from the draft of this render, so a control that had to change
  // two fields would need a single onDraftChange call for both.
  const set =
    <Name extends keyof UploadDraft>(name: Name) =>
    (value: UploadDraft[Name]) =>
      onDraftChange({ ...draft, [name]: value })
  // The field names are the ones that error messages are matched by, and they differ from the
  // draft's own: calendarEvent stands under external_calendar_event and relatedItems under
  // linked_entity_ids. A name changed on one side only would leave its message without a place.
  // Location has no name here. The project select may report an empty id, which is turned into
  // null so that the draft has one value for no project. The title takes its limits from the same
  // entry that the form uses to shorten a file's name.
  return (
    <>
      <Field name="title">
        <FieldLabel required>{t`Title`}</FieldLabel>
        <TextInput
          {...FIELD_LIMITS.recordingTitle.field}
          // eslint-disable-next-line jsx-a11y/no-autofocus
          autoFocus
          size="lg"
          placeholder={t`Recording title`}
          value={draft.title}
          onValueChange={set('title')}
        />
        <FieldError />
      </Field>
      <ChipRow>
        <ChipField name="project_id" hint={t`Set project`}>
          <ProjectSelect
            workspaceId={workspaceId}
            appearance="chip"
            size="sm"
            fullWidth={false}
            updatableOnly
            value={draft.projectId}
            onValueChange={(id) => set('projectId')(id || null)}
          />
        </ChipField>
        <ChipField name="external_calendar_event" hint={t`Set calendar event`}>
          <CalendarEventField
            workspaceId={workspaceId}
            event={draft.calendarEvent}
            onEventChange={set('calendarEvent')}
          />
        </ChipField>
        <ChipField name="participants" hint={t`Set participants`}>
          <ParticipantsField
            workspaceId={workspaceId}
            participants={draft.participants}
            onParticipantsChange={set('participants')}
          />
        </ChipField>
        <ChipField hint={t`Set location`}>
          <LocationField value={draft.location} onValueChange={set('location')} />
        </ChipField>
        <ChipField name="linked_entity_ids" hint={t`Set related items`}>
          <RelatedItemsField workspaceId={workspaceId} value={draft.relatedItems} onValueChange={set('relatedItems')} />
        </ChipField>
      </ChipRow>
      <Separator />
      <Field name="language">
        <FieldLabel>{t`Recording language`}</FieldLabel>
        <LanguageSelect value={draft.language} onValueChange={set('language')} />
        <FieldError />
      </Field>
      <SummaryTemplateField value={draft.summaryTemplate} onValueChange={set('summaryTemplate')} />
      <Field name="general_access">
        <Row align="center" gap="xs">
          <FieldLabel>{t`General access`}</FieldLabel>
          <InfoTooltip label={t`About general access`} content={t`Who can view this item by default.`} />
        </Row>
        <GeneralAccessEditor permissions={draft.permissions} onPermissionsChange={set('permissions')} />
        <FieldError />
      </Field>
      <Field name="recap_recipients">
        <FieldLabel>{t`Send recap to`}</FieldLabel>
        <RecapRecipientsSelect value={draft.recapRecipients} onValueChange={set('recapRecipients')} />
        <FieldError />
      </Field>
      <Collapsible>
        <CollapsibleTrigger variant="inline">{t`Advanced`}</CollapsibleTrigger>
        <CollapsiblePanel flush>
          <Column align="stretch" gap="lg" paddingBlock="md">
            <ExpectedSpeakersField value={draft.expectedSpeakerCount} onValueChange={set('expectedSpeakerCount')} />
            <TranscriptionTermsField value={draft.transcriptionTerms} onValueChange={set('transcriptionTerms')} />
          </Column>
        </CollapsiblePanel>
      </Collapsible>
    </>
  )
}
