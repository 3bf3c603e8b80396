/*
 * Lets the user see, add and remove the company and contacts linked to a recording. It shows
 * either the overview with its two sections or a search for one kind, and the parent owns which.
 * Picking a search result starts the link, goes back to the overview and puts the focus on the
 * section it was added to.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { ContextItem, Id, Recording } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Separator } from '~/ui/layout/Separator.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes } from '~/ui/tokens.stylex'
import { ContextItemList } from '../../../entities/ContextItemList.tsx'
import { ContextItemSearchList } from '../../../entities/ContextItemSearchList.tsx'
import { contextItemEntityId } from '../../../entities/contextItems.ts'
import { SearchOpener } from '../../../entities/SearchOpener.tsx'
import { useEntityLinkActions } from '../../../entities/useEntityLinkActions.ts'

/** The links, or the search for one more. */
export type AccountView = 'overview' | 'company' | 'contact'

interface AccountPanelProps {
  recording: Recording
  view: AccountView
  onViewChange: (view: AccountView) => void
  companies: ContextItem[]
  contacts: ContextItem[]
  /** All that is linked, whatever it is. */
  linkedIds: Id[]
}

export function AccountPanel({ recording, view, onViewChange, companies, contacts, linkedIds }: AccountPanelProps) {
  const { t } = useLingui()
  const { id, workspace_id } = recording
  const { link, unlink, isPending } = useEntityLinkActions(workspace_id, id)
  // Remembers the kind across the change of view. It has to live here, since the sections are
  // unmounted while the search is shown.
  const [lastAdded, setLastAdded] = useState<AccountView>()
  // The link isn't awaited: the overview returns at once. `view` is still 'company' or 'contact'
  // at this point, because this is reached only from the search, and so it names the section to
  // focus.
  const add = (item: ContextItem) => {
    void link(item)
    setLastAdded(view)
    onViewChange('overview')
  }
  // Past this check `view` can only be a kind, which is why it can be passed on in `kinds`. The
  // recording's own id is excluded along with all linked ones, so it can't be linked to itself or
  // twice to the same entity.
  if (view !== 'overview') {
    return (
      <ContextItemSearchList
        workspaceId={workspace_id}
        kinds={[view]}
        excludedIds={[id, ...linkedIds]}
        onSelect={add}
        fixedHeight
      />
    )
  }
  // Shared by both sections, so while a link action is pending, removal is disabled in the two of
  // them.
  const section = { onRemove: (entityId: Id) => void unlink(entityId), disabled: isPending }
  return (
    <Column gap="md">
      <AccountSection
        {...section}
        label={t`Company`}
        isReturn={lastAdded === 'company'}
        items={companies}
        onAdd={() => onViewChange('company')}
        emptyLabel={t`No company linked yet.`}
      />
      <Separator />
      <AccountSection
        {...section}
        label={t`Contacts`}
        isReturn={lastAdded === 'contact'}
        items={contacts}
        onAdd={() => onViewChange('contact')}
        emptyLabel={t`No contacts linked yet.`}
      />
    </Column>
  )
}

interface AccountSectionProps {
  label: string
  items: ContextItem[]
  onAdd: () => void
  onRemove: (entityId: Id) => void
  emptyLabel: string
  /** One has just been added, and another may follow. */
  isReturn: boolean
  /** For removing alone: the next can be added meanwhile. */
  disabled: boolean
}

/**
 * Autofocus takes effect on mount, and the section is mounted afresh after each search. With
 * `isReturn` set, the focus lands on Add, and the keyboard can go straight on to the next one.
 */
function AccountSection({ label, items, onAdd, onRemove, emptyLabel, isReturn, disabled }: AccountSectionProps) {
  const { t } = useLingui()
  // The list hands back a whole context item, while unlinking needs the entity's id, so it is
  // converted here.
  return (
    <Column gap="xs">
      <Row align="center" justify="between" style={styles.header}>
        <Text variant="label3" color="textTertiary">
          {label}
        </Text>
        {/* eslint-disable-next-line jsx-a11y/no-autofocus */}
        <SearchOpener size="xs" autoFocus={isReturn} onOpen={onAdd}>
          {t`Add`}
        </SearchOpener>
      </Row>
      {items.length > 0 ? (
        <ContextItemList
          items={items}
          linked
          onRemove={(item) => onRemove(contextItemEntityId(item))}
          disabled={disabled}
        />
      ) : (
        <Text variant="body3" color="textTertiary">
          {emptyLabel}
        </Text>
      )}
    </Column>
  )
}

const styles = stylex.create({ header: { minHeight: sizes.controlSm } })
