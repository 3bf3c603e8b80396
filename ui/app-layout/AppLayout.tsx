/*
 * Builds the frame of a window: a root as high as the window, a main column beside the sidebar,
 * and an inset that holds the page. The root does not scroll, so scrolling happens in the content,
 * either in the `ScrollArea` added here or in parts that the page supplies. Each box between them
 * may shrink to nothing, which keeps tall content from stretching the frame. The pieces are joined
 * only by nesting and by their styles; the sidebar's state lives in `SidebarProvider`.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { DialogHost } from '../dialog/DialogHost.tsx'
import { ScrollArea } from '../scroll-area/ScrollArea.tsx'
import { SidebarProvider, type SidebarProviderProps } from '../sidebar/SidebarProvider.tsx'
import { region } from './regions.ts'
import { colors, radii, shadows, sizes, spacing, windowWidths } from '../tokens.stylex'

type BoxProps = Styled<ComponentPropsWithRef<'div'>>

/** The root of a window's layout: a `Sidebar` and an `AppLayoutMain` beside it. */
export function AppLayout({
  defaultOpen,
  open,
  onOpenChange,
  collapsible,
  style,
  children,
  ...others
}: BoxProps & Omit<SidebarProviderProps, 'children'>) {
  // The four sidebar props go to the provider and everything else to the `div`. `DialogHost`
  // stands inside the root, around all of the children.
  return (
    <SidebarProvider {...{ defaultOpen, open, onOpenChange, collapsible }}>
      <div {...others} {...stylex.props(styles.root, style)}>
        <DialogHost>{children}</DialogHost>
      </div>
    </SidebarProvider>
  )
}

/**
 * `flexBasis: 0` with `minWidth: 0` gives it the width that the sidebar leaves, however wide its
 * own content is.
 */
export function AppLayoutMain({ style, ...others }: BoxProps) {
  return <div {...others} {...stylex.props(styles.main, style)} />
}

/** Holds one page. Its width, not the window's, decides how the page is laid out. */
export function AppLayoutInset({ style, ...others }: Styled<ComponentPropsWithRef<'main'>>) {
  // `region` makes it a stop for F6 and lets code give it the focus, without adding a stop for
  // Tab. It is spread first, so a caller's attributes win.
  return <main {...region} {...others} {...stylex.props(styles.inset, styles.region, style)} />
}

export type AppLayoutContentProps = BoxProps & {
  /** The page scrolls parts of its own, instead of all of it. */
  fill?: boolean
}

/** What a page shows under its header and toolbar. */
export function AppLayoutContent({ fill = false, style, ...others }: AppLayoutContentProps) {
  // One box is both the flexible area and the column, with no scroller around it. A child that
  // should scroll has to limit its own height.
  if (fill) return <div {...others} {...stylex.props(styles.content, styles.column, style)} />
  // Here the flexible area is the `ScrollArea`, and the column grows inside it. `style`, `ref` and
  // the other props go to that inner column, so a padding scrolls with the page.
  return (
    <ScrollArea fillViewport style={styles.content}>
      <div {...others} {...stylex.props(styles.column, styles.scrolled, style)} />
    </ScrollArea>
  )
}

export function AppLayoutFooter({ style, ...others }: Styled<ComponentPropsWithRef<'footer'>>) {
  return <footer {...others} {...stylex.props(styles.footer, style)} />
}

export function AppLayoutFooterLeading({ style, ...others }: BoxProps) {
  return <div {...others} {...stylex.props(styles.row, style)} />
}

/**
 * The automatic start margin takes up the free space, so this group stays at the end even without
 * a leading one.
 */
export function AppLayoutFooterTrailing({ style, ...others }: BoxProps) {
  return <div {...others} {...stylex.props(styles.row, styles.end, style)} />
}

/**
 * `inset` is the query container named `content`, so a page can react to its width. From 1024 it
 * gains a margin, border, radius and shadow; below that it touches the window's edge. Its focus
 * outline is drawn 2px inward because the root would clip one drawn outside. From 1024 the
 * footer's negative top margin cancels the bottom margin of an inset above it: `sm` minus `sm`
 * leaves no gap.
 */
const styles = stylex.create({
  root: {
    display: 'flex',
    alignItems: 'stretch',
    height: '100dvh',
    overflow: 'hidden',
    backgroundColor: colors.bgCanvas,
    color: colors.textPrimary,
  },
  main: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    minWidth: 0,
    minHeight: 0,
  },
  inset: {
    containerType: 'inline-size',
    containerName: 'content',
    isolation: 'isolate',
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    flexShrink: 1,
    minWidth: 0,
    minHeight: 0,
    overflow: 'hidden',
    backgroundColor: colors.bgBase,
    marginBlock: { default: 0, [windowWidths.from1024]: spacing.sm },
    marginInlineEnd: { default: 0, [windowWidths.from1024]: spacing.sm },
    borderWidth: { default: 0, [windowWidths.from1024]: 1 },
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: { default: 0, [windowWidths.from1024]: radii.xl },
    boxShadow: { default: 'none', [windowWidths.from1024]: shadows.shadowSm },
  },
  region: { outline: { default: 'none', ':focus-visible': `2px solid ${colors.focusRing}` }, outlineOffset: -2 },
  content: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minHeight: 0 },
  column: { display: 'flex', flexDirection: 'column' },
  scrolled: { flexGrow: 1 },
  footer: {
    display: 'flex',
    alignItems: 'center',
    flexShrink: 0,
    gap: spacing.lg,
    height: sizes.footerHeight,
    paddingInline: { default: spacing.lg, [windowWidths.from1024]: spacing.sm },
    marginTop: { default: 0, [windowWidths.from1024]: `calc(-1 * ${spacing.sm})` },
  },
  row: { display: 'flex', alignItems: 'center', gap: spacing.xs },
  end: { flexShrink: 0, marginInlineStart: 'auto' },
})
