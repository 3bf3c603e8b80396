/*
 * Offers a button, labelled with one kind of thing, that opens a popover to search for such things
 * and link one with the entity. The entity's present links are read so that the search can leave
 * them out, and a choice starts the linking and closes the popover.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { readPagedList } from '~/api/pagedList.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { LINK_ENTITY_LABELS, type LinkableEntityKind } from '../../../core/vocabulary/labels.ts'
import { ContextItemSearchList } from '../../../entities/ContextItemSearchList.tsx'
import { useEntityLinks } from '../../../entities/entityQueries.ts'
import { useEntityLinkActions } from '../../../entities/useEntityLinkActions.ts'

export interface EntityLinkPickerProps {
  workspaceId: Id
  entityId: Id
  kind: LinkableEntityKind
}

/** Finds something of one kind and links the entity with it. */
export function EntityLinkPicker({ workspaceId, entityId, kind }: EntityLinkPickerProps) {
  const { t } = useLingui()
  const [open, setOpen] = useState(false)
  const { link } = useEntityLinkActions(workspaceId, entityId)
  // Until the links have loaded the list is empty, and the search then leaves out just the entity
  // itself, which can't be linked with itself.
  const { items: links = [] } = readPagedList(useEntityLinks(workspaceId, entityId), (each) => each.linked_entity_id)
  const label = t(LINK_ENTITY_LABELS[kind])
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger
        render={
          <Button variant="ghost" size="sm" Icon={PlusIcon}>
            {label}
          </Button>
        }
      />
      <PopoverContent align="end" aria-label={label} style={styles.popup}>
        <ContextItemSearchList
          workspaceId={workspaceId}
          kinds={[kind]}
          fixedHeight
          excludedIds={[entityId, ...links.map((each) => each.linked_entity_id)]}
          onSelect={(item) => {
            // Nobody waits for the linking: the popover closes at once, whether or not the link is
            // stored later.
            void link(item)
            setOpen(false)
          }}
        />
      </PopoverContent>
    </Popover>
  )
}

const styles = stylex.create({ popup: { width: 400, maxWidth: 'var(--available-width)', padding: 0 } })
