/*
 * Shows one contact, picked by the id in the route. The outer component starts the query and tells
 * `RecordPage` how to draw the menu, the profile and the lists of linked records. The profile is
 * drawn only once there is a contact, so it can build its update helpers from the record without a
 * null check. Its fields save one by one through those helpers, and an optional field that is
 * cleared is stored as null.
 */
import { useLingui } from '@lingui/react/macro'
import { EnvelopeSimpleIcon } from '@phosphor-icons/react/EnvelopeSimple'
import { PhoneIcon } from '@phosphor-icons/react/Phone'
import type { Contact } from '~/api/index.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { MetaDot } from '~/ui/meta-dot/MetaDot.tsx'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { validateEmail, validatePhone } from '../../core/limits/validators.ts'
import { contactPathOf } from '../../core/links.ts'
import { useRouteParam } from '../../core/navigation/routeParams.ts'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { InlineDetailField } from './profile/InlineDetailField.tsx'
import { LinkedCompaniesList, LinkedRecordingsList } from './links/LinkedLists.tsx'
import { WorkItemLinksButton } from '../../entities/work/WorkItemLinksButton.tsx'
import { CompanyLink } from '../CompanyLink.tsx'
import { useContact, useUpdateContact } from '../contactHooks.ts'
import { ContactAvatar } from '../DirectoryAvatar.tsx'
import { ContactActionsMenu } from '../RecordMenus.tsx'
import { RecordPage } from './RecordPage.tsx'
import { DescriptionField, RecordProfile } from './RecordProfile.tsx'

function ContactPage() {
  const { t } = useLingui()
  // The order of `relatedTabs` matters, as `RecordPage` opens the first one: recordings here.
  // `onDeleted` also comes from there, and has to reach the menu so that a deletion leads back to
  // the list of contacts.
  return (
    <RecordPage
      query={useContact(useWorkspace().id, useRouteParam('contact_id'), FOLLOWED)}
      list={{ title: t`Contacts`, segment: 'contacts' }}
      loadingLabel={t`Loading contact`}
      errorTitle={t`Couldn't load contact`}
      pathOf={contactPathOf}
      renderMenu={(contact, onDeleted) => (
        <ContactActionsMenu contact={contact} pageName={contact.name} onDeleted={onDeleted} />
      )}
      renderProfile={(contact) => <ContactProfile contact={contact} />}
      relatedTabs={[
        { kind: 'recording', label: t`Recordings`, List: LinkedRecordingsList },
        { kind: 'company', label: t`Companies`, List: LinkedCompaniesList },
      ]}
    />
  )
}

function ContactProfile({ contact }: { contact: Contact }) {
  const { t } = useLingui()
  // `save` returns a promise and serves the text fields, `update` returns nothing and serves the
  // picture, and `readText` gives a reader of the stored name or description.
  const { save, update, readText } = useUpdateContact(contact)
  const { company, email, phone } = contact
  // Locks the three fields below and the links button. `RecordProfile` and `DescriptionField` read
  // the same capability from the record themselves, so a change to this rule has to be made in all
  // three.
  const readOnly = !contact.capabilities.can_update
  // A cleared field arrives as an empty text, which `text || null` turns into null. The phone link
  // drops white space, so `+1 415 555 0123` becomes `tel:+14155550123`, while the field shows and
  // copies the value as stored. Without an email or phone there is no `href`. The dot before the
  // links button is passed only when a company stands in front of it.
  return (
    <RecordProfile
      kind="contact"
      record={contact}
      avatar={<ContactAvatar contact={contact} size="xl2" imageOnly />}
      name={{ label: t`Contact name`, placeholder: t`Alex Morgan`, limit: FIELD_LIMITS.contactName }}
      {...{ save, update, readText }}
      meta={
        <Row align="center" gap="sm" wrap>
          {company && <CompanyLink company={company} />}
          <WorkItemLinksButton
            workspaceId={contact.workspace_id}
            entityId={contact.id}
            canUpdate={!readOnly}
            leading={company && <MetaDot />}
          />
        </Row>
      }
    >
      <InlineDetailField
        label={t`Job title`}
        unsetLabel={t`Add job title`}
        placeholder={t`Operations manager`}
        value={contact.job_title ?? ''}
        onCommit={(text) => save({ job_title: text || null })}
        maxLength={FIELD_LIMITS.contactJobTitle.field.maxLength}
        readOnly={readOnly}
      />
      <InlineDetailField
        label={t`Email`}
        unsetLabel={t`Add email`}
        placeholder="name@example.com"
        Icon={EnvelopeSimpleIcon}
        type="email"
        value={email ?? ''}
        href={email ? `mailto:${email}` : undefined}
        copyable
        onCommit={(text) => save({ email: text || null })}
        validate={validateEmail}
        maxLength={FIELD_LIMITS.contactEmail.field.maxLength}
        readOnly={readOnly}
      />
      <InlineDetailField
        label={t`Phone`}
        unsetLabel={t`Add phone`}
        placeholder="+1 415 555 0123"
        Icon={PhoneIcon}
        type="tel"
        value={phone ?? ''}
        href={phone ? `tel:${phone.replace(/\s/g, '')}` : undefined}
        copyable
        onCommit={(text) => save({ phone: text || null })}
        validate={validatePhone}
        maxLength={FIELD_LIMITS.contactPhone.field.maxLength}
        readOnly={readOnly}
      />
      <DescriptionField
        kind="contact"
        record={contact}
        limit={FIELD_LIMITS.contactDescription}
        {...{ save, readText }}
      />
    </RecordProfile>
  )
}

export { ContactPage as component }
