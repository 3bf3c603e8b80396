/*
 * Shows a grid of three large buttons for starting a recording, a task or a project. Each button
 * is passed as the trigger to the menu or dialog it opens, which owns the open state; the tile
 * holds none and only forwards the props it is given to a real button element.
 */
import type { ComponentPropsWithRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { CheckSquareIcon } from '@phosphor-icons/react/CheckSquare'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '~/ui/icon.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, motion, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { ACCESSORY_KIND_ICONS } from '../../entities/AccessoryGlyph.tsx'
import { CreateProjectDialog } from '../../projects/CreateProjectDialog.tsx'
import { NewRecordingMenu } from '../../recordings/NewRecordingMenu.tsx'
import { CreateTaskDialog } from '../../tasks/CreateTaskDialog.tsx'

export function HomeQuickActions() {
  const { t } = useLingui()
  return (
    <div {...stylex.props(styles.grid)}>
      <NewRecordingMenu
        trigger={<HomeQuickActionTile Icon={ACCESSORY_KIND_ICONS.recording} label={t`New recording`} hasMenu />}
      />
      <CreateTaskDialog trigger={<HomeQuickActionTile Icon={CheckSquareIcon} label={t`New task`} />} />
      <CreateProjectDialog
        trigger={<HomeQuickActionTile Icon={ACCESSORY_KIND_ICONS.project} label={t`New project`} />}
      />
    </div>
  )
}

/**
 * Leaves out what the tile sets for itself: its content comes from `Icon` and `label`, its look
 * from the styles here. All other button props, the ref included, are open to the owner of the
 * trigger.
 */
type HomeQuickActionTileProps = Omit<ComponentPropsWithRef<'button'>, 'children' | 'style' | 'className'> & {
  Icon: IconGlyph
  label: string
  /**
   * Only adds the caret; it does not make the tile open a menu.
   */
  hasMenu?: boolean
}

/** The trigger of what it opens. */
function HomeQuickActionTile({ Icon, label, hasMenu = false, ...trigger }: HomeQuickActionTileProps) {
  // The rest props must reach the button, since the handlers, ref and attributes of the menu or
  // dialog arrive through them. They come after `type`, so a given type wins, and before the
  // styles, so the tile's own class stays.
  return (
    <button type="button" {...trigger} {...stylex.props(styles.tile)}>
      <Icon aria-hidden {...stylex.props(iconSizeStyles.lg)} />
      <span {...stylex.props(styles.label)}>
        <Text variant="label2" color="textPrimary" truncate>
          {label}
        </Text>
        {hasMenu && <CaretDownIcon aria-hidden {...stylex.props(iconSizeStyles.sm)} />}
      </span>
    </button>
  )
}

/**
 * Tiles share a row while each can have 136px: three with two gaps of 8px need 424px, and in less
 * space they wrap. The `[data-popup-open]` colour depends on that attribute being on the button
 * itself, where it can only come through the forwarded props.
 */
const styles = stylex.create({
  grid: { display: 'grid', gridTemplateColumns: 'repeat(auto-fit, minmax(136px, 1fr))', gap: 8 },
  tile: {
    display: 'flex',
    flexDirection: 'column',
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    boxSizing: 'border-box',
    minWidth: 0,
    minHeight: 92,
    padding: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.xl,
    backgroundColor: {
      default: colors.bgElevated,
      ':hover': colors.bgHover,
      ':is([data-popup-open])': colors.bgActive,
    },
    color: colors.textSecondary,
    cursor: 'pointer',
    outline: 'none',
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
    transitionProperty: 'background-color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  label: { display: 'flex', alignItems: 'center', gap: spacing.xs, maxWidth: '100%' },
})
