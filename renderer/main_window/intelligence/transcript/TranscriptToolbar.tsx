/*
 * Draws the heading, the copy button and, for those who may edit, the toggle of the edit mode. It
 * keeps no state: the toggle shows `isEditing` and asks for a change through `onEditingChange`, so
 * the parent decides whether a press has any effect.
 */
import { memo } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { Toggle } from '~/ui/toggle/Toggle.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'

export interface TranscriptToolbarProps {
  onCopy: () => void
  /**
   * Takes the toggle away altogether, while `isSaving` only disables it, so that the mode isn't
   * switched from here in the middle of a save.
   */
  canEdit: boolean
  isEditing: boolean
  isSaving: boolean
  onEditingChange: (isEditing: boolean) => void
}

export const TranscriptToolbar = memo(function TranscriptToolbar({
  onCopy,
  canEdit,
  isEditing,
  isSaving,
  onEditingChange,
}: TranscriptToolbarProps) {
  const { t } = useLingui()
  const title = t`Transcript`
  // Names the toggle, which has only an icon, and fills its tooltip. It stays the same in both
  // modes, because `pressed` already tells them apart.
  const editLabel = t`Edit transcript`
  return (
    <div role="toolbar" aria-label={title} {...stylex.props(styles.toolbar)}>
      <Text as="h2" variant="label1" color="textPrimary" style={styles.title}>
        {title}
      </Text>
      <IconButton Icon={CopyIcon} label={t`Copy transcript`} onClick={onCopy} />
      {canEdit && (
        <TooltipRoot>
          <TooltipTrigger
            render={
              <Toggle
                size="sm"
                Icon={PencilSimpleIcon}
                aria-label={editLabel}
                pressed={isEditing}
                disabled={isSaving}
                onPressedChange={onEditingChange}
              />
            }
          />
          <TooltipPopup>{editLabel}</TooltipPopup>
        </TooltipRoot>
      )}
    </div>
  )
})

const styles = stylex.create({
  toolbar: { display: 'flex', alignItems: 'center', gap: spacing.xs },
  title: { flexGrow: 1, margin: 0 },
})
