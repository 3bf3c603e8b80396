/*
 * Builds the popup of a combobox: a portal, a positioner and a scrolling box with the caller's
 * rows, a loading row and an end marker. The root above hands down through context what the end
 * marker should do while it limits the drawn rows itself; otherwise the caller's own paging props
 * apply. Whether the popup shows at all with no items is decided in CSS, from what the empty
 * message and the box contain.
 */
import { use } from 'react'
import { Combobox } from '@base-ui/react/combobox'
import { CheckIcon } from '@phosphor-icons/react/Check'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { findPart } from '../popover/findPart.ts'
import { keepHighlight } from '../popover/keepHighlight.ts'
import { PopupEnd, type PopupEndProps } from '../popover/PopupEnd.tsx'
import { popupMenuStyles } from '../popover/popupMenuStyles.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { SelectLoading } from '../select/SelectRows.tsx'
import { SelectSearch } from '../select/SelectSearch.tsx'
import { CutText } from '../text/CutText.tsx'
import { colors, sizes, spacing } from '../tokens.stylex'
import { ComboboxRowsContext } from './comboboxRows.ts'

export type ComboboxContentProps = Styled<Combobox.Popup.Props> &
  PopupEndProps &
  Pick<Combobox.Positioner.Props, 'side' | 'align' | 'sideOffset'> & {
    /** Exactly as wide as the field, instead of at least. */
    matchAnchorWidth?: boolean
  }

export function ComboboxContent({
  side = 'bottom',
  align = 'start',
  sideOffset = 6,
  matchAnchorWidth = true,
  onEndReached,
  endReachedThreshold,
  loading = false,
  style,
  children,
  ...others
}: ComboboxContentProps) {
  // When the root provides a value here, it replaces the caller's onEndReached, threshold and
  // loading for the end marker as a whole; they aren't merged. The loading row above the marker
  // still follows the caller's loading.
  const more = use(ComboboxRowsContext)
  return (
    <Combobox.Portal>
      <Combobox.Positioner {...{ side, align, sideOffset }} {...stylex.props(popupMenuStyles.positioner)}>
        <Combobox.Popup
          aria-label={findPart(children, SelectSearch)?.props.placeholder}
          {...others}
          {...stylex.props(
            typographyStyles.body2,
            popupMenuStyles.popup,
            styles.popup,
            matchAnchorWidth && styles.anchorWidth,
            style,
          )}
        >
          {children}
          {loading && <SelectLoading />}
          <PopupEnd {...(more ?? { onEndReached, endReachedThreshold, loading })} />
        </Combobox.Popup>
      </Combobox.Positioner>
    </Combobox.Portal>
  )
}

export type ComboboxEmptyProps = Styled<Combobox.Empty.Props>

/** Shows its children when no item matches. */
export function ComboboxEmpty({ style, ...others }: ComboboxEmptyProps) {
  // The element stays in place without children, but its padding falls to 0. Callers rely on this
  // when they pass false during loading: an empty message lets the whole popup disappear.
  return <Combobox.Empty {...others} {...stylex.props(typographyStyles.body2, styles.empty, style)} />
}

export type ComboboxListProps = Styled<Combobox.List.Props>

export function ComboboxList({ style, ...others }: ComboboxListProps) {
  // keepHighlight stands before the spread props, so a ref passed by the caller would replace it.
  return <Combobox.List ref={keepHighlight} {...others} {...stylex.props(styles.list, style)} />
}

export type ComboboxGroupLabelProps = Styled<Combobox.GroupLabel.Props>

export function ComboboxGroupLabel({ style, ...others }: ComboboxGroupLabelProps) {
  return (
    <Combobox.GroupLabel {...others} {...stylex.props(typographyStyles.label3, popupMenuStyles.groupLabel, style)} />
  )
}

export type ComboboxItemProps = Styled<Combobox.Item.Props> & { IconEnd?: IconGlyph }

/**
 * IconEnd is capitalised because JSX would take a lower-case name for an HTML tag. Its automatic
 * start margin pushes it to the far end of the row, and the check mark follows it on a chosen
 * item.
 */
export function ComboboxItem({ IconEnd, style, children, ...others }: ComboboxItemProps) {
  return (
    <Combobox.Item {...others} {...stylex.props(typographyStyles.body2, popupMenuStyles.item, style)}>
      <CutText>{children}</CutText>
      {IconEnd && <IconEnd aria-hidden {...stylex.props(iconSizeStyles.md, styles.end)} />}
      <Combobox.ItemIndicator {...stylex.props(popupMenuStyles.indicator)}>
        <CheckIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />
      </Combobox.ItemIndicator>
    </Combobox.Item>
  )
}

/** With no item to show and nothing to say, there is no popup either. */
const hasNothing = ':is([data-empty]):not(:has([role="status"]:not(:empty), input))'

/**
 * The popup hides only if it has no items, no message with content and no input; a search field
 * inside must stay, or the user couldn't change the text that found nothing. Beside a 100 px wide
 * field the popup is at least 180 px wide, beside a 240 px one at least 240. With anchorWidth,
 * which comes later and resets the least width to 0, these become exactly 100 and 240, as far as
 * the window has room.
 */
const styles = stylex.create({
  popup: {
    display: { default: 'block', [hasNothing]: 'none' },
    minWidth: 'max(180px, var(--anchor-width))',
    maxWidth: `min(var(--available-width), max(var(--anchor-width), ${sizes.popoverMaxWidth}))`,
    maxHeight: 'var(--available-height)',
    overflow: 'auto',
  },
  anchorWidth: { width: 'var(--anchor-width)', minWidth: 0, maxWidth: 'var(--available-width)' },
  list: { outline: 'none' },
  empty: { paddingBlock: { default: spacing.lg, ':empty': 0 }, textAlign: 'center', color: colors.textTertiary },
  end: { marginInlineStart: 'auto', color: colors.textTertiary },
})
