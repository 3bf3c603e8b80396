import { useLingui } from '@lingui/react/macro'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import type { ContextItem } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { colors, motion, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { entityItemPath } from '../core/links.ts'
import { AppLink } from '../core/navigation/AppLink.tsx'
import { contextItemTitle, UNAVAILABLE_ITEM_LABEL } from '../core/vocabulary/labels.ts'
import { contextItemEntityId } from './contextItems.ts'
import { ContextItemRow } from './ContextItemRow.tsx'

/** An item's page; there is none for an item that the user may not see. */
export const contextItemHref = (item: ContextItem): string | undefined =>
  item.type === 'entity' ? entityItemPath(item.data.item) : undefined

export interface ContextItemListProps {
  items: readonly ContextItem[]
  onRemove?: (item: ContextItem) => void
  /** Makes each item a link to its page. */
  linked?: boolean
  disabled?: boolean
}

export function ContextItemList({ items, onRemove, linked = false, disabled }: ContextItemListProps) {
  const { t, i18n } = useLingui()
  return (
    <ul {...stylex.props(styles.list)}>
      {items.map((item) => {
        const href = linked ? contextItemHref(item) : undefined
        const title = contextItemTitle(item, i18n._.bind(i18n)) ?? i18n._(UNAVAILABLE_ITEM_LABEL)
        return (
          <li key={contextItemEntityId(item)} {...stylex.props(styles.entry)}>
            {href ? (
              <AppLink href={href} {...stylex.props(styles.content, styles.link)}>
                <ContextItemRow item={item} />
              </AppLink>
            ) : (
              <div {...stylex.props(styles.content)}>
                <ContextItemRow item={item} />
              </div>
            )}
            {onRemove && (
              <IconButton
                type="button"
                size="xs"
                Icon={XIcon}
                label={t`Remove ${title}`}
                disabled={disabled}
                onClick={() => onRemove(item)}
              />
            )}
          </li>
        )
      })}
    </ul>
  )
}

const styles = stylex.create({
  list: { display: 'flex', flexDirection: 'column', gap: spacing.px, margin: 0, padding: 0, listStyleType: 'none' },
  entry: { display: 'flex', alignItems: 'center', gap: spacing.xs, minWidth: 0 },
  content: {
    display: 'flex',
    flexGrow: 1,
    minWidth: 0,
    paddingBlock: spacing.xs,
    paddingInline: spacing.sm,
    borderRadius: radii.md,
    color: 'inherit',
    textDecorationLine: 'none',
  },
  link: {
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover },
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
    transitionProperty: 'background-color, box-shadow',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
})
