/*
 * Renders a plain group of sidebar entries with an optional label and an action button beside it.
 * The group takes the action as a ready element and only places it, while `SidebarGroupAction`
 * supplies the matching button.
 */
import type { ComponentPropsWithRef, ReactNode } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { truncateStyles } from '../text/truncate.ts'
import { groupLook, sidebarLook } from './look.ts'
import { useSidebar } from './sidebarContext.ts'

export type SidebarGroupProps = Styled<ComponentPropsWithRef<'div'>> & {
  label?: ReactNode
  /** A `SidebarGroupAction`. */
  action?: ReactNode
}

export function SidebarGroup({ label, action, style, children, ...others }: SidebarGroupProps) {
  const { isIconRail } = useSidebar()
  // In the icon rail the header is dropped, action included, and only the entries remain. With an
  // action but no label the header still shows, with an empty span before the action.
  return (
    <div {...others} {...stylex.props(groupLook.group, style)}>
      {!isIconRail && (label || action) && (
        <div {...stylex.props(groupLook.header)}>
          <span {...stylex.props(typographyStyles.overline, truncateStyles.line, groupLook.label)}>{label}</span>
          {action && <span {...stylex.props(groupLook.action)}>{action}</span>}
        </div>
      )}
      {children}
    </div>
  )
}

export type SidebarGroupActionProps = Styled<useRender.ComponentProps<'button'>> & { Icon: IconGlyph }

const AT_THE_END = { 'data-side': 'end' } as const

export function SidebarGroupAction({ Icon, render, style, ref, ...others }: SidebarGroupActionProps) {
  // `type` is set only for the default button, as an element given through `render` may be
  // something else. `mergeProps` lets the caller's props win over these, while event handlers are
  // chained and class names joined.
  return useRender({
    defaultTagName: 'button',
    render,
    ref,
    props: mergeProps<'button'>(
      {
        ...(!render && { type: 'button' }),
        ...AT_THE_END,
        children: <Icon aria-hidden {...stylex.props(iconSizeStyles.sm)} />,
        ...stylex.props(sidebarLook.action, sidebarLook.focusable, style),
      },
      others,
    ),
  })
}
