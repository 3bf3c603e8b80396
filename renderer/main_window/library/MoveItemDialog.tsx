import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CheckIcon } from '@phosphor-icons/react/Check'
import * as stylex from '@stylexjs/stylex'
import type { Id, LibraryItem } from '~/api/index.ts'
import { CommandEmpty, CommandItem } from '~/ui/command/Command.tsx'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { errorMessage } from '../core/errors/errorMessage.ts'
import { RequestDialog, RequestForm } from '../core/page/RequestDialog.tsx'
import { useDialogRequest } from '../core/page/requestDialog.ts'
import { SearchCommand } from '../core/page/SearchCommand.tsx'
import { usePickerSearch } from '../core/page/useRemotePicker.ts'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { useMoveEntityMutation } from '../entities/entityMutations.ts'
import { useEntityMoveDestinations } from '../entities/entityQueries.ts'
import { EntityTitle } from '../entities/EntityTitle.tsx'

interface MoveItemProps {
  workspaceId: Id
  itemId: Id
  title: string
}

export interface MoveItemDialogProps extends MoveItemProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** Finds another place in the library for an item. */
export const MoveItemDialog = ({ open, onOpenChange, ...item }: MoveItemDialogProps) => (
  <RequestDialog open={open} onOpenChange={onOpenChange}>
    <MoveForm {...item} />
  </RequestDialog>
)

function MoveForm({ workspaceId, itemId, title }: MoveItemProps) {
  const { t } = useLingui()
  const [parent, setParent] = useState<LibraryItem>()
  const { mutateAsync } = useMoveEntityMutation()
  const request = useDialogRequest({
    send: () =>
      mutateAsync({
        path: { workspace_id: workspaceId, entity_id: itemId },
        body: { type: 'parent', parent_id: parent!.id },
      }),
    failureTitle: t`Couldn't move item`,
  })
  return (
    <RequestForm
      request={request}
      title={t`Move ${title}`}
      description={t`Moving can change who has access to this item and any nested items.`}
      submitLabel={t`Move here`}
      canSubmit={parent !== undefined}
    >
      <Destinations workspaceId={workspaceId} itemId={itemId} chosen={parent} onChoose={setParent} />
    </RequestForm>
  )
}

interface DestinationsProps extends Omit<MoveItemProps, 'title'> {
  chosen: LibraryItem | undefined
  onChoose: (item: LibraryItem) => void
}

function Destinations({ workspaceId, itemId, chosen, onChoose }: DestinationsProps) {
  const { t } = useLingui()
  const search = usePickerSearch()
  const { data: items = [], error, isPending } = useEntityMoveDestinations(workspaceId, itemId, search.query)
  return (
    <SearchCommand
      search={search}
      ids={items.map(({ id }) => id)}
      placeholder={t`Search docs and recordings`}
      fixedHeight
    >
      {error && <ErrorState title={t`Couldn't load results`} description={errorMessage(t, error)} />}
      {isPending && <LoadingState label={t`Searching`} />}
      {!error && !isPending && <CommandEmpty>{t`No results`}</CommandEmpty>}
      {items.map((item) => (
        <CommandItem key={item.id} value={item.id} onSelect={() => onChoose(item)}>
          <AccessoryGlyph accessory={item.accessory} variant={item.kind} />
          <EntityTitle entity={item} />
          {item.id === chosen?.id && <CheckIcon aria-label={t`Selected`} {...stylex.props(styles.check)} />}
        </CommandItem>
      ))}
    </SearchCommand>
  )
}

const styles = stylex.create({ check: { marginInlineStart: 'auto' } })
