import { useLingui } from '@lingui/react/macro'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import * as stylex from '@stylexjs/stylex'
import type { ContextItem, Id, Recording } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Separator } from '~/ui/layout/Separator.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes } from '~/ui/tokens.stylex'
import { ContextItemList } from '../../../entities/ContextItemList.tsx'
import { ContextItemSearchList } from '../../../entities/ContextItemSearchList.tsx'
import { contextItemEntityId } from '../../../entities/contextItems.ts'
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
  const add = (item: ContextItem) => {
    void link(contextItemEntityId(item))
    onViewChange('overview')
  }
  if (view !== 'overview') {
    return (
      <ContextItemSearchList
        workspaceId={workspace_id}
        kinds={[view]}
        excludedIds={[id, ...linkedIds]}
        onSelect={add}
        disabled={isPending}
        fixedHeight
      />
    )
  }
  const section = { onRemove: (entityId: Id) => void unlink(entityId), disabled: isPending }
  return (
    <Column gap="md">
      <AccountSection
        {...section}
        label={t`Company`}
        items={companies}
        onAdd={() => onViewChange('company')}
        emptyLabel={t`No company linked yet.`}
      />
      <Separator />
      <AccountSection
        {...section}
        label={t`Contacts`}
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
  disabled: boolean
}

function AccountSection({ label, items, onAdd, onRemove, emptyLabel, disabled }: AccountSectionProps) {
  const { t } = useLingui()
  return (
    <Column gap="xs">
      <Row align="center" justify="between" style={styles.header}>
        <Text variant="label3" color="textTertiary">
          {label}
        </Text>
        <Button variant="ghost" size="xs" Icon={PlusIcon} disabled={disabled} onClick={onAdd}>
          {t`Add`}
        </Button>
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
