import type { ReactNode } from 'react'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'

export interface DetailFieldProps {
  label: ReactNode
  children: ReactNode
}

/** One of the details of an entity's page, under its name. */
export const DetailField = ({ label, children }: DetailFieldProps) => (
  <Column gap="xs" align="stretch">
    <Text variant="label3" color="textTertiary">
      {label}
    </Text>
    {children}
  </Column>
)
