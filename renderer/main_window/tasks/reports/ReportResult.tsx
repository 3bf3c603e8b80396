import type { ReactNode } from 'react'
import { ReportCardBody } from './ReportCard.tsx'
import { ReportEmpty, ReportError, ReportLoading } from './ReportStates.tsx'

interface ReportResultProps<Data> {
  query: { data: Data | undefined; error: unknown; isPending: boolean; refetch: () => unknown }
  /** Gives nothing where the report is empty. */
  children: (data: Data) => ReactNode
}

/** What a report's query has brought, or why there is nothing to show. */
export const ReportResult = <Data,>({ query, children }: ReportResultProps<Data>) => (
  <ReportCardBody loading={query.isPending}>
    {query.isPending ? (
      <ReportLoading />
    ) : query.data === undefined ? (
      <ReportError error={query.error} />
    ) : (
      (children(query.data) ?? <ReportEmpty />)
    )}
  </ReportCardBody>
)
