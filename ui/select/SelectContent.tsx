/*
 * Lays out the popup of a select: the search on top, then the options, the empty message, a
 * spinner and an end marker. It sorts its direct children into these places, so their order among
 * the options doesn't matter. The parts come from the context and suit the root, with or without a
 * search. Of a long list only the first rows are drawn, and reaching their end draws more.
 */
import { Children, isValidElement } from 'react'
import { Select as BaseSelect } from '@base-ui/react/select'
import * as stylex from '@stylexjs/stylex'
import { findPart, isPart } from '../popover/findPart.ts'
import { keepHighlight } from '../popover/keepHighlight.ts'
import { PopupEnd, type PopupEndProps } from '../popover/PopupEnd.tsx'
import { popupMenuStyles } from '../popover/popupMenuStyles.ts'
import { useDrawnRows } from '../popover/useDrawnRows.ts'
import { typographyStyles, type Styled } from '../scales.ts'
import { sizes } from '../tokens.stylex'
import { isStray } from './isStray.ts'
import { useSelect } from './selectContext.ts'
import { SelectEmpty, SelectLoading } from './SelectRows.tsx'
import { SelectSearch } from './SelectSearch.tsx'

export type SelectContentProps = Styled<BaseSelect.Popup.Props> &
  PopupEndProps &
  Pick<BaseSelect.Positioner.Props, 'side' | 'align' | 'sideOffset'>

export function SelectContent({
  side = 'bottom',
  align = 'start',
  sideOffset = 6,
  onEndReached,
  endReachedThreshold,
  loading = false,
  style,
  children,
  ...others
}: SelectContentProps) {
  const { Parts, searchable, isChosen } = useSelect()
  // A list of options holds nothing else: whatever else stands in it can't be reached by assistive technology.
  const options = Children.toArray(children).filter((row) => !isPart(row, SelectSearch) && !isPart(row, SelectEmpty))
  const search = findPart(children, SelectSearch)
  // Looks at direct children only and gives -1 if none is chosen. The index goes to useDrawnRows,
  // so that the chosen row is among those drawn.
  const chosen = options.findIndex((row) => isValidElement<{ value?: unknown }>(row) && isChosen(row.props.value))
  // While "more" is set, the end marker serves to draw further rows. The caller's onEndReached
  // takes its place once there are none left to draw.
  const { drawn, more } = useDrawnRows(options.length, chosen)
  return (
    <Parts.Portal>
      <Parts.Positioner
        {...{ side, align, sideOffset }}
        {...(!searchable && { alignItemWithTrigger: false })}
        {...stylex.props(popupMenuStyles.positioner)}
      >
        <Parts.Popup
          aria-label={search?.props.placeholder}
          onKeyDownCapture={(event) => {
            // Runs in the capture phase, before the list and its options see the key. With a
            // search all keys pass, since they are text for the field.
            if (searchable || !isStray(event, event.currentTarget)) return
            event.preventDefault()
            event.stopPropagation()
          }}
          {...others}
          {...stylex.props(
            typographyStyles.body2,
            popupMenuStyles.popup,
            styles.popup,
            searchable && styles.searched,
            style,
          )}
        >
          {search}
          <Parts.List ref={keepHighlight} {...stylex.props(styles.list)}>
            {options.slice(0, drawn)}
          </Parts.List>
          {findPart(children, SelectEmpty)}
          {loading && <SelectLoading />}
          <PopupEnd {...(more ?? { onEndReached, endReachedThreshold, loading })} />
        </Parts.Popup>
      </Parts.Positioner>
    </Parts.Portal>
  )
}

/**
 * Beside an anchor of 120px the popup is at least 180px wide, beside one of 300px at least 300px.
 * The popup itself scrolls, not the list inside it.
 */
const styles = stylex.create({
  popup: {
    minWidth: 'max(180px, var(--anchor-width))',
    maxWidth: `min(var(--available-width), max(var(--anchor-width), ${sizes.popoverMaxWidth}))`,
    maxHeight: 'var(--available-height)',
    overflow: 'auto',
  },
  // What is looked for is typed, and a list over the whole window would hide what it is chosen for.
  searched: { maxHeight: 'min(360px, var(--available-height))' },
  list: { outline: 'none' },
})
