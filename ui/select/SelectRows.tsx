/*
 * Draws what stands inside the popup of a select: options, groups with their labels, and the notes
 * for an empty or loading list. Options and groups take their parts from the context, because a
 * part works only under the root it belongs to. The two notes are plain elements and need no root.
 */
import type { ComponentPropsWithRef, ReactNode } from 'react'
import { Select as BaseSelect } from '@base-ui/react/select'
import { CheckIcon } from '@phosphor-icons/react/Check'
import * as stylex from '@stylexjs/stylex'
import { plainLetters } from '../format/plainLetters.ts'
import type { IconGlyph } from '../icon.ts'
import { popupMenuStyles } from '../popover/popupMenuStyles.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { Spinner } from '../spinner/Spinner.tsx'
import { truncateStyles } from '../text/truncate.ts'
import { colors, iconSizes, spacing } from '../tokens.stylex'
import { useSelect } from './selectContext.ts'

/**
 * If both are given, Icon wins over leading. Either is hidden from assistive technology, so the
 * text has to name the option.
 */
export type SelectItemProps = Styled<BaseSelect.Item.Props> & {
  variant?: 'default' | 'danger'
  Icon?: IconGlyph
  leading?: ReactNode
}

/** One option. */
export function SelectItem({ variant = 'default', Icon, leading, label, children, style, ...others }: SelectItemProps) {
  const { Parts, searchable } = useSelect()
  // What letters are matched against: the label comes first here, while the row shows its children
  // first. Without a search a string is passed on in plain letters, so "khong" finds "Không ưu
  // tiên". A name that is an element gives no label, so such an option needs one of its own.
  const name = label ?? children
  return (
    <Parts.Item
      {...others}
      {...(!searchable && typeof name === 'string' && { label: plainLetters(name) })}
      {...stylex.props(
        typographyStyles.body2,
        popupMenuStyles.item,
        variant === 'danger' && popupMenuStyles.itemDanger,
        style,
      )}
    >
      {Icon ? (
        <Icon aria-hidden {...stylex.props(iconSizeStyles.md)} />
      ) : (
        leading && (
          <span aria-hidden {...stylex.props(styles.leading)}>
            {leading}
          </span>
        )
      )}
      <span {...stylex.props(truncateStyles.line, styles.text)}>{children ?? label}</span>
      <span {...stylex.props(popupMenuStyles.indicator, styles.indicator)}>
        <Parts.ItemIndicator>
          <CheckIcon aria-hidden {...stylex.props(iconSizeStyles.md, styles.check)} />
        </Parts.ItemIndicator>
      </span>
    </Parts.Item>
  )
}

export function SelectGroup(props: BaseSelect.Group.Props) {
  const { Parts } = useSelect()
  return <Parts.Group {...props} />
}

export type SelectGroupLabelProps = Styled<BaseSelect.GroupLabel.Props>

export function SelectGroupLabel({ style, ...others }: SelectGroupLabelProps) {
  const { Parts } = useSelect()
  return <Parts.GroupLabel {...others} {...stylex.props(typographyStyles.label3, popupMenuStyles.groupLabel, style)} />
}

export type SelectEmptyProps = Styled<ComponentPropsWithRef<'div'>>

/** Stands in the list when no option matches. */
export function SelectEmpty({ children = 'No results found.', style, ...others }: SelectEmptyProps) {
  // The status role has the message announced without moving the focus, which stays in the search
  // field.
  return (
    <div role="status" {...others} {...stylex.props(typographyStyles.body2, styles.empty, style)}>
      {children}
    </div>
  )
}

/**
 * SelectContent places it after the list and not in it, so it doesn't count as an option.
 */
export function SelectLoading() {
  return (
    <div {...stylex.props(styles.loading)}>
      <Spinner style={iconSizeStyles.lg} />
    </div>
  )
}

/**
 * The text grows and pushes the check mark to the end of the row. The indicator keeps its width
 * whether or not the option is chosen, so the text doesn't shift.
 */
const styles = stylex.create({
  leading: { display: 'inline-flex', alignItems: 'center', justifyContent: 'center', flexShrink: 0 },
  text: { flexGrow: 1, flexShrink: 1 },
  indicator: { width: iconSizes.sm },
  check: { display: 'block' },
  empty: { padding: spacing.lg, textAlign: 'center', color: colors.textTertiary },
  loading: {
    display: 'flex',
    justifyContent: 'center',
    paddingBlock: spacing.md,
    paddingInline: spacing.lg,
    color: colors.textTertiary,
  },
})
