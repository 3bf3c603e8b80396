/*
 * Holds the state and the layout that the dialogs for a new contact and a new company share. A
 * dialog calls useNewRecord, builds its request from the body that this returns, and passes the
 * same record to NewRecordForm, whose inputs write back through the record's setters. The form
 * adds the caller's chips and fields around its own name, project, description and access.
 */
import { useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Id, PermissionRequest } from '~/api/index.ts'
import { ChipField, ChipRow } from '~/ui/field/ChipField.tsx'
import { Field, FieldError, FieldGroup, FieldLabel } from '~/ui/field/Field.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Separator } from '~/ui/layout/Separator.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { InfoTooltip } from '~/ui/tooltip/InfoTooltip.tsx'
import type { FieldLimit } from '../../core/limits/fieldLimits.ts'
import type { DialogRequest } from '../../core/page/requestDialog.ts'
import { RequestForm, type RequestFormProps } from '../../core/page/RequestDialog.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { GeneralAccessEditor } from '../../entities/sharing/GeneralAccessEditor.tsx'
import { ProjectSelect } from '../../projects/ProjectSelect.tsx'
import { RecordTextField, trimToNull } from './RecordTextField.tsx'

/** What the dialogs for a new contact and for a new company are both given. */
export interface NewRecordProps {
  defaultName?: string
  /** Shown, but not to be changed here. */
  defaultDescription?: string | null
  /** The suggestion that the record comes from. */
  refSuggestionId?: Id
  /**
   * Like refSuggestionId, this isn't read by useNewRecord; it is for the dialog that takes these
   * props.
   */
  onCreated?: () => void
}

/** The fields of the body that every new contact or company has. */
export const NEW_RECORD_FIELDS = ['name', 'project_id', 'permissions']

/** What a new contact and a new company have in common. */
export function useNewRecord({ defaultName = '', defaultDescription = null }: NewRecordProps) {
  const workspace = useWorkspace()
  // The default counts on the first render alone. A later change of defaultName doesn't replace
  // what is in the input, whereas the description below follows its prop on each render.
  const [name, setName] = useState(defaultName)
  // Null means no project. The select's handler turns an empty value into null before it gets
  // here, so the body never holds an empty id from it.
  const [projectId, setProjectId] = useState<Id | null>(null)
  // Starts from the workspace's defaults, and the access editor then replaces the list as a whole.
  // If the defaults change while the form is mounted, this list stays as it is.
  const [permissions, setPermissions] = useState<PermissionRequest[]>(workspace.default_directory_permissions)
  // The raw name and the body's name are kept apart on purpose: the input shows the raw one, since
  // a trimmed value would swallow the space typed after a first word. For "  Acme " the input
  // keeps the spaces and the body has "Acme". A description of only spaces becomes null in the
  // body.
  return {
    workspaceId: workspace.id,
    name,
    setName,
    projectId,
    setProjectId,
    permissions,
    setPermissions,
    description: defaultDescription,
    body: {
      name: name.trim(),
      project_id: projectId,
      description: trimToNull(defaultDescription ?? ''),
      permissions,
    },
  }
}

export interface NewRecordFormProps extends Pick<RequestFormProps, 'title' | 'description' | 'submitLabel'> {
  request: DialogRequest
  /**
   * Has to be the same result that the dialog built its request from, or the form would show one
   * state and send another.
   */
  record: ReturnType<typeof useNewRecord>
  nameLimit: FieldLimit
  namePlaceholder: string
  /** `ChipField`s beside the one for the project. */
  chips: ReactNode
  /** `RecordTextField`s. */
  children: ReactNode
}

export function NewRecordForm(props: NewRecordFormProps) {
  // What remains in head is the title, the description and the submit label, which go to
  // RequestForm unchanged. That description is the dialog's own; the record's is in
  // record.description.
  const { request, record, nameLimit, namePlaceholder, chips, children, ...head } = props
  const { t } = useLingui()
  return (
    <RequestForm {...head} request={request} canSubmit={record.body.name !== ''}>
      <RecordTextField
        name="name"
        label={t`Name`}
        limit={nameLimit}
        size="lg"
        placeholder={namePlaceholder}
        value={record.name}
        onValueChange={record.setName}
      />
      <ChipRow>
        <ChipField name="project_id" hint={t`Set project`}>
          <ProjectSelect
            appearance="chip"
            updatableOnly
            workspaceId={record.workspaceId}
            value={record.projectId}
            onValueChange={(projectId) => record.setProjectId(projectId || null)}
          />
        </ChipField>
        {chips}
      </ChipRow>
      <Separator />
      <FieldGroup>
        {children}
        {record.description && <GivenDescription text={record.description} />}
        <GeneralAccessField record={record} />
      </FieldGroup>
    </RequestForm>
  )
}

/**
 * There is no input for the label to point at, so it is rendered as a span and told that it isn't
 * a native label. The form leaves this field out when the description is null or empty.
 */
function GivenDescription({ text }: { text: string }) {
  const { t } = useLingui()
  return (
    <Field name="description">
      <FieldLabel render={<span />} nativeLabel={false}>{t`Description`}</FieldLabel>
      <Text as="p" variant="body2" color="textSecondary" style={styles.givenText}>
        {text}
      </Text>
      <FieldError />
    </Field>
  )
}

function GeneralAccessField({ record }: Pick<NewRecordFormProps, 'record'>) {
  const { t } = useLingui()
  return (
    <Field name="permissions">
      <Row align="center" gap="xs">
        <FieldLabel render={<span />} nativeLabel={false}>{t`General access`}</FieldLabel>
        <InfoTooltip label={t`About general access`} content={t`Who can view this item by default.`} />
      </Row>
      <GeneralAccessEditor permissions={record.permissions} onPermissionsChange={record.setPermissions} />
      <FieldError />
    </Field>
  )
}

/**
 * The given text is plain, so pre-wrap is what keeps its line breaks, and anywhere lets a long
 * unbroken word wrap instead of widening the dialog.
 */
const styles = stylex.create({ givenText: { margin: 0, whiteSpace: 'pre-wrap', overflowWrap: 'anywhere' } })
