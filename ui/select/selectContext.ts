import { createContext, use, type ReactNode } from 'react'
import { Combobox } from '@base-ui/react/combobox'
import { Select } from '@base-ui/react/select'

type SelectContextValue = {
  /** Whether a search stands in the popup. */
  searchable: boolean
  value: unknown
  /** The text of the chosen value or values, where there is one. */
  label: ReactNode
  isChosen: (value: unknown) => boolean
}

export const SelectContext = createContext<SelectContextValue | null>(null)

/**
 * Two headless controls stand behind the kit's select. The plain one moves the focus from option to option, which a
 * search can't live with: with a search the parts are those of the combobox, whose focus stays in the field.
 */
export function useSelect() {
  const select = use(SelectContext)
  if (!select) throw new Error('The parts of a select belong inside a Select')
  return { ...select, Parts: (select.searchable ? Combobox : Select) as typeof Select }
}
