/*
 * Lays out a row with a picture, a title, an optional second line and an optional icon at its end,
 * as a button or as the element the caller renders. The sidebar's context picks between two forms:
 * beside the page the text shows and names the control, while in the icon rail the text isn't
 * rendered and an `aria-label` has to name it. What else the caller passes is merged over the
 * component's own props, so handlers and attributes land on the same element.
 */
import type { ReactNode } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, type Styled } from '../scales.ts'
import { Skeleton } from '../skeleton/Skeleton.tsx'
import { Text } from '../text/Text.tsx'
import { UnseenText } from '../text/UnseenText.tsx'
import { colors, radii, spacing } from '../tokens.stylex'
import { sidebarLook } from './look.ts'
import { useSidebar } from './sidebarContext.ts'
import { sidebarSizes } from './sidebar.stylex'

/**
 * The native `title` is replaced by a required text that is rendered as content, so it never
 * becomes a browser tooltip. `children` is left out because the component fills its element
 * itself.
 */
export type SidebarHeaderButtonProps = Omit<Styled<useRender.ComponentProps<'button'>>, 'title' | 'children'> & {
  leading: ReactNode
  title: string
  description?: ReactNode
  /**
   * Wins over `description`: while it is true the placeholder shows, even if a description is
   * there.
   */
  descriptionLoading?: boolean
  TrailingIcon?: IconGlyph
}

/** Names whom or what the sidebar belongs to, and opens its menu. In the rail only its picture is left. */
export function SidebarHeaderButton({
  leading,
  title,
  description,
  descriptionLoading = false,
  TrailingIcon,
  'aria-label': label,
  render,
  style,
  ref,
  ...others
}: SidebarHeaderButtonProps) {
  const { isIconRail } = useSidebar()
  // The label goes in as text beside the title, because an `aria-label` would replace the title in
  // the accessible name. With the label "Switch workspace" and the title "Acme", the name holds
  // both.
  const content = (
    <>
      {/* Who speaks to the client names what shows. */}
      {label && <UnseenText>{label}</UnseenText>}
      <span {...stylex.props(styles.texts)}>
        <Text variant="label2" color="textPrimary" truncate>
          {title}
        </Text>
        {descriptionLoading ? (
          <Skeleton render={<span />} style={styles.loading} />
        ) : (
          description && (
            <Text variant="body3" color="textTertiary" truncate>
              {description}
            </Text>
          )
        )}
      </span>
      {TrailingIcon && <TrailingIcon aria-hidden {...stylex.props(iconSizeStyles.sm, styles.trailing)} />}
    </>
  )
  // `type` is only set on the default tag, since `render` may bring a link, where it would mean
  // something else. In the rail the title stands in for a missing label.
  return useRender({
    defaultTagName: 'button',
    render,
    ref,
    props: mergeProps<'button'>(
      {
        ...(!render && { type: 'button' }),
        ...(isIconRail && { 'aria-label': label ?? title }),
        ...stylex.props(sidebarLook.focusable, styles.button, isIconRail && styles.rail, style),
        children: (
          <>
            {/* The title says whose picture it is. */}
            <span aria-hidden {...stylex.props(styles.leading)}>
              {leading}
            </span>
            {!isIconRail && content}
          </>
        ),
      },
      others,
    ),
  })
}

/**
 * Keeps the hover background while the menu is open, also once the pointer has left the button.
 */
const popupOpen = ':is([data-popup-open])'

/**
 * Hover colour and pointer cursor depend on the tag: rendered as anything but a `button`, the row
 * looks inert. `minWidth: 0` lets a long title shrink and be cut off instead of pushing the
 * trailing icon out.
 */
const styles = stylex.create({
  button: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.md,
    width: '100%',
    minWidth: 0,
    minHeight: sidebarSizes.rowHeight,
    paddingBlock: spacing.xs,
    paddingInline: spacing.sm,
    borderRadius: radii.md,
    backgroundColor: {
      default: 'transparent',
      ':is(button)': { default: 'transparent', [popupOpen]: colors.bgHover, ':hover': colors.bgHover },
    },
    textAlign: 'start',
    textDecorationLine: 'none',
    userSelect: 'none',
    cursor: { default: 'default', ':is(button)': 'pointer' },
  },
  rail: { justifyContent: 'center', width: sidebarSizes.rowHeight, height: sidebarSizes.rowHeight, padding: 0 },
  leading: { display: 'flex', flexShrink: 0 },
  texts: { display: 'flex', flexDirection: 'column', flexGrow: 1, minWidth: 0 },
  loading: { width: 56, height: '0.85lh', backgroundColor: colors.bgActive },
  trailing: { color: colors.textTertiary },
})
