import { useRef, type ComponentPropsWithRef, type KeyboardEvent, type ReactNode } from 'react'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import { msg } from '@lingui/core/macro'
import * as stylex from '@stylexjs/stylex'
import { Command as BaseCommand } from 'cmdk'
import { inputFrameStyles } from '../field/inputFrame.ts'
import { isPlain, isText } from '../focus/keyPlaces.ts'
import type { IconGlyph } from '../icon.ts'
import { searchStyles } from '../popover/searchStyles.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { colors, motion, radii, spacing } from '../tokens.stylex'
import { useKitText } from '../useKitText.ts'

export type CommandProps = Styled<ComponentPropsWithRef<typeof BaseCommand>>

/** A search with its results always in view, for pickers that live inside a panel. */
export function Command({ style, ...others }: CommandProps) {
  return <BaseCommand {...others} {...stylex.props(typographyStyles.body2, styles.command, style)} />
}

/** Where the caller holds the value, cmdk itself tells screen readers of the result that was marked before. */
function tellMarked(row: HTMLElement | null): (() => void) | undefined {
  if (!row) return undefined
  const command = row.closest('[cmdk-root]')!
  const input = row.querySelector('input')!
  const tell = () => {
    const marked = command.querySelector('[cmdk-item][aria-selected=true]')
    if (input.ariaActiveDescendantElement !== marked) input.ariaActiveDescendantElement = marked
  }
  const changes = new MutationObserver(tell)
  const attributeFilter = ['aria-selected', 'aria-activedescendant']
  changes.observe(command, { subtree: true, childList: true, attributeFilter })
  return () => changes.disconnect()
}

export type CommandInputProps = Styled<ComponentPropsWithRef<typeof BaseCommand.Input>>

export function CommandInput({ placeholder, style, ...others }: CommandInputProps) {
  const text = useKitText()
  return (
    <div ref={tellMarked} {...stylex.props(typographyStyles.body2, searchStyles.row)}>
      <MagnifyingGlassIcon aria-hidden {...stylex.props(iconSizeStyles.md, searchStyles.glyph)} />
      <BaseCommand.Input
        {...others}
        placeholder={placeholder ?? text(msg`Search…`)}
        {...stylex.props(inputFrameStyles.input, style)}
      />
    </div>
  )
}

export type CommandListProps = Styled<ComponentPropsWithRef<typeof BaseCommand.List>> & {
  /** For screen readers, which would hear an English word of cmdk's own. */
  label: string
  /** Keeps one height while the results change. */
  fixedHeight?: boolean
  /** Stands before the results, or in their place: that they are loading, or that there are none. */
  state?: ReactNode
  /** Leads to further results. */
  more?: ReactNode
}

export function CommandList({ fixedHeight = false, state, more, style, ...others }: CommandListProps) {
  return (
    <div
      role="presentation"
      onKeyDown={keepKeysOfButtons}
      {...stylex.props(styles.list, fixedHeight && styles.fixedHeight, style)}
    >
      {state}
      {/* For screen readers it may hold nothing but results. */}
      <BaseCommand.List onKeyDown={useLetters()} {...others} {...stylex.props(styles.results)} />
      {more}
    </div>
  )
}

const WORD_ENDS_AFTER_MS = 750

/** Without a search the list itself has the focus: as in a menu, letters mark the entry that begins with them. */
function useLetters() {
  const last = useRef({ text: '', at: 0 })
  return (event: KeyboardEvent) => {
    const { key, target, timeStamp: at } = event
    if (!isText(key) || !isPlain(event) || !(target as Element).matches('[role=listbox]')) return
    const text = (at - last.current.at < WORD_ENDS_AFTER_MS ? last.current.text : '') + key.toLocaleLowerCase()
    last.current = { text, at }
    const entries = [...(target as Element).querySelectorAll('[cmdk-item]')]
    const match = entries.find(({ textContent }) => textContent.toLocaleLowerCase().startsWith(text))
    // What is under the pointer is marked.
    match?.dispatchEvent(new PointerEvent('pointermove', { bubbles: true }))
  }
}

/** Enter on a button among the results, such as "Load more", is the button's and doesn't choose the marked result. */
function keepKeysOfButtons(event: KeyboardEvent) {
  if (event.key === 'Enter' && event.target instanceof Element && event.target.closest('button, a')) {
    event.stopPropagation()
  }
}

export type CommandEmptyProps = Styled<ComponentPropsWithRef<typeof BaseCommand.Empty>>

export function CommandEmpty({ style, ...others }: CommandEmptyProps) {
  return <BaseCommand.Empty {...others} {...stylex.props(typographyStyles.body2, styles.empty, style)} />
}

export type CommandGroupProps = Styled<ComponentPropsWithRef<typeof BaseCommand.Group>>

export function CommandGroup({ heading, style, ...others }: CommandGroupProps) {
  return (
    <BaseCommand.Group
      {...others}
      heading={heading && <span {...stylex.props(typographyStyles.label3, styles.heading)}>{heading}</span>}
      {...stylex.props(style)}
    />
  )
}

export type CommandItemProps = Styled<ComponentPropsWithRef<typeof BaseCommand.Item>> & { Icon?: IconGlyph }

export function CommandItem({ Icon, style, children, ...others }: CommandItemProps) {
  return (
    <BaseCommand.Item {...others} {...stylex.props(typographyStyles.body2, styles.item, style)}>
      {Icon && <Icon aria-hidden {...stylex.props(iconSizeStyles.md)} />}
      {children}
    </BaseCommand.Item>
  )
}

const styles = stylex.create({
  command: {
    display: 'flex',
    flexDirection: 'column',
    width: '100%',
    overflow: 'hidden',
    backgroundColor: colors.bgElevated,
    color: colors.textPrimary,
    borderRadius: radii.lg,
    outline: 'none',
  },
  list: {
    boxSizing: 'border-box',
    maxHeight: 320,
    overflowY: 'auto',
    overscrollBehavior: 'contain',
    paddingBlock: spacing.xs,
    scrollPaddingBlock: spacing.xs,
  },
  results: { outline: 'none' },
  fixedHeight: { minHeight: 320 },
  empty: { padding: spacing.lg, textAlign: 'center', color: colors.textTertiary },
  heading: {
    display: 'block',
    paddingBlock: spacing.xs,
    paddingInline: spacing.lg,
    color: colors.textTertiary,
    userSelect: 'none',
  },
  item: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.md,
    marginInline: spacing.xs,
    paddingBlock: spacing.sm,
    paddingInline: spacing.md,
    borderRadius: radii.md,
    backgroundColor: { default: 'transparent', ':is([data-selected="true"])': colors.bgHover },
    opacity: { default: 1, ':is([data-disabled="true"])': 0.5 },
    cursor: { default: 'pointer', ':is([data-disabled="true"])': 'not-allowed' },
    userSelect: 'none',
    transitionProperty: 'background-color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
})
