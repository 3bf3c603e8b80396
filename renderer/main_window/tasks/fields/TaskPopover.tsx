/*
 * Wraps a trigger so that pressing it opens a popover with a caption and the given content. The
 * popover is mounted on demand and opens as it mounts, so the press that asks for it is enough.
 */
import type { ReactElement, ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Column } from '~/ui/layout/Column.tsx'
import { OnDemand } from '~/ui/popover/OnDemand.tsx'
import { OwnEvents } from '~/ui/popover/OwnEvents.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { Text } from '~/ui/text/Text.tsx'

export interface TaskPopoverProps {
  label: string
  /**
   * Rendered first as the plain button and then as the popover's trigger, so it has to work in
   * both places.
   */
  trigger: ReactElement
  children: ReactNode
}

/** A list that belongs to a task's row. */
export const TaskPopover = ({ label, trigger, children }: TaskPopoverProps) => (
  <OnDemand popup="dialog" button={trigger}>
    <Popover defaultOpen>
      <PopoverTrigger render={trigger} />
      <OwnEvents>
        <PopoverContent align="start" aria-label={label} style={styles.popup}>
          <Column gap="xs">
            <Text variant="caption" color="textTertiary">
              {label}
            </Text>
            {children}
          </Column>
        </PopoverContent>
      </OwnEvents>
    </Popover>
  </OnDemand>
)

/**
 * At most 320 pixels high, or less if the window leaves less room; longer lists scroll.
 */
const styles = stylex.create({
  popup: {
    width: 288,
    maxWidth: 'var(--available-width)',
    maxHeight: 'min(320px, var(--available-height))',
    overflowY: 'auto',
  },
})
