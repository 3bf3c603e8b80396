/*
 * The inputs that the create and edit forms share, with the draft they show and the test for its
 * completeness. TeamFields keeps no state: it renders the draft it is given and reports every edit
 * through onChange, and the owner of the draft decides what follows from it.
 */
import { useLingui } from '@lingui/react/macro'
import type { Accessory } from '~/api/index.ts'
import { Field, FieldDescription, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import { FIELD_LIMITS } from '../../../core/limits/fieldLimits.ts'
import { IdentifierInput } from '../../../core/limits/IdentifierInput.tsx'
import { AccessoryPicker } from '../../../entities/AccessoryPicker.tsx'
import { normalizeTeamKeyInput } from './teamKey.ts'

export interface TeamDraft {
  name: string
  /**
   * normalizeTeamKeyInput leaves only the capitals A to Z of typed text: "eng-1" becomes ENG.
   */
  key: string
  accessory: Accessory | null
  /**
   * The select works with the words public and private; they are turned into this flag and back in
   * TeamFields.
   */
  private: boolean
}

/** The fields that have a line for what the service says of them. */
export const TEAM_FIELDS = ['name', 'key']

/**
 * A name of spaces alone counts as missing, even with a key such as ENG. An icon is not required.
 */
export const isTeamComplete = ({ name, key }: TeamDraft): boolean => name.trim() !== '' && key !== ''

interface TeamFieldsProps {
  draft: TeamDraft
  /**
   * Each control reports just its own field. CreateTeamForm relies on this to tell a typed name
   * from a typed key, so don't send the whole draft here.
   */
  onChange: (change: Partial<TeamDraft>) => void
}

export function TeamFields({ draft, onChange }: TeamFieldsProps) {
  const { t } = useLingui()
  return (
    <>
      <Field name="name">
        <FieldLabel required>{t`Name`}</FieldLabel>
        <TextInput value={draft.name} onValueChange={(name) => onChange({ name })} {...FIELD_LIMITS.teamName.field} />
        <FieldError />
      </Field>
      <Field name="key">
        <FieldLabel required>{t`Team ID`}</FieldLabel>
        <FieldDescription>{t`A short, unique code for this team, such as ENG.`}</FieldDescription>
        <IdentifierInput
          value={draft.key}
          onValueChange={(key) => onChange({ key })}
          clean={normalizeTeamKeyInput}
          {...FIELD_LIMITS.teamKey.field}
        />
        <FieldError />
      </Field>
      <Field name="accessory">
        <FieldLabel nativeLabel={false} render={<span />}>{t`Icon`}</FieldLabel>
        <AccessoryPicker
          accessory={draft.accessory}
          onAccessoryChange={(accessory) => onChange({ accessory })}
          variant="team"
          appearance="outline"
        />
      </Field>
      <Field name="visibility">
        <FieldLabel>{t`Visibility`}</FieldLabel>
        <OptionSelect
          items={[
            { value: 'public', label: t`Public` },
            { value: 'private', label: t`Private` },
          ]}
          value={draft.private ? 'private' : 'public'}
          onValueChange={(visibility) => onChange({ private: visibility === 'private' })}
        />
      </Field>
    </>
  )
}
