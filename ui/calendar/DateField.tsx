import { useRef, type ReactElement, type ReactNode, type RefObject } from 'react'
import { msg } from '@lingui/core/macro'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import { Popover, PopoverClose, PopoverContent, PopoverTrigger, type PopoverContentProps } from '../popover/Popover.tsx'
import { spacing } from '../tokens.stylex'
import { useKitText } from '../useKitText.ts'
import type { CalendarProps } from './Calendar.tsx'
import { DateInput, type DateInputProps } from './DateInput.tsx'
import type { FieldValueProps } from './useFieldValue.ts'

type FieldProps<Value> = Omit<DateInputProps, 'label' | 'placeholder'> &
  FieldValueProps<Value> & {
    /** Also what the popup is called. */
    placeholder?: string
    clearable?: boolean
    clearLabel?: string
    onClear?: () => void
  }

/** What all date fields take. */
export type DateFieldProps<Value> = FieldProps<Value> &
  Pick<CalendarProps, 'minDate' | 'maxDate' | 'excludeDates'> & {
    /** A pattern of the date library, such as `PP`. */
    dateFormat?: string
  }

type Props<Value> = FieldProps<Value> & {
  label: string
  /** Whether there is something to clear. */
  filled?: boolean
  change: (value: undefined) => void
  /** Takes the place of the field's own button. */
  render?: ReactElement
  open?: boolean
  onOpenChange?: (open: boolean) => void
  align?: PopoverContentProps['align']
  children: (calendar: RefObject<HTMLDivElement | null>) => ReactNode
}

/** A date field's button and its popover: a calendar, whose chosen day has the focus at first, and a way to empty it. */
export function DateField<Value>({
  value: _value,
  defaultValue: _defaultValue,
  onValueChange: _onValueChange,
  label,
  placeholder,
  filled = label !== '',
  change,
  clearable = false,
  clearLabel,
  onClear,
  render,
  open,
  onOpenChange,
  // The calendar stays under the mouse when the button gets wider with the date.
  align = 'start',
  children,
  ...input
}: Props<Value>) {
  const kitText = useKitText()
  const calendar = useRef<HTMLDivElement>(null)
  const clear = () => {
    change(undefined)
    onClear?.()
  }
  return (
    <Popover open={open} onOpenChange={onOpenChange}>
      <PopoverTrigger
        disabled={input.disabled}
        render={render ?? <DateInput {...input} label={label} placeholder={placeholder} />}
      />
      <PopoverContent
        align={align}
        aria-label={placeholder}
        initialFocus={() => calendar.current?.querySelector<HTMLElement>('[role=gridcell] [tabindex="0"]') ?? true}
        style={styles.popup}
      >
        {children(calendar)}
        {clearable && (
          <div {...stylex.props(styles.footer, !filled && styles.empty)}>
            <PopoverClose
              render={
                <Button variant="ghost" size="sm" onClick={clear}>
                  {clearLabel ?? kitText(msg`Clear`)}
                </Button>
              }
            />
          </div>
        )}
      </PopoverContent>
    </Popover>
  )
}

const styles = stylex.create({
  popup: { width: 'max-content', minWidth: 0, maxWidth: 'var(--available-width)', padding: spacing.sm },
  footer: { display: 'flex', justifyContent: 'flex-end', paddingInline: spacing.sm, paddingBottom: spacing.half },
  empty: { visibility: 'hidden' },
})
