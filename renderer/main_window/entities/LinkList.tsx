/*
 * Draws linked items as a list in which the content and the remove button stand side by side. The
 * button is kept out of the link, since HTML allows no button inside an anchor and a press on it
 * would also count as a click on the link. The list holds no state: an entry goes away when the
 * caller drops it from `entries`.
 */
import type { ReactNode } from 'react'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { colors, motion, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { AppLink } from '../core/navigation/AppLink.tsx'

export interface LinkListEntry {
  key: string
  row: ReactNode
  /** Makes it a link to its page. */
  href?: string
  /**
   * Spread onto the button as props. Without it the entry has no button.
   */
  remove?: { label: string; onClick: () => void }
}

/** Linked items, each with a button that takes it away. */
export const LinkList = ({ entries, disabled }: { entries: LinkListEntry[]; disabled?: boolean }) => (
  <ItemGroup gap="px">
    {entries.map(({ key, row, href, remove }) => (
      <div key={key} role="listitem" {...stylex.props(styles.entry)}>
        {href ? (
          <AppLink href={href} {...stylex.props(styles.content, styles.link)}>
            {row}
          </AppLink>
        ) : (
          <div {...stylex.props(styles.content)}>{row}</div>
        )}
        {remove && (
          <IconButton type="button" size="xs" Icon={XIcon} disabled={disabled} focusableWhenDisabled {...remove} />
        )}
      </div>
    ))}
  </ItemGroup>
)

/**
 * `minWidth: 0` lets entry and content become narrower than their text; otherwise a long row would
 * push the button out.
 */
const styles = stylex.create({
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
