/*
 * Opens a popover from a given trigger and fills it with what `children` draws, usually a
 * calendar. A ref handed to `children` lets the popup find the day that should have the focus
 * first. If `onClear` is given, a footer button calls it and closes the popup.
 */
import { useRef, type ReactElement, type ReactNode, type RefObject } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import { Popover, PopoverClose, PopoverContent, PopoverTrigger, type PopoverContentProps } from '../popover/Popover.tsx'
import { spacing } from '../tokens.stylex'

export type ClearableProps = {
  clearable?: boolean
  clearLabel?: string
  onClear?: () => void
}

type DatePopupProps = {
  trigger: ReactElement
  disabled: boolean | undefined
  /** What the popup is called. */
  label: string | undefined
  open?: boolean
  onOpenChange?: (open: boolean) => void
  align?: PopoverContentProps['align']
  /** Given while there is something to clear. */
  onClear?: () => void
  clearLabel: string
  /**
   * A function, so that the caller can put the ref on the calendar's container.
   */
  children: (calendar: RefObject<HTMLDivElement | null>) => ReactNode
}

/** The popover of a date field: a calendar, whose chosen day has the focus at first, and the button that empties it. */
export function DatePopup({
  trigger,
  disabled,
  label,
  open,
  onOpenChange,
  align,
  onClear,
  clearLabel,
  children,
}: DatePopupProps) {
  // Searched when the popup asks for its first focus, for the one day that Tab can reach. If the
  // ref was not attached or no such day is found, `true` leaves the choice to the popover.
  const calendar = useRef<HTMLDivElement>(null)
  return (
    <Popover open={open} onOpenChange={onOpenChange}>
      <PopoverTrigger disabled={disabled} render={trigger} />
      <PopoverContent
        align={align}
        aria-label={label}
        initialFocus={() => calendar.current?.querySelector<HTMLElement>('[role=gridcell] [tabindex="0"]') ?? true}
        style={styles.popup}
      >
        {children(calendar)}
        {onClear && (
          <div {...stylex.props(styles.footer)}>
            <PopoverClose
              render={
                <Button variant="ghost" size="sm" onClick={onClear}>
                  {clearLabel}
                </Button>
              }
            />
          </div>
        )}
      </PopoverContent>
    </Popover>
  )
}

/**
 * The popup is as wide as its content, up to the width that the popover reports as available.
 */
const styles = stylex.create({
  popup: { width: 'max-content', minWidth: 0, maxWidth: 'var(--available-width)', padding: spacing.sm },
  footer: { display: 'flex', justifyContent: 'flex-end', paddingInline: spacing.sm, paddingBottom: spacing.half },
})
