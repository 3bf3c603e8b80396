/*
 * Shows a dialog for reading and changing the access to an item and for copying its links. The
 * content loads the permissions and picks a body: the form once they are there and the user may
 * manage access, otherwise the footer with links, below a loading or error state for managers. The
 * form gets a callback that sets a flag in the outer component, and as long as that flag is set
 * the dialog ignores requests to close.
 */
import { useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Entity, Id } from '~/api/index.ts'
import { DialogBody, DialogDescription, DialogHeader, DialogTitle } from '~/ui/dialog/Dialog.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { useEntityPermissions } from '../entityQueries.ts'
import { ShareAccessForm } from './ShareAccessForm.tsx'
import { ShareDialogFooter, type ItemLinks } from './ShareDialogFooter.tsx'

interface ShareContentProps extends ItemLinks {
  /** The record itself: a contact, a company, a recording or a file. */
  entity: { id: Id; workspace: { id: Id }; capabilities: Pick<Entity['capabilities'], 'can_manage_access'> }
  /** Its title. */
  name: string
}

export interface ShareEntityDialogProps extends ShareContentProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** Shows and changes who has access to an item, and copies links to it. */
export function ShareEntityDialog({ open, onOpenChange, ...content }: ShareEntityDialogProps) {
  // A ref is enough because the flag is read only at the moment a close is requested, and nothing
  // on screen depends on it. A close refused meanwhile is dropped, not made up for later.
  const isSaving = useRef(false)
  return (
    <RequestDialog open={open} onOpenChange={(next) => !isSaving.current && onOpenChange(next)}>
      <ShareEntityContent {...content} onSavingChange={(saving) => void (isSaving.current = saving)} />
    </RequestDialog>
  )
}

interface ShareEntityContentProps extends ShareContentProps {
  onSavingChange: (isSaving: boolean) => void
}

function ShareEntityContent({ entity, name, onSavingChange, ...links }: ShareEntityContentProps) {
  const { t } = useLingui()
  const canManage = entity.capabilities.can_manage_access
  // Called for those who may not manage access as well, since a hook can't stand behind a
  // condition. The entity goes in whole, with its capability.
  const { data: access, error, refetch } = useEntityPermissions(entity)
  const describe = useShareDescription()

  // Gives the form the permissions as the service has them now. With throwOnError a failed read
  // rejects instead of resolving with an error beside older data.
  const readAgain = async () => {
    const { data } = await refetch({ throwOnError: true })
    return data!
  }
  return (
    <>
      <DialogHeader>
        <DialogTitle>{t`Share "${name}"`}</DialogTitle>
        <DialogDescription>{canManage ? describe(access?.entity) : t`Copy a link to share.`}</DialogDescription>
      </DialogHeader>
      {canManage && access ? (
        <ShareAccessForm {...{ access, readAgain, onSavingChange }} {...links} />
      ) : (
        <>
          {canManage && (
            <DialogBody>
              {error ? (
                <LoadErrorState title={t`Couldn't load access`} error={error} />
              ) : (
                <LoadingState label={t`Loading access`} />
              )}
            </DialogBody>
          )}
          <ShareDialogFooter {...links} />
        </>
      )}
    </>
  )
}

/**
 * Returns a function that words the description by where the item is located. Until the
 * permissions are loaded the entity is undefined, which falls to the default: the sentence that
 * mentions no other source of access.
 */
function useShareDescription() {
  const { t } = useLingui()
  return (entity: Entity | undefined): string => {
    switch (entity?.location.type) {
      case 'parent':
        return t`Choose who has direct access. Parent items can also grant access.`
      case 'workspace':
        return t`Choose who has direct access. Default sharing settings can also grant access.`
      default:
        return t`Choose who has access.`
    }
  }
}
