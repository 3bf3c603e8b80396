/*
 * Shows an entity's accessory as a plain glyph or, where `can_update` is set, as a picker whose
 * choice is sent to the service right away. No choice is held in state here: what is drawn comes
 * from the `entity` prop, so a new accessory appears once the caller passes it in.
 */
import { useLingui } from '@lingui/react/macro'
import type { Accessory, Entity } from '~/api/index.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { AccessoryGlyph, type AccessorySize, type AccessoryVariant } from './AccessoryGlyph.tsx'
import { AccessoryPicker } from './AccessoryPicker.tsx'
import { useUpdateEntityMutation } from './entityMutations.ts'

export interface EntityAccessoryPickerProps {
  entity: Pick<Entity, 'id' | 'workspace_id' | 'accessory'> & { capabilities: { can_update: boolean } }
  type: AccessoryVariant
  size?: AccessorySize
}

/** The icon of an entity, which those who may change the entity can change. */
export function EntityAccessoryPicker({ entity, type, size = 'xl' }: EntityAccessoryPickerProps) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync, isPending } = useUpdateEntityMutation()
  const { id, workspace_id, accessory } = entity
  if (!entity.capabilities.can_update) {
    return <AccessoryGlyph accessory={accessory} variant={type} size={size} fallback={null} />
  }
  // A null choice is sent as it is and takes the accessory away. The catch turns a refused update
  // into a toast instead of an unhandled rejection.
  const save = (chosen: Accessory | null) =>
    void mutateAsync({ path: { workspace_id, entity_id: id }, body: { accessory: chosen } }).catch((error: unknown) =>
      showFailure(t`Couldn't change icon`, error),
    )
  return <AccessoryPicker {...{ accessory, size }} variant={type} disabled={isPending} onAccessoryChange={save} />
}
