/*
 * Renders a button that shows the current order and opens a menu with two radio groups, one for
 * the field and one for the direction. It keeps no state: each choice calls `onValueChange` with a
 * complete new value, and the menu shows it once the caller passes it back. A null field stands
 * for the page's own order, where the direction is null as well and can't be chosen.
 */
import type { MessageDescriptor } from '@lingui/core'
import { useLingui } from '@lingui/react/macro'
import { ArrowsDownUpIcon } from '@phosphor-icons/react/ArrowsDownUp'
import { SortAscendingIcon } from '@phosphor-icons/react/SortAscending'
import { SortDescendingIcon } from '@phosphor-icons/react/SortDescending'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../menu/DropdownMenu.tsx'
import { iconSizeStyles } from '../scales.ts'
import { UnseenText } from '../text/UnseenText.tsx'

export type SortDirection = 'asc' | 'desc'

/** Without a field the list has the page's own order. */
export interface SortValue<Field extends string> {
  sort_by: Field | null
  /**
   * Null makes the menu fall back on `defaultDirection`.
   */
  sort_direction: SortDirection | null
}

export type SortMenuProps<Field extends string> = {
  options: readonly Field[]
  labelMsgs: Record<Field, MessageDescriptor>
  /** Names the page's own order, which can be chosen then. */
  defaultLabelMsg?: MessageDescriptor
  defaultDirection?: SortDirection
  value: SortValue<Field>
  onValueChange: (value: SortValue<Field>) => void
}

const DIRECTION_ICONS = { asc: SortAscendingIcon, desc: SortDescendingIcon }

export function SortMenu<Field extends string>({
  options,
  labelMsgs,
  defaultLabelMsg,
  defaultDirection = 'asc',
  value,
  onValueChange,
}: SortMenuProps<Field>) {
  const { t, i18n } = useLingui()
  const field = value.sort_by
  const direction = value.sort_direction ?? defaultDirection
  // Undefined when there is no field and no name for the page's own order; the button then shows
  // its icon alone.
  const labelMsg = field === null ? defaultLabelMsg : labelMsgs[field]

  // A new field keeps the direction in effect: with `defaultDirection` "desc", going from no field
  // to "name" gives "name" and "desc". Going back to no field clears the direction, so the next
  // field starts from the default again.
  const chooseField = (next: Field | null) =>
    onValueChange({ sort_by: next, sort_direction: next === null ? null : direction })
  // Its group is disabled without a field, so a direction isn't paired with a null field.
  const chooseDirection = (next: SortDirection) => onValueChange({ sort_by: field, sort_direction: next })

  // The item for the page's own order is there only if it has a name. Without it, the menu offers
  // no way back to null once a field is chosen.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        render={
          <Button variant="ghost" Icon={field === null ? ArrowsDownUpIcon : DIRECTION_ICONS[direction]}>
            <UnseenText>{t`Sort`}</UnseenText>
            {labelMsg && i18n._(labelMsg)}
          </Button>
        }
      />
      <DropdownMenuContent align="end">
        <DropdownMenuRadioGroup value={field} onValueChange={chooseField}>
          {defaultLabelMsg && <DropdownMenuRadioItem value={null}>{i18n._(defaultLabelMsg)}</DropdownMenuRadioItem>}
          {options.map((option) => (
            <DropdownMenuRadioItem key={option} value={option}>
              {i18n._(labelMsgs[option])}
            </DropdownMenuRadioItem>
          ))}
        </DropdownMenuRadioGroup>
        <DropdownMenuSeparator />
        <DropdownMenuRadioGroup value={direction} onValueChange={chooseDirection} disabled={field === null}>
          <DropdownMenuRadioItem value="asc">
            <SortAscendingIcon aria-hidden {...stylex.props(iconSizeStyles.sm)} />
            {t`Ascending`}
          </DropdownMenuRadioItem>
          <DropdownMenuRadioItem value="desc">
            <SortDescendingIcon aria-hidden {...stylex.props(iconSizeStyles.sm)} />
            {t`Descending`}
          </DropdownMenuRadioItem>
        </DropdownMenuRadioGroup>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
