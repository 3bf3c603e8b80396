/*
 * Shows an item's icon as a button that opens an emoji popover, and turns the choice made there
 * into an `Accessory` for the caller. It keeps no copy of the accessory, so the icon changes only
 * when the caller passes a new one.
 */
import { useLingui } from '@lingui/react/macro'
import type { Accessory } from '~/api/index.ts'
import { Button, type ButtonVariant } from '~/ui/button/Button.tsx'
import type { Style } from '~/ui/scales.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useLanguage } from '../core/locale/locale.ts'
import { AccessoryGlyph, type AccessorySize, type AccessoryVariant } from './AccessoryGlyph.tsx'
import { EMOJI_SHORTCODES } from './accessoryEmoji.ts'
import { EmojiPopover } from './EmojiPopover.tsx'

export interface AccessoryPickerProps {
  accessory: Accessory | null
  onAccessoryChange: (accessory: Accessory | null) => void
  variant: AccessoryVariant
  size?: AccessorySize
  appearance?: ButtonVariant
  disabled?: boolean
  style?: Style
}

/** Shows an item's icon and lets the user choose another. */
export function AccessoryPicker({
  accessory,
  onAccessoryChange,
  variant,
  size = 'md',
  appearance = 'ghost',
  disabled = false,
  style,
}: AccessoryPickerProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const select = (glyph: string) => {
    // The popover hands over the emoji character, but an accessory stores a shortcode: 🌱 becomes
    // `{ type: 'emoji', emoji: 'seedling' }`. A character without a shortcode changes nothing and
    // brings up a toast.
    const emoji = EMOJI_SHORTCODES.get(glyph)
    if (emoji) onAccessoryChange({ type: 'emoji', emoji })
    else toasts.add({ title: t`That emoji isn't available`, type: 'danger' })
  }
  // `useLanguage` is a hook called inside this JSX, so no early return may be put above it.
  // Removal is offered only while there is an accessory, and reports null.
  return (
    <EmojiPopover
      align="start"
      locale={useLanguage()}
      searchPlaceholder={t`Search emoji`}
      emptyLabel={t`No emoji found`}
      removeLabel={t`Remove`}
      onEmojiSelect={select}
      onRemove={accessory ? () => onAccessoryChange(null) : undefined}
      trigger={
        // It stays focused while a choice is saved.
        <Button
          variant={appearance}
          iconOnly
          focusableWhenDisabled
          disabled={disabled}
          aria-label={t`Change icon`}
          style={style}
        >
          <AccessoryGlyph {...{ accessory, variant, size }} />
        </Button>
      }
    />
  )
}
