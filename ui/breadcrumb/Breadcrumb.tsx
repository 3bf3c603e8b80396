/*
 * Builds a breadcrumb trail from parts that the caller nests: a nav, a list, items that hold a
 * link or the current page, and separators between them. The parts share no state, and no
 * separator is added by itself, so order and separators are up to the caller.
 */
import type { ComponentPropsWithRef } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import { DotsThreeIcon } from '@phosphor-icons/react/DotsThree'
import { msg } from '@lingui/core/macro'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { Text } from '../text/Text.tsx'
import { breadcrumbStyles as styles } from './look.ts'
import { useKitText } from '../useKitText.ts'

export function Breadcrumb({ style, ...others }: Styled<ComponentPropsWithRef<'nav'>>) {
  const text = useKitText()
  // The label stands before the spread, so an aria-label from the caller replaces it.
  return (
    <nav
      aria-label={text(msg`Breadcrumb`)}
      {...others}
      {...stylex.props(typographyStyles.body2, styles.trail, style)}
    />
  )
}

export function BreadcrumbList({ style, ...others }: Styled<ComponentPropsWithRef<'ol'>>) {
  return <ol {...others} {...stylex.props(styles.list, style)} />
}

export type BreadcrumbItemProps = Styled<ComponentPropsWithRef<'li'>> & {
  /** Gives way first when space runs out. */
  shrink?: boolean
}

export function BreadcrumbItem({ shrink, style, ...others }: BreadcrumbItemProps) {
  return <li {...others} {...stylex.props(styles.item, shrink && styles.shrinkingItem, style)} />
}

export type BreadcrumbLinkProps = Styled<useRender.ComponentProps<'a'>> & { variant?: 'plain' | 'pill' }

export function BreadcrumbLink({ variant = 'plain', render, style, ref, children, ...others }: BreadcrumbLinkProps) {
  const look = stylex.props(styles.crumb, styles.focusable, styles.link, variant === 'pill' && styles.pill, style)
  // Only a plain string is wrapped for truncation. Mixed children, such as an icon beside a text,
  // are passed on as they are and have to truncate by themselves.
  const content = typeof children === 'string' ? <Text truncate>{children}</Text> : children
  // With render the caller can put another element, such as a router's link, in place of the
  // anchor; it receives the merged props. The caller's come last, so a plain attribute of theirs
  // wins.
  return useRender({
    defaultTagName: 'a',
    render,
    ref,
    props: mergeProps<'a'>({ ...look, children: content }, others),
  })
}

/** The page that the trail leads to. */
export function BreadcrumbPage({ style, ...others }: Styled<ComponentPropsWithRef<'span'>>) {
  return <span aria-current="page" {...others} {...stylex.props(styles.crumb, styles.page, style)} />
}

export type BreadcrumbSeparatorProps = Styled<ComponentPropsWithRef<'li'>> & { Icon?: IconGlyph }

export function BreadcrumbSeparator({ Icon = CaretRightIcon, style, children, ...others }: BreadcrumbSeparatorProps) {
  // It has to be an li, as a list may not hold other elements directly, but the presentation role
  // keeps it from being counted as a crumb.
  return (
    <li role="presentation" aria-hidden {...others} {...stylex.props(styles.separator, style)}>
      {children ?? <Icon {...stylex.props(iconSizeStyles.md)} />}
    </li>
  )
}

/** Stands for the crumbs that are left out; rendered as a menu's trigger it shows them. */
export function BreadcrumbMore({ style, children, ...others }: Styled<ComponentPropsWithRef<'button'>>) {
  const text = useKitText()
  // The explicit type keeps it from submitting a form around it. The glyph is hidden from
  // assistive technology, so the label is what names the button.
  return (
    <button
      type="button"
      aria-label={text(msg`More`)}
      {...others}
      {...stylex.props(styles.focusable, styles.more, style)}
    >
      {children ?? <DotsThreeIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />}
    </button>
  )
}
