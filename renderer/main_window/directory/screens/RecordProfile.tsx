/*
 * Draws the profile shared by contacts and companies: picture, name, a line of details, the
 * caller's own fields, notes and activity. Text is saved through `save`, which returns a promise,
 * and the picture through `update`, which doesn't. Whether anything can be changed follows from
 * the record's own capabilities. The description is a separate component that the caller places
 * among its fields, because it also needs a limit and a kept draft.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Company, Contact, ContactUpdate } from '~/api/index.ts'
import { SavedTextInput, type SavedTextInputProps } from '~/ui/field/SavedTextInput.tsx'
import type { ReadStored } from '~/ui/field/TextSaver.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Separator } from '~/ui/layout/Separator.tsx'
import { radii, sizes, spacing } from '~/ui/tokens.stylex'
import type { FieldLimit } from '../../core/limits/fieldLimits.ts'
import { useKeptText } from '../../core/drafts/useKeptText.tsx'
import { AutofillButton } from './profile/AutofillButton.tsx'
import { DetailField } from './profile/DetailField.tsx'
import { EntityActivitySection } from './profile/EntityActivitySection.tsx'
import { EntityImageUploader } from './profile/EntityImageUploader.tsx'
import { InlineDetailField } from './profile/InlineDetailField.tsx'
import { EntityAccessoryPicker } from '../../entities/EntityAccessoryPicker.tsx'
import { EntityNoteEditor } from '../../entities/EntityNoteEditor.tsx'

/** What a contact and a company both have, and change in the same way. */
type SharedUpdate = Pick<ContactUpdate, 'name' | 'description' | 'image_storage_object_id'>

export interface RecordProfileProps {
  /**
   * Has to fit `record`, which the types don't enforce: the accessory picker, autofill and
   * activity go by this and not by the shape of the record.
   */
  kind: 'contact' | 'company'
  record: Contact | Company
  avatar: ReactNode
  name: Pick<SavedTextInputProps, 'label' | 'placeholder'> & { limit: FieldLimit }
  save: (changes: SharedUpdate) => Promise<unknown>
  /**
   * Makes a reader of the stored text of one field; the input gets the reader, not its result.
   */
  readText: (name: 'name' | 'description') => ReadStored
  update: (changes: SharedUpdate) => void
  /** The line below the name. */
  meta: ReactNode
  /** `InlineDetailField`s and `DetailField`s. */
  children: ReactNode
}

/** All about one contact or company, to be changed in place. */
export function RecordProfile(props: RecordProfileProps) {
  const { kind, record, avatar, name, save, update, readText, meta, children } = props
  const { t } = useLingui()
  // Most parts stay in view for a reader and are only locked; the autofill button is left out
  // altogether.
  const canUpdate = record.capabilities.can_update
  const entity = { workspaceId: record.workspace_id, entityId: record.id }
  // The limit's props are spread first, so those written after them win. The name is saved as
  // typed, without the `|| null` of optional fields, and is marked `required`. `hasImage` goes by
  // `image_url`, while a change stores the id of a storage object, so the picture itself changes
  // only when the record brings a new URL.
  return (
    <Column gap="xl3">
      <Column gap="lg" align="start">
        <EntityImageUploader
          {...entity}
          hasImage={record.image_url !== null}
          canUpdate={canUpdate}
          onImageChange={(id) => update({ image_storage_object_id: id })}
        >
          {avatar}
        </EntityImageUploader>
        <Column gap="xs" align="stretch" style={styles.heading}>
          <Row align="center" gap="xs" style={styles.title}>
            <EntityAccessoryPicker entity={record.entity} type={kind} />
            <SavedTextInput
              {...name.limit.field}
              required
              dropOnLeave
              label={name.label}
              placeholder={name.placeholder}
              variant="heading3"
              value={record.name}
              onSave={(text) => save({ name: text })}
              readStored={readText('name')}
              readOnly={!canUpdate}
              style={styles.name}
            />
          </Row>
          <div {...stylex.props(styles.meta)}>{meta}</div>
        </Column>
      </Column>
      {canUpdate && (
        <Row>
          <AutofillButton contextSource={{ type: kind, entityId: record.id }} />
        </Row>
      )}
      <Column gap="lg">
        {children}
        <DetailField label={t`Notes`}>
          <EntityNoteEditor {...entity} canUpdate={canUpdate} variant="rail" />
        </DetailField>
      </Column>
      <Separator />
      <EntityActivitySection {...entity} entityType={kind} />
    </Column>
  )
}

/**
 * The caller passes the same `save` and `readText` as to `RecordProfile`, so name and description
 * go through one set of helpers.
 */
export interface DescriptionFieldProps extends Pick<RecordProfileProps, 'kind' | 'save' | 'readText'> {
  record: Contact | Company
  limit: FieldLimit
}

export function DescriptionField({ kind, record, limit, save, readText }: DescriptionFieldProps) {
  const { t } = useLingui()
  // The field works with text and the record with null, so null becomes an empty text here and
  // `text || null` turns it back on commit.
  const value = record.description ?? ''
  // Goes to both the draft hook and the field, so that they ask the same source what is stored.
  const readStored = readText('description')
  // The kind is part of the id, as in `contact/42`, so that a contact and a company with equal ids
  // wouldn't share a draft. What the hook returns is used in two places: `notice` stands above the
  // field, and `openDraft` goes into it.
  const { openDraft, notice } = useKeptText({
    workspaceId: record.workspace_id,
    textId: `${kind}/${record.id}`,
    value,
    readStored,
  })
  return (
    <>
      {notice}
      <InlineDetailField
        multiline
        label={t`Description`}
        unsetLabel={t`Add description`}
        value={value}
        onCommit={(text) => save({ description: text || null })}
        readStored={readStored}
        openDraft={openDraft}
        maxLength={limit.field.maxLength}
        readOnly={!record.capabilities.can_update}
      />
    </>
  )
}

/**
 * The column around `heading` aligns its children to the start, so without the full width the name
 * would be only as wide as its content. The smallest height of `meta` keeps the parts below from
 * moving when its content comes in.
 */
const styles = stylex.create({
  heading: { width: '100%' },
  // The icon's button is wider than the icon, which lines up with the picture.
  title: { marginInlineStart: `calc(-1 * ${spacing.xs})` },
  // What stands there has yet to be counted.
  meta: { display: 'flex', alignItems: 'center', minHeight: sizes.controlXs },
  name: { minHeight: sizes.controlMd, paddingInline: spacing.xs, borderRadius: radii.md },
})
