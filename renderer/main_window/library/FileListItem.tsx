/*
 * Draws one doc as a card: glyph, title, time of the last edit and an optional footer, all inside
 * one link. What the caller passes as actions comes after that link within the same card. The
 * caller also decides by renderLink what kind of link it is, while the path is worked out here
 * from the doc.
 */
import type { ReactElement, ReactNode } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { FileRecord } from '~/api/index.ts'
import { formatShortDateTime } from '~/ui/format/date.ts'
import { Item, type ItemProps } from '~/ui/item/Item.tsx'
import { ItemActions } from '~/ui/item/ItemActions.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemMedia } from '~/ui/item/ItemMedia.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { filePathOf } from '../core/links.ts'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { EntityTitle } from '../entities/EntityTitle.tsx'

export interface FileListItemProps extends Omit<ItemProps, 'children'> {
  file: FileRecord
  /**
   * Called on each render with the doc's path; the element it returns becomes the inner item,
   * around the whole content.
   */
  renderLink: (href: string) => ReactElement
  /** At the end, beside the link. */
  actions?: ReactNode
  /**
   * Below the date and inside the link, so a control of its own doesn't belong here, but in the
   * actions.
   */
  footer?: ReactNode
}

/** A doc in a list. */
export function FileListItem({ file, renderLink, actions, footer, ...card }: FileListItemProps) {
  const { i18n } = useLingui()
  const edited = formatShortDateTime(file.updated_at, i18n)
  // Two items are nested because buttons must not stand inside a link: the outer one is the card,
  // the inner one the link.
  return (
    <Item variant="card" size="lg" hoverable {...card}>
      <Item role={undefined} render={renderLink(filePathOf(file))} style={styles.link}>
        <ItemMedia>
          <AccessoryGlyph accessory={file.accessory} variant={file.kind} />
        </ItemMedia>
        <ItemContent>
          <ItemTitle numberOfLines={2}>
            <EntityTitle entity={file} />
          </ItemTitle>
          <ItemDescription>
            <time dateTime={file.updated_at}>
              <Trans>Edited {edited}</Trans>
            </time>
          </ItemDescription>
          {footer}
        </ItemContent>
      </Item>
      {actions && <ItemActions>{actions}</ItemActions>}
    </Item>
  )
}

const styles = stylex.create({
  // The card around it is what lights up.
  link: {
    gap: spacing.md,
    minHeight: 0,
    padding: 0,
    backgroundColor: { default: 'transparent', ':hover': 'transparent' },
  },
})
