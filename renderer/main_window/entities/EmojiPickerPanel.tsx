import { useRef, type KeyboardEvent, type ReactNode } from 'react'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import * as stylex from '@stylexjs/stylex'
import { EmojiPicker, type EmojiPickerListComponents } from 'frimousse'
import type { Language } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { iconSizeStyles, typographyStyles } from '~/ui/scales.ts'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { resolveEmojiData } from './emojiData.ts'

export interface EmojiPickerPanelProps {
  onEmojiSelect: (emoji: string) => void
  /** The language of the emoji's names, by which they are found. */
  locale: Language
  searchPlaceholder: string
  /** A spinner by default. */
  loadingLabel?: ReactNode
  emptyLabel: ReactNode
  /** Offers to take the emoji away. */
  onRemove?: () => void
  removeLabel?: string
  autoFocus?: boolean
}

export function EmojiPickerPanel({
  onEmojiSelect,
  locale,
  searchPlaceholder,
  loadingLabel = <Spinner />,
  emptyLabel,
  onRemove,
  removeLabel,
  autoFocus = true,
}: EmojiPickerPanelProps) {
  const viewport = useRef<HTMLDivElement>(null)
  return (
    <EmojiPicker.Root
      columns={8}
      locale={locale}
      resolveEmojiData={resolveEmojiData}
      onEmojiSelect={({ emoji }) => onEmojiSelect(emoji)}
      {...stylex.props(styles.panel)}
    >
      <div {...stylex.props(styles.search)}>
        <MagnifyingGlassIcon aria-hidden {...stylex.props(iconSizeStyles.md, styles.magnifier)} />
        <EmojiPicker.Search
          // Who opens a picker comes to search.
          // eslint-disable-next-line jsx-a11y/no-autofocus
          autoFocus={autoFocus}
          placeholder={searchPlaceholder}
          aria-label={searchPlaceholder}
          onKeyDown={pressOnceFound}
          // The best matches come first.
          onChange={() => viewport.current!.scrollTo(0, 0)}
          {...stylex.props(typographyStyles.body2, styles.input)}
        />
        {onRemove && (
          <Button variant="ghost" size="xs" onClick={onRemove}>
            {removeLabel}
          </Button>
        )}
      </div>
      <EmojiPicker.Viewport ref={viewport} {...stylex.props(styles.viewport)}>
        <EmojiPicker.Loading {...stylex.props(typographyStyles.body3, styles.state)}>
          {loadingLabel}
        </EmojiPicker.Loading>
        <EmojiPicker.Empty {...stylex.props(typographyStyles.body3, styles.state)}>{emptyLabel}</EmojiPicker.Empty>
        <EmojiPicker.List components={components} {...stylex.props(styles.list)} />
      </EmojiPicker.Viewport>
    </EmojiPicker.Root>
  )
}

const idle = () => new Promise<unknown>((resolve) => requestIdleCallback(resolve))

/**
 * The picker takes a text over with the next frame and looks for it when it is idle. Until then Enter would choose from
 * what was found for the text before, so the keys that are for its matches wait for them.
 */
async function pressOnceFound(event: KeyboardEvent<HTMLInputElement>): Promise<void> {
  const { key, nativeEvent, currentTarget: field } = event
  if (key !== 'Enter' && !key.startsWith('Arrow')) return
  event.preventDefault()
  if (nativeEvent.isComposing) return
  await new Promise(requestAnimationFrame)
  do {
    await idle()
    await idle()
  } while (field.closest('[frimousse-root]')?.querySelector('[frimousse-loading]'))
  // There the picker listens, and a dialog around it lets no key through.
  document.dispatchEvent(new KeyboardEvent('keydown', { key, cancelable: true }))
}

const components: EmojiPickerListComponents = {
  CategoryHeader: ({ category, ...others }) => (
    <div {...others} {...stylex.props(typographyStyles.caption, styles.category)}>
      {category.label}
    </div>
  ),
  // Rows and columns are counted from one.
  Row: (props) => <div {...props} aria-rowindex={Number(props['aria-rowindex']) + 1} {...stylex.props(styles.row)} />,
  Emoji: ({ emoji, ...others }) => (
    <button
      type="button"
      {...others}
      role="gridcell"
      aria-colindex={Number(others['aria-colindex']) + 1}
      {...stylex.props(styles.emoji, emoji.isActive && styles.active)}
    >
      {emoji.emoji}
    </button>
  ),
}

const styles = stylex.create({
  panel: { display: 'flex', flexDirection: 'column', width: 272, height: 336, isolation: 'isolate' },
  search: {
    display: 'flex',
    alignItems: 'center',
    flexShrink: 0,
    gap: spacing.md,
    height: 40,
    paddingInline: spacing.lg,
    borderBottomWidth: 1,
    borderBottomStyle: 'solid',
    borderBottomColor: colors.borderSubtle,
  },
  magnifier: { color: colors.textTertiary },
  input: {
    flexGrow: 1,
    minWidth: 0,
    outline: 'none',
    color: colors.textPrimary,
    '::placeholder': { color: colors.textPlaceholder },
    '::-webkit-search-cancel-button': { display: 'none' },
  },
  // Eight emoji fill the width: there is no room for a scrollbar beside them.
  viewport: { position: 'relative', flexGrow: 1, minHeight: 0, outline: 'none', scrollbarWidth: 'none' },
  state: {
    position: 'absolute',
    inset: 0,
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    color: colors.textTertiary,
  },
  list: { paddingBottom: spacing.sm, userSelect: 'none' },
  category: {
    paddingBlock: spacing.sm,
    paddingInline: spacing.lg,
    backgroundColor: colors.bgElevated,
    color: colors.textTertiary,
  },
  row: { display: 'flex', paddingInline: spacing.md, scrollMarginBlock: spacing.sm },
  emoji: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    width: 32,
    height: 32,
    borderRadius: radii.md,
    fontSize: 18,
    lineHeight: 1,
    cursor: 'pointer',
  },
  active: { backgroundColor: colors.bgHover },
})
