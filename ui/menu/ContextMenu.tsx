import type { ReactElement } from 'react'
import { ContextMenu as BaseContextMenu } from '@base-ui/react/context-menu'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import { popupMenuStyles } from '../popover/popupMenuStyles.ts'
import type { Styled } from '../scales.ts'
import { sizes } from '../tokens.stylex'
import { MenuItem, type MenuItemProps } from './MenuItems.tsx'

export {
  DropdownMenuSub as ContextMenuSub,
  DropdownMenuSubContent as ContextMenuSubContent,
  DropdownMenuSubTrigger as ContextMenuSubTrigger,
  DropdownMenuSeparator as ContextMenuSeparator,
} from './DropdownMenu.tsx'

export const ContextMenu = BaseContextMenu.Root

export type ContextMenuTriggerProps = Omit<BaseContextMenu.Trigger.Props, 'style' | 'className' | 'render'> & {
  render?: ReactElement
}

/** The area, usually a list row or a card, whose secondary click opens the menu at the pointer. */
export function ContextMenuTrigger({ render, ...others }: ContextMenuTriggerProps) {
  return (
    <BaseContextMenu.Trigger
      {...others}
      // Its own inline style would be mixed into the style definitions of a component of the kit.
      render={({ style: _style, ...props }) => <Area {...props} render={render} />}
    />
  )
}

function Area({ render, ref, ...props }: useRender.ComponentProps<'div'>) {
  return useRender({ defaultTagName: 'div', render, ref, props })
}

export type ContextMenuContentProps = Styled<BaseContextMenu.Popup.Props> & {
  /** Lets a menu that may be higher than the window scroll. */
  scrollable?: boolean
}

export function ContextMenuContent({ scrollable = false, style, ...others }: ContextMenuContentProps) {
  return (
    <BaseContextMenu.Portal>
      <BaseContextMenu.Positioner {...stylex.props(popupMenuStyles.positioner)}>
        <BaseContextMenu.Popup
          {...others}
          {...stylex.props(popupMenuStyles.popup, styles.popup, scrollable && styles.scrolling, style)}
        />
      </BaseContextMenu.Positioner>
    </BaseContextMenu.Portal>
  )
}

export type ContextMenuItemProps = Omit<MenuItemProps, 'leading' | 'trailing'>

export function ContextMenuItem(props: ContextMenuItemProps) {
  return <MenuItem {...props} />
}

const styles = stylex.create({
  popup: { maxWidth: `min(var(--available-width), ${sizes.popoverMaxWidth})` },
  scrolling: { maxHeight: 'var(--available-height)', overflowY: 'auto' },
})
