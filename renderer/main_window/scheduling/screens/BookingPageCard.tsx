/*
 * Shows one booking page as a card with its address, length, location and, for shared pages, a
 * round-robin mark. The same actions are offered by a context menu and by a menu button; each
 * draws its own `BookingPageActions`, which holds the edit and delete dialogs and whether they are
 * open. Opening and copying the public link are also buttons on the card itself.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { ArrowSquareOutIcon } from '@phosphor-icons/react/ArrowSquareOut'
import { ClockIcon } from '@phosphor-icons/react/Clock'
import { LinkIcon } from '@phosphor-icons/react/Link'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import { UsersIcon } from '@phosphor-icons/react/Users'
import type { BookingPage } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { useCopy } from '~/ui/clipboard/useCopy.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ItemActions } from '~/ui/item/ItemActions.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { ActionContextMenu, ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import { bookingPageUrl } from '../../core/links.ts'
import { BOOKING_LOCATION_ICONS, BOOKING_LOCATION_LABELS, SCHEDULING_MODE_LABELS } from '../bookingVocabulary.ts'
import { MeetingFact } from './MeetingFact.tsx'
import { BookingPageFormDialog } from './BookingPageForm.tsx'
import { DeleteBookingPageDialog } from './DeleteBookingPageDialog.tsx'

/**
 * The card and its menus both build the link here, so that what is shown, opened and copied can't
 * differ.
 */
const publicUrl = ({ slug }: BookingPage) => bookingPageUrl(import.meta.env.CALENDAR_APP_URL, slug)

export function BookingPageCard({ page }: { page: BookingPage }) {
  const { t } = useLingui()
  const { copy } = useCopy()
  // Has to be an absolute address: `new URL` below throws on a bare path, and the card couldn't be
  // drawn.
  const url = publicUrl(page)
  return (
    <ActionContextMenu actions={(menu) => <BookingPageActions page={page} menu={menu} />}>
      <Item variant="card" hoverable tabIndex={0} aria-label={page.title}>
        <ItemContent style={styles.content}>
          <div>
            <ItemTitle>{page.title}</ItemTitle>
            <Text as="div" variant="caption" color="textTertiary" truncate>
              {new URL(url).pathname}
            </Text>
          </div>
          <div {...stylex.props(styles.meta)}>
            <MeetingFact Icon={ClockIcon}>{t`${{ minutes: page.duration_minutes }}m`}</MeetingFact>
            <MeetingFact Icon={BOOKING_LOCATION_ICONS[page.location_type]}>
              {t(BOOKING_LOCATION_LABELS[page.location_type])}
            </MeetingFact>
            {page.scheduling_mode === 'round_robin' && (
              <MeetingFact Icon={UsersIcon}>{t(SCHEDULING_MODE_LABELS.round_robin.title)}</MeetingFact>
            )}
          </div>
        </ItemContent>
        <ItemActions>
          <IconButton
            label={t`Open public page`}
            Icon={ArrowSquareOutIcon}
            nativeButton={false}
            render={<a href={url} target="_blank" rel="noreferrer" />}
          />
          <IconButton
            label={t`Copy link`}
            Icon={LinkIcon}
            onClick={() => void copy(url, { successTitle: t`Link copied` })}
          />
          <ActionMenu
            label={t`Booking page actions`}
            actions={(menu) => <BookingPageActions page={page} menu={menu} />}
          />
        </ItemActions>
      </Item>
    </ActionContextMenu>
  )
}

/** The page's actions in the menu that shows them, with their dialogs. */
function BookingPageActions({ page, menu }: { page: BookingPage; menu: RenderMenu }) {
  // `menu` draws the actions in the form of whichever menu asked for them. The dialogs stand
  // beside its output, not inside it, and their state belongs to this component, so the two menus
  // of a card don't share it.
  const { actions, edit, remove } = useBookingPageActions(page)
  return (
    <>
      {menu(actions)}
      <BookingPageFormDialog page={page} {...edit} />
      <DeleteBookingPageDialog page={page} {...remove} />
    </>
  )
}

/**
 * Builds the list of actions together with the state of the dialogs that two of them open.
 */
function useBookingPageActions(page: BookingPage) {
  const { t } = useLingui()
  const { copy } = useCopy()
  const [editing, setEditing] = useState(false)
  const [deleting, setDeleting] = useState(false)
  const url = publicUrl(page)
  // An action the user has no right to leaves `false` in its place, which is filtered out at the
  // end. With `can_update` false and `can_delete` true, the menu has copy, open and delete, in
  // that order; with neither right, copy and open remain.
  const actions: (MenuAction | false)[] = [
    page.capabilities.can_update && {
      key: 'edit',
      label: t`Edit`,
      Icon: PencilSimpleIcon,
      // Just opens the dialog; nothing is sent before its form is submitted.
      onClick: () => setEditing(true),
    },
    {
      key: 'copy-link',
      label: t`Copy link`,
      Icon: LinkIcon,
      // The result isn't awaited, as the click handler has nothing left to do after it.
      onClick: () => void copy(url, { successTitle: t`Link copied` }),
    },
    { key: 'open', label: t`Open public page`, Icon: ArrowSquareOutIcon, href: url },
    page.capabilities.can_delete && {
      key: 'delete',
      label: t`Delete`,
      Icon: TrashIcon,
      variant: 'danger',
      // Deletes nothing yet, but opens the dialog that `remove` controls.
      onClick: () => setDeleting(true),
    },
  ]
  // `edit` and `remove` have the shape of the dialogs' own props and are spread onto them, so
  // closing a dialog from within resets the state here.
  return {
    actions: actions.filter((action) => action !== false),
    edit: { open: editing, onOpenChange: setEditing },
    remove: { open: deleting, onOpenChange: setDeleting },
  }
}

const styles = stylex.create({
  content: { gap: spacing.md },
  meta: { display: 'flex', flexWrap: 'wrap', columnGap: spacing.xl, rowGap: spacing.xs, color: colors.textSecondary },
})
