/*
 * Lays out the sidebar in two forms that share their children: a `nav` beside the page in a wide
 * window, and a modal sheet in a narrow one. Both take their state from `useSidebar`, where `open`
 * belongs to the first and `openMobile` to the second. Header, content and footer are boxes
 * stacked in either form, with only the content scrolling. Both forms hand key presses to
 * `moveAmongEntries`.
 */
import { Activity, type ComponentPropsWithRef } from 'react'
import { Dialog } from '@base-ui/react/dialog'
import * as stylex from '@stylexjs/stylex'
import { DialogHost } from '../dialog/DialogHost.tsx'
import { fadeStyles } from '../popover/popupMenuStyles.ts'
import type { Styled } from '../scales.ts'
import { ScrollArea } from '../scroll-area/ScrollArea.tsx'
import { region } from '../app-layout/regions.ts'
import { colors, layers, motion, shadows, sizes, spacing } from '../tokens.stylex'
import { useWideWindow } from '../useMediaQuery.ts'
import { entriesMark, moveAmongEntries } from './moveAmongEntries.ts'
import { SidebarContext, useSidebar } from './sidebarContext.ts'
import { sidebarSizes } from './sidebar.stylex'

type NavProps = Styled<ComponentPropsWithRef<'nav'>>
type BoxProps = Styled<ComponentPropsWithRef<'div'>>

/** Stands beside the page; in a narrow window a sheet with the same content slides in over it. */
export function Sidebar({ style, children, ...others }: NavProps) {
  // `isIconRail` decides between the two closed looks: a narrow rail, or a negative margin as wide
  // as the sidebar that moves it out of view.
  const { open, collapsible, isIconRail } = useSidebar()
  const wide = useWideWindow()
  // The caller's props come after `onKeyDown`, so a handler passed in replaces the movement by
  // arrow keys. The inner box keeps the open width while the `nav` narrows, so entries are clipped
  // and don't wrap anew during the transition. Moved out of view, the `nav` is also made
  // invisible, or Tab would still reach its entries; `visibility` is among the transitions so that
  // it hides only after the slide.
  return (
    <>
      {/* Keeps what is folded and how far it is scrolled while the window is narrow. */}
      <Activity mode={wide ? 'visible' : 'hidden'}>
        {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- leads through what is in it */}
        <nav
          data-state={open ? 'open' : 'closed'}
          data-collapsible={collapsible}
          data-rail={isIconRail || undefined}
          {...region}
          onKeyDown={moveAmongEntries}
          {...others}
          {...stylex.props(
            styles.sidebar,
            !open && (isIconRail ? styles.rail : styles.offcanvas),
            !open && !isIconRail && styles.outOfReach,
            style,
          )}
        >
          <div {...stylex.props(styles.content)}>{children}</div>
        </nav>
      </Activity>
      {!wide && <SidebarSheet label={others['aria-label']}>{children}</SidebarSheet>}
    </>
  )
}

/**
 * Rendered only while the window is narrow. Its children are a second instance of those in the
 * `nav`, so what is folded or scrolled in one doesn't carry over to the other.
 */
function SidebarSheet({ label, children }: Pick<NavProps, 'children'> & { label?: string }) {
  const sidebar = useSidebar()
  // `keepMounted` leaves the content in place while the sheet is closed, so its groups keep their
  // state between openings. The name comes from the `aria-label` of the `nav`, and without one the
  // dialog has none.
  return (
    <Dialog.Root open={sidebar.openMobile} onOpenChange={sidebar.setOpenMobile}>
      <Dialog.Portal keepMounted>
        <Dialog.Backdrop {...stylex.props(styles.backdrop)} />
        <Dialog.Popup
          aria-label={label}
          onKeyDown={moveAmongEntries}
          {...stylex.props(fadeStyles.normal, styles.content, styles.sheet)}
        >
          {/* Entries are always whole here, also while the sidebar itself is closed to its icons. */}
          <SidebarContext value={{ ...sidebar, isIconRail: false }}>
            <DialogHost>{children}</DialogHost>
          </SidebarContext>
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  )
}

/**
 * Doesn't shrink, so it keeps its full height however long the list below it grows.
 */
export function SidebarHeader({ style, ...others }: BoxProps) {
  return <div {...others} {...stylex.props(styles.section, styles.header, style)} />
}

/**
 * The caller's `style` and attributes reach the inner box, not the scroll area around it.
 * `entriesMark` sits on that box too and comes from the same module as the key handler.
 */
export function SidebarContent({ style, ...others }: BoxProps) {
  return (
    <ScrollArea fadeY style={styles.scroller}>
      <div {...entriesMark} {...others} {...stylex.props(styles.section, styles.groups, style)} />
    </ScrollArea>
  )
}

/**
 * Keeps its own height like the header, so a footer that grows takes the space from the scrolling
 * content.
 */
export function SidebarFooter({ style, ...others }: BoxProps) {
  return <div {...others} {...stylex.props(styles.section, styles.footer, style)} />
}

/**
 * Base UI sets these attributes on the first frame of opening and during closing. The backdrop
 * fades and the sheet slides between this state and the default one.
 */
const moving = ':is([data-starting-style], [data-ending-style])'

/**
 * `scroller` starts from a basis of 0 and grows into what header and footer leave over, which
 * bounds its height and lets it scroll. `rail` and `offcanvas` override the width and the margin
 * of `sidebar`, so they have to come after it where they are applied.
 */
const styles = stylex.create({
  sidebar: {
    flexShrink: 0,
    height: '100%',
    width: sidebarSizes.openWidth,
    marginInlineStart: 0,
    overflow: 'hidden',
    outline: { default: 'none', ':focus-visible': `2px solid ${colors.focusRing}` },
    outlineOffset: -2,
    backgroundColor: colors.bgCanvas,
    transitionProperty: 'width, margin-inline-start, visibility',
    transitionDuration: { default: motion.durationNormal, '@media (prefers-reduced-motion: reduce)': '0s' },
    transitionTimingFunction: motion.easingStandard,
  },
  rail: { width: sidebarSizes.railWidth },
  offcanvas: { marginInlineStart: `calc(-1 * ${sidebarSizes.openWidth})` },
  outOfReach: { visibility: 'hidden' },
  content: { display: 'flex', flexDirection: 'column', width: sidebarSizes.openWidth, height: '100%' },
  backdrop: {
    position: 'fixed',
    inset: 0,
    zIndex: layers.zIndexBackdrop,
    backgroundColor: '#00000066',
    WebkitAppRegion: 'no-drag',
    opacity: { default: 1, [moving]: 0 },
    transitionProperty: 'opacity',
    transitionDuration: motion.durationNormal,
    transitionTimingFunction: motion.easingStandard,
  },
  sheet: {
    position: 'fixed',
    insetBlock: 0,
    insetInlineStart: 0,
    zIndex: layers.zIndexModal,
    // The window's own buttons may stand at its top, and it must not be dragged by what lies over its title bar.
    paddingTop: sizes.headerHeight,
    WebkitAppRegion: 'no-drag',
    outline: 'none',
    borderInlineEndWidth: 1,
    borderInlineEndStyle: 'solid',
    borderInlineEndColor: colors.border,
    backgroundColor: colors.bgCanvas,
    boxShadow: shadows.shadowXl,
    transform: { default: 'none', [moving]: 'translateX(-100%)' },
    transitionProperty: 'transform',
    transitionTimingFunction: motion.easingStandard,
  },
  section: { display: 'flex', flexDirection: 'column', flexShrink: 0, paddingInline: sidebarSizes.inset },
  header: { gap: spacing.xs, paddingBlock: spacing.sm },
  scroller: { flexGrow: 1, flexShrink: 1, flexBasis: 0, width: '100%' },
  groups: { gap: spacing.md, paddingBlock: spacing.xs },
  footer: { gap: spacing.px, paddingBlock: spacing.sm },
})
