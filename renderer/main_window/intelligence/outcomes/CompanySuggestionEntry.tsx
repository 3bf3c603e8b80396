/*
 * Shows one company suggestion, either as the directory's own row for the company or as a proposal
 * with buttons. A proposal goes through useAcceptance, which gives back the buttons for the row
 * and the props that drive a dialog. The suggested action decides which dialog that is: a form
 * that updates the company, or the create dialog filled in from the suggestion.
 */
import { useLingui } from '@lingui/react/macro'
import type { CompanySuggestion } from '~/api/index.ts'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { CreateCompanyDialog } from '../../directory/dialogs/CreateCompanyDialog.tsx'
import { CompanyRow } from '../../directory/DirectoryRows.tsx'
import { CompanySuggestionRow } from './DirectorySuggestionRows.tsx'
import { UpdateCompanyForm } from './UpdateDialogs.tsx'
import { useAcceptance, useMarkAccepted } from './useAcceptance.tsx'

/** Once accepted, the company itself. */
export function CompanySuggestionEntry({ suggestion }: { suggestion: CompanySuggestion }) {
  // Both conditions are needed, as CompanyRow has nothing to draw without a company; an accepted
  // suggestion that carries none stays a suggestion row.
  const { state, company } = suggestion
  return state === 'accepted' && company ? (
    <CompanyRow compact company={company} />
  ) : (
    <CompanySuggestionItem suggestion={suggestion} />
  )
}

function CompanySuggestionItem({ suggestion }: { suggestion: CompanySuggestion }) {
  const { t } = useLingui()
  const isUpdate = suggestion.action === 'update'
  const { actions, dialog } = useAcceptance(suggestion, isUpdate ? t`Update company` : t`Create company`)
  // Runs for updates too, since hooks must be called in the same order on every render, though
  // only the create dialog uses the result.
  const markAccepted = useMarkAccepted(suggestion)
  return (
    <>
      <CompanySuggestionRow suggestion={suggestion} actions={actions} />
      {isUpdate ? (
        <RequestDialog {...dialog}>
          <UpdateCompanyForm suggestion={suggestion} />
        </RequestDialog>
      ) : (
        <CreateCompanyDialog
          {...dialog}
          refSuggestionId={suggestion.id}
          defaultName={suggestion.name ?? undefined}
          defaultDomain={suggestion.domain}
          defaultDescription={suggestion.description}
          defaultIndustry={suggestion.industry}
          defaultEmployeeRange={suggestion.employee_range}
          onCreated={markAccepted}
        />
      )}
    </>
  )
}
