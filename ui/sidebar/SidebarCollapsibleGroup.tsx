/*
 * Renders a group of the sidebar whose label folds and unfolds its entries. Whether it is open
 * comes from three sources in order: the icon rail forces it open, then the caller's `open`
 * counts, then the group's own state. The action stands beside the trigger and not inside it, so
 * pressing it doesn't fold the group.
 */
import { useState, type ReactElement, type ReactNode } from 'react'
import { useRender } from '@base-ui/react/use-render'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import * as stylex from '@stylexjs/stylex'
import { Collapsible, CollapsiblePanel, CollapsibleTrigger } from '../collapsible/Collapsible.tsx'
import { iconSizeStyles, typographyStyles } from '../scales.ts'
import { truncateStyles } from '../text/truncate.ts'
import { colors, motion, spacing } from '../tokens.stylex'
import { groupLook, sidebarLook } from './look.ts'
import { useSidebar } from './sidebarContext.ts'
import type { SidebarGroupProps } from './SidebarGroup.tsx'

export type SidebarCollapsibleGroupProps = Omit<SidebarGroupProps, 'label'> & {
  label: ReactNode
  defaultOpen?: boolean
  /** Makes `open` the caller's. */
  open?: boolean
  /**
   * Called on each change the control asks for, also when `open` isn't given.
   */
  onOpenChange?: (open: boolean) => void
  /** The element that holds the trigger and the action. */
  headerRender?: ReactElement
}

export function SidebarCollapsibleGroup({
  label,
  action,
  defaultOpen = true,
  open: givenOpen,
  onOpenChange,
  headerRender,
  style,
  children,
  ...others
}: SidebarCollapsibleGroupProps) {
  const { isIconRail } = useSidebar()
  const [ownOpen, setOwnOpen] = useState(defaultOpen)
  // The own state follows even while the caller holds `open`; it has no effect until `open`
  // becomes undefined.
  const change = (open: boolean) => {
    setOwnOpen(open)
    onOpenChange?.(open)
  }
  // Built on every render, even in the rail where it isn't shown, because `useRender` is a hook
  // and must not be called conditionally.
  const header = useRender({
    defaultTagName: 'div',
    render: headerRender,
    props: {
      ...stylex.props(groupLook.header),
      children: (
        <>
          <CollapsibleTrigger
            hideChevron
            style={[typographyStyles.overline, groupLook.label, sidebarLook.focusable, styles.trigger]}
          >
            <span {...stylex.props(styles.content, Boolean(action) && groupLook.besideAction)}>
              <span {...stylex.props(truncateStyles.line)}>{label}</span>
              <CaretRightIcon aria-hidden {...stylex.props(iconSizeStyles.xs, styles.chevron)} />
            </span>
          </CollapsibleTrigger>
          {action && <span {...stylex.props(groupLook.action)}>{action}</span>}
        </>
      ),
    },
  })
  // The rail has no label to press, so a folded group would be out of reach there. `ownOpen` stays
  // as it was: a group folded to false shows its entries in the rail and is folded again once the
  // sidebar opens.
  return (
    <Collapsible
      {...others}
      open={isIconRail || (givenOpen ?? ownOpen)}
      onOpenChange={change}
      style={[groupLook.group, style]}
    >
      {!isIconRail && header}
      <CollapsiblePanel flush>{children}</CollapsiblePanel>
    </Collapsible>
  )
}

/**
 * The chevron turns by a quarter when an element around it carries `data-panel-open`.
 */
const styles = stylex.create({
  trigger: {
    minHeight: spacing.xl3,
    paddingBlock: 0,
    color: { default: colors.textTertiary, ':hover': colors.textPrimary },
    backgroundColor: 'transparent',
  },
  content: { display: 'flex', alignItems: 'center', gap: spacing.xs },
  chevron: {
    opacity: 0.7,
    transform: { default: 'none', ':is([data-panel-open] *)': 'rotate(90deg)' },
    transitionProperty: 'transform',
    transitionDuration: motion.durationNormal,
    transitionTimingFunction: motion.easingOut,
  },
})
