/*
 * Carries the column template down to the rows and a long body's row count back up to the `Table`.
 */
import { createContext, use } from 'react'

type TableContextValue = { columns: string; setRowCount: (count: number | undefined) => void }
export const TableContext = createContext<TableContextValue | null>(null)

export function useTable(): TableContextValue {
  const table = use(TableContext)
  if (!table) throw new Error('Table components must be used within a <Table>.')
  return table
}
