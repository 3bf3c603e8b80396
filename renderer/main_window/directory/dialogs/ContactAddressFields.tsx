import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { PHONE_PATTERN } from '../../core/limits/validators.ts'
import { RecordTextField } from './RecordTextField.tsx'

/** Less strict than the contact's page: a short extension is better than no number at all. */
const checkPhone = (text: string) => (text === '' || PHONE_PATTERN.test(text) ? null : msg`Enter a valid phone number.`)

export interface ContactAddressFieldsProps {
  email: string
  setEmail: (email: string) => void
  phone: string
  setPhone: (phone: string) => void
}

/** How to reach a contact. */
export function ContactAddressFields({ email, setEmail, phone, setPhone }: ContactAddressFieldsProps) {
  const { t } = useLingui()
  return (
    <>
      <RecordTextField
        name="email"
        type="email"
        label={t`Email`}
        limit={FIELD_LIMITS.contactEmail}
        placeholder="name@example.com"
        value={email}
        onValueChange={setEmail}
      />
      <RecordTextField
        name="phone"
        type="tel"
        label={t`Phone`}
        // The browser's own word on a pattern says nothing of phone numbers.
        limit={{ field: { ...FIELD_LIMITS.contactPhone.field, pattern: undefined } }}
        placeholder="+1 415 555 0123"
        validate={checkPhone}
        value={phone}
        onValueChange={setPhone}
      />
    </>
  )
}
