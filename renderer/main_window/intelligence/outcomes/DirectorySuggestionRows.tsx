/*
 * Lays out the rows for contact and company suggestions that are not shown as plain directory
 * rows. Each row mixes two sources: the suggestion, which holds the proposed values, and the
 * linked record, which is there only when the suggestion concerns an existing one. The record
 * gives the avatar, the link and the old values, and the footer sets old against proposed through
 * buildFieldChangePart. Buttons arrive ready-made from the caller.
 */
import { useLingui } from '@lingui/react/macro'
import type { CompanySuggestion, CompanySummary, ContactSuggestion } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { companyPathOf, contactPathOf } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { CompanyAvatar, ContactAvatar } from '../../directory/DirectoryAvatar.tsx'
import { EMPLOYEE_RANGE_LABELS, INDUSTRY_LABELS } from '../../directory/directoryLabels.ts'
import { EntityRowLayout } from '../../entities/EntityRowLayout.tsx'
import { rowStateStyles } from './rowState.ts'
import { buildFieldChangePart, SuggestionMetaParts } from './SuggestionMeta.tsx'
import type { SuggestionRowProps } from './TaskSuggestionRow.tsx'

export function ContactSuggestionRow({ suggestion, actions }: SuggestionRowProps<ContactSuggestion>) {
  const { contact, state, email, phone } = suggestion
  // An empty suggested name counts as none, hence || and not ??. With a null name and a contact
  // called Ada the title is Ada; with neither it is an empty string.
  const name = suggestion.name || (contact?.name ?? '')
  return (
    <EntityRowLayout
      compact
      style={rowStateStyles[state]}
      media={contact ? <ContactAvatar contact={contact} size="md" /> : <Avatar size="md" name={name} autoColor />}
      title={name}
      titleRender={contact ? <AppLink href={contactPathOf(contact)} /> : undefined}
      footer={
        <SuggestionMetaParts
          below="avatar"
          parts={[
            buildFieldChangePart('email', contact?.email, email),
            buildFieldChangePart('phone', contact?.phone, phone),
          ]}
        />
      }
      meta={contact?.company && <ContactCompanyLine company={contact.company} />}
      actions={actions}
    />
  )
}

/**
 * This is the company already on the contact's record, not one that the suggestion proposes.
 */
const ContactCompanyLine = ({ company }: { company: CompanySummary }) => (
  <Row align="center" gap="sm">
    <CompanyAvatar company={company} size="sm" />
    <Text variant="body2" color="textTertiary" truncate>
      {company.name}
    </Text>
  </Row>
)

export function CompanySuggestionRow({ suggestion, actions }: SuggestionRowProps<CompanySuggestion>) {
  const { t } = useLingui()
  const { company, state, domain } = suggestion
  const name = suggestion.name || (company?.name ?? '')
  // Takes just the one field, so that the recorded company and the suggestion can both be passed.
  // A missing value is returned as it is, without a label lookup.
  const industryOf = ({ industry }: Pick<CompanySuggestion, 'industry'>) => industry && t(INDUSTRY_LABELS[industry])
  const employeesOf = ({ employee_range }: Pick<CompanySuggestion, 'employee_range'>) =>
    employee_range && t(EMPLOYEE_RANGE_LABELS[employee_range])
  // Both sides of the industry and employees parts are translated labels, while the domain is
  // passed raw.
  return (
    <EntityRowLayout
      compact
      style={rowStateStyles[state]}
      media={
        company ? (
          <CompanyAvatar company={company} size="md" />
        ) : (
          <Avatar size="md" shape="rounded" name={name} autoColor />
        )
      }
      title={name}
      titleRender={company ? <AppLink href={companyPathOf(company)} /> : undefined}
      footer={
        <SuggestionMetaParts
          below="avatar"
          parts={[
            buildFieldChangePart('domain', company?.domain, domain),
            buildFieldChangePart('industry', company && industryOf(company), industryOf(suggestion)),
            buildFieldChangePart('employees', company && employeesOf(company), employeesOf(suggestion)),
          ]}
        />
      }
      actions={actions}
    />
  )
}
