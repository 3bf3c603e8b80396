/*
 * Shows one company, found by the id in the route, with its profile and tabs for linked contacts
 * and recordings. RecordPage gets the query and calls back for the menu and the profile once it
 * has a company to give them. In the profile, texts are saved with save and the two selects with
 * update, both from useUpdateCompany. Whoever may not update the company sees the same fields, but
 * can't change them.
 */
import { useLingui } from '@lingui/react/macro'
import { GlobeIcon } from '@phosphor-icons/react/Globe'
import type { Company } from '~/api/index.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { validateDomain } from '../../core/limits/validators.ts'
import { companyPathOf } from '../../core/links.ts'
import { useRouteParam } from '../../core/navigation/routeParams.ts'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { useSentFields } from '../../core/query/useSentFields.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { DetailField } from './profile/DetailField.tsx'
import { InlineDetailField } from './profile/InlineDetailField.tsx'
import { LinkedContactsList, LinkedRecordingsList } from './links/LinkedLists.tsx'
import { WorkItemLinksButton } from '../../entities/work/WorkItemLinksButton.tsx'
import { useCompany, useUpdateCompany } from '../companyHooks.ts'
import { EmployeeRangeSelect, IndustrySelect } from '../CompanySelects.tsx'
import { CompanyAvatar } from '../DirectoryAvatar.tsx'
import { CompanyActionsMenu } from '../RecordMenus.tsx'
import { RecordPage } from './RecordPage.tsx'
import { DescriptionField, RecordProfile } from './RecordProfile.tsx'

function CompanyPage() {
  const { t } = useLingui()
  return (
    <RecordPage
      query={useCompany(useWorkspace().id, useRouteParam('company_id'), FOLLOWED)}
      list={{ title: t`Companies`, segment: 'companies' }}
      loadingLabel={t`Loading company`}
      errorTitle={t`Couldn't load company`}
      pathOf={companyPathOf}
      renderMenu={(company, onDeleted) => (
        <CompanyActionsMenu company={company} pageName={company.name} onDeleted={onDeleted} />
      )}
      renderProfile={(company) => <CompanyProfile company={company} />}
      relatedTabs={[
        { kind: 'contact', label: t`Contacts`, List: LinkedContactsList },
        { kind: 'recording', label: t`Recordings`, List: LinkedRecordingsList },
      ]}
    />
  )
}

/** A suggestion or an import may have brought something that is no address. */
function domainHref(domain: string): string | undefined {
  // The validator returns a problem or null, so a truthy result means that the text isn't a
  // domain. The field then gets no link, though its text is still shown.
  if (!domain || validateDomain(domain)) return undefined
  return `https://${domain.replace(/^https?:\/\//i, '').replace(/\/$/, '')}`
}

/**
 * Shared by the two selects so that they look alike. The const assertion keeps the values as
 * literals, which props that accept certain strings need.
 */
const LOOK = { size: 'sm', appearance: 'ghost', fullWidth: false, flush: true } as const

function CompanyProfile({ company }: { company: Company }) {
  const { t } = useLingui()
  const { save, update, readText } = useUpdateCompany(company)
  // Fields of an update to this very company, matched by the same two ids that are in its path.
  const sent = useSentFields('updateCompany', { workspace_id: company.workspace_id, company_id: company.id })
  // The order of the spreads matters: what was sent lies over the stored record, so a select
  // doesn't jump back to the old choice. With retail stored and energy sent, industry is energy,
  // while employee_range still comes from the record. When nothing was sent, the stored values
  // remain.
  const { industry, employee_range } = { ...company, ...sent }
  // Taken from the record's own capabilities and applied to both selects, the domain and the links
  // button. RecordProfile and DescriptionField aren't told; they are given the record itself.
  const readOnly = !company.capabilities.can_update
  // The inline field works with text, so a missing domain becomes an empty string here, and
  // onCommit turns an empty string back into null when it saves.
  const domain = company.domain ?? ''
  return (
    <RecordProfile
      kind="company"
      record={company}
      avatar={<CompanyAvatar company={company} size="xl2" imageOnly />}
      name={{ label: t`Company name`, placeholder: t`Acme Health`, limit: FIELD_LIMITS.companyName }}
      {...{ save, update, readText }}
      meta={<WorkItemLinksButton workspaceId={company.workspace_id} entityId={company.id} canUpdate={!readOnly} />}
    >
      <DescriptionField
        kind="company"
        record={company}
        limit={FIELD_LIMITS.companyDescription}
        {...{ save, readText }}
      />
      <DetailField label={t`Industry`}>
        <Row>
          <IndustrySelect
            {...LOOK}
            unsetLabel={t`Set industry`}
            value={industry}
            onValueChange={(next) => update({ industry: next })}
            disabled={readOnly}
          />
        </Row>
      </DetailField>
      <DetailField label={t`Employees`}>
        <Row>
          <EmployeeRangeSelect
            {...LOOK}
            unsetLabel={t`Set employees`}
            value={employee_range}
            onValueChange={(range) => update({ employee_range: range })}
            disabled={readOnly}
          />
        </Row>
      </DetailField>
      <InlineDetailField
        label={t`Domain`}
        unsetLabel={t`Add domain`}
        placeholder="example.com"
        Icon={GlobeIcon}
        value={domain}
        href={domainHref(domain)}
        external
        copyable
        onCommit={(text) => save({ domain: text || null })}
        validate={validateDomain}
        maxLength={FIELD_LIMITS.companyDomain.field.maxLength}
        readOnly={readOnly}
      />
    </RecordProfile>
  )
}

export { CompanyPage as component }
