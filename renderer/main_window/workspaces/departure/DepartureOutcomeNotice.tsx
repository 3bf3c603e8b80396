/*
 * Turns the outcome of a departure into the one thing the user must still do, or into nothing. A
 * blocked departure gets a card with an optional action, and one that leaves shared items behind
 * gets the picker that the caller passed in. The link to the members' settings is a component of
 * its own, so that callers decide whether to offer it.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { WorkspaceDeparturePreview } from '~/api/index.ts'
import { AlertDialogClose } from '~/ui/alert/AlertDialog.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { Item } from '~/ui/item/Item.tsx'
import { ItemActions } from '~/ui/item/ItemActions.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { isDepartureBlocked, needsDepartureSuccessor } from './departureRules.ts'

export interface DepartureOutcomeNoticeProps {
  departure: WorkspaceDeparturePreview
  /**
   * Handed over ready-made, so the caller keeps the chosen successor; it is rendered only when the
   * outcome asks for one.
   */
  successorPicker: ReactNode
  managementAction?: ReactNode
  /** Among several workspaces: names this one. */
  account?: boolean
}

/** What has to be settled before a departure: who becomes an admin, or who gets the shared items. */
export function DepartureOutcomeNotice({
  departure,
  successorPicker,
  managementAction,
  account = false,
}: DepartureOutcomeNoticeProps) {
  const { t } = useLingui()
  if (isDepartureBlocked(departure))
    return (
      <Item variant="card" size="sm" orientation="vertical">
        <ItemContent>
          {account && <ItemTitle>{departure.workspace.name}</ItemTitle>}
          <ItemDescription numberOfLines={3}>{t`Make another member an admin to continue.`}</ItemDescription>
        </ItemContent>
        {managementAction && <ItemActions>{managementAction}</ItemActions>}
      </Item>
    )
  return needsDepartureSuccessor(departure) ? successorPicker : null
}

/** Leads to where another admin is made, and closes the dialog that it stands in. */
export function ManageMembersAction({ departure }: { departure: WorkspaceDeparturePreview }) {
  const { t } = useLingui()
  // Must cover every outcome that `isDepartureBlocked` blocks: for one that is added there but not
  // here, the card would keep an empty place for its action.
  if (departure.outcome !== 'admin_transfer_required') return null
  // Closing, the button's look and the navigation are merged into one element through `render`. It
  // acts as a link, hence the role and `nativeButton={false}` on both layers.
  return (
    <AlertDialogClose
      role="link"
      nativeButton={false}
      render={
        <Button
          variant="outline"
          size="sm"
          nativeButton={false}
          render={<AppLink href={`/${departure.workspace.url_key}/settings/members`} />}
        />
      }
    >
      {t`Manage members`}
    </AlertDialogClose>
  )
}
