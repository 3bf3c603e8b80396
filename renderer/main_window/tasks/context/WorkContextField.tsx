/*
 * Stacks two sections for a task or project: its files, and the items related to it, grouped by
 * kind. Props are split between them, with `workspaceId` and `canUpdate` going to both. Nothing is
 * stored here; changes leave through the callbacks. Each section hides itself when it is empty and
 * the member can't update, so the whole field can come out blank.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import type { ContextItem, Id } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { ENTITY_KIND_LABELS, type WorkItemKind } from '../../core/vocabulary/labels.ts'
import { ContextItemList } from '../../entities/ContextItemList.tsx'
import { groupContextItems } from '../../entities/contextItemGroups.ts'
import { contextItemKind } from '../../entities/contextItems.ts'
import { LinkItemPicker, type LinkItemPickerProps } from './LinkItemPicker.tsx'
import { WorkContextHeader } from './WorkContextHeader.tsx'
import { WorkResources, type WorkResourcesProps } from './WorkResources.tsx'

interface RelatedItemsProps {
  workspaceId: Id
  parentType: WorkItemKind
  items: readonly ContextItem[]
  canUpdate: boolean
  onAdd: LinkItemPickerProps['onAdd']
  onRemove: (item: ContextItem) => void
}

export type WorkContextFieldProps = RelatedItemsProps & WorkResourcesProps

/** The files of a task or project and what it is related to. Its owner sends the changes. */
export function WorkContextField(props: WorkContextFieldProps) {
  // What isn't named here stays in `related`, which must match `RelatedItemsProps`; a new prop for
  // the files has to be taken out by name.
  const { parentId, attachments, readAttachments, onAttach, onDetach, ...related } = props
  const { workspaceId, canUpdate } = related
  return (
    <Column gap="xl">
      <WorkResources {...{ workspaceId, parentId, attachments, readAttachments, onAttach, onDetach, canUpdate }} />
      <RelatedItems {...related} />
    </Column>
  )
}

function RelatedItems(props: RelatedItemsProps) {
  const { workspaceId, parentType, items, canUpdate, onAdd, onRemove } = props
  const { t, i18n } = useLingui()
  // A project shows its recordings among its activities.
  const ofProject = parentType === 'project'
  // Only the display leaves recordings out. The picker below still gets all `items`, so a project
  // with 38 contacts and 2 recordings is at the limit of 40 although 38 show.
  const visible = ofProject ? items.filter((item) => contextItemKind(item) !== 'recording') : items
  // Someone who can update still gets the heading and the picker when there is nothing to list.
  if (!canUpdate && visible.length === 0) return null

  // For a project the picker offers contacts and companies only; for a task `kinds` stays
  // undefined. Inaccessible items form a group without a caption.
  return (
    <Column gap="sm">
      <WorkContextHeader title={t`Related`}>
        {canUpdate && (
          <LinkItemPicker
            {...{ workspaceId, parentType, items, onAdd }}
            label={t`Link item`}
            kinds={ofProject ? ['contact', 'company'] : undefined}
          />
        )}
      </WorkContextHeader>
      {visible.length === 0 && (
        <Text color="textTertiary">
          <Trans>No related items</Trans>
        </Text>
      )}
      {groupContextItems(visible).map((group) => (
        <Column key={group.kind} gap="xs">
          {group.kind !== 'inaccessible' && (
            <Text variant="caption" color="textTertiary">
              {i18n._(ENTITY_KIND_LABELS[group.kind])}
            </Text>
          )}
          <ContextItemList items={group.items} linked onRemove={canUpdate ? onRemove : undefined} />
        </Column>
      ))}
    </Column>
  )
}
