/*
 * Draws a button that opens a popover of labelled filter fields, with an optional button below
 * them that clears all. The values, their count and the clearing belong to the caller; this code
 * only shows the count and passes the click on. Each control goes into a field wrapper that gives
 * it its label.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { Field } from '@base-ui/react/field'
import { FunnelIcon } from '@phosphor-icons/react/Funnel'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import { Label } from '../label/Label.tsx'
import { Column } from '../layout/Column.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '../popover/Popover.tsx'
import { iconSlots } from '../scales.ts'
import { colors, spacing } from '../tokens.stylex'

export type FilterMenuProps = {
  /** How many filters are set. */
  activeCount: number
  /**
   * Without it there is no button for clearing, whatever the count.
   */
  onClearAll?: () => void
  /** `FilterMenuField`s. */
  children: ReactNode
}

/**
 * A count of 2 reads "Filter (2)", and 0 just "Filter", while the popup's own name stays without
 * the number. Clearing leaves the popover open, but its button goes as soon as the count is 0.
 */
export function FilterMenu({ activeCount, onClearAll, children }: FilterMenuProps) {
  const { t } = useLingui()
  return (
    <Popover>
      <PopoverTrigger
        render={
          <Button variant="ghost" Icon={FunnelIcon}>
            {activeCount > 0 ? `${t`Filter`} (${activeCount})` : t`Filter`}
          </Button>
        }
      />
      <PopoverContent align="end" aria-label={t`Filter`} style={styles.popup}>
        <Column gap="lg" style={iconSlots}>
          {children}
        </Column>
        {onClearAll && activeCount > 0 && (
          <div {...stylex.props(styles.footer)}>
            <Button variant="ghost" size="sm" onClick={onClearAll}>
              {t`Clear filters`}
            </Button>
          </div>
        )}
      </PopoverContent>
    </Popover>
  )
}

export type FilterMenuFieldProps = { label: string; children: ReactNode }

/**
 * `Field.Root` ties the label to the control inside, so a text input under "Title" is found by
 * that name.
 */
export function FilterMenuField({ label, children }: FilterMenuFieldProps) {
  return (
    <Field.Root render={<Column align="stretch" gap="sm" />}>
      <Field.Label render={<Label />}>{label}</Field.Label>
      {children}
    </Field.Root>
  )
}

const styles = stylex.create({
  popup: { width: 280, padding: spacing.lg },
  footer: {
    marginTop: spacing.lg,
    paddingTop: spacing.md,
    borderTopWidth: 1,
    borderTopStyle: 'solid',
    borderTopColor: colors.borderSubtle,
  },
})
