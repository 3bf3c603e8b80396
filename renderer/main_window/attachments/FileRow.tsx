import type { ReactNode } from 'react'
import { moveAmongItems } from '~/ui/focus/moveAmongItems.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { chipStyles } from './chipStyles.ts'

export interface FileRowProps {
  /** Stands in a row with other things, and wraps with them. */
  inline?: boolean
  /** Each is a `listitem`. */
  children: ReactNode
}

/** Files side by side: one stop of the Tab key, with arrow keys inside. */
export const FileRow = ({ inline = false, children }: FileRowProps) => (
  <Row role="list" gap="sm" align="center" wrap onKeyDown={moveAmongItems} style={inline && chipStyles.inline}>
    {children}
  </Row>
)
