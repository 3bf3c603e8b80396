/*
 * Builds the chat's drawers from Base UI's dialog: a panel that slides in from one of four sides
 * over a backdrop. The root holds the open state, and the popup draws backdrop, panel and close
 * button in a portal. By default it is fixed to the window; a contained one is placed absolutely
 * within its container and has a lighter backdrop. Header, title and body are laid out as a column
 * in the panel. The styles are merged in order, so the later ones refine the earlier.
 */
import { createContext, useRef, type ComponentPropsWithRef } from 'react'
import { Dialog } from '@base-ui/react/dialog'
import { useLingui } from '@lingui/react/macro'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { DialogHost } from '~/ui/dialog/DialogHost.tsx'
import { fadeStyles } from '~/ui/popover/popupMenuStyles.ts'
import { typographyStyles, type Styled } from '~/ui/scales.ts'
import { ScrollArea, type ScrollAreaProps } from '~/ui/scroll-area/ScrollArea.tsx'
import { colors, layers, motion, radii, shadows, spacing } from '~/ui/tokens.stylex'

/** The element inside which the drawers of a chat stay; without one they lie over the window. */
export const ChatDrawerContainerContext = createContext<HTMLElement | null>(null)

export const ChatDrawer = Dialog.Root
export const ChatDrawerTrigger = Dialog.Trigger

/**
 * Where a contained drawer puts the focus first: the first button inside a list item.
 */
const FIRST_CHOICE = '[role=listitem] button'

/**
 * `ref` is left out because the popup keeps its own, to find the first focus.
 */
export interface ChatDrawerPopupProps extends Styled<Omit<Dialog.Popup.Props, 'ref'>> {
  side?: 'left' | 'right' | 'top' | 'bottom'
  /** Keeps a distance from the edges. */
  floating?: boolean
  /** Covers `container` only, and leaves the rest of the window in use. */
  contained?: boolean
  /**
   * Null counts as not given, so the portal goes to its default place. For a contained drawer this
   * should be a positioned element, as absolute offsets are measured from the nearest one.
   */
  container?: HTMLElement | null
  showCloseButton?: boolean
}

/**
 * The order in stylex.props matters: `contained` comes after the layer, backdrop and popup styles,
 * so its absolute position and low z-index replace theirs, and the caller's style comes last and
 * wins. The first focus is the caller's choice if given; else a contained drawer takes its first
 * list button, or the panel itself when there is none, and other drawers leave it to the dialog.
 */
export function ChatDrawerPopup({
  side = 'right',
  floating = false,
  contained = false,
  container,
  showCloseButton = true,
  initialFocus,
  style,
  children,
  ...others
}: ChatDrawerPopupProps) {
  const { t } = useLingui()
  // Read only when the dialog asks where to put the focus, by which time the panel's content can
  // be searched.
  const popup = useRef<HTMLDivElement>(null)
  return (
    <Dialog.Portal container={container ?? undefined}>
      <Dialog.Backdrop
        forceRender
        {...stylex.props(
          fadeStyles.slow,
          styles.layer,
          styles.backdrop,
          contained && styles.contained,
          contained && styles.lightBackdrop,
        )}
      />
      <Dialog.Popup
        {...others}
        ref={popup}
        initialFocus={
          initialFocus ??
          (contained ? () => popup.current?.querySelector<HTMLElement>(FIRST_CHOICE) ?? popup.current : undefined)
        }
        onKeyDown={(event) => {
          // It closes the drawer, and not the panel around it, which looks for this.
          if (event.key === 'Escape') event.preventDefault()
        }}
        {...stylex.props(
          typographyStyles.body2,
          fadeStyles.slow,
          styles.layer,
          styles.popup,
          contained && styles.contained,
          sideStyles[side],
          floating && styles.floating,
          floating && floatingSides[side],
          style,
        )}
      >
        <DialogHost>{children}</DialogHost>
        {showCloseButton && (
          <Dialog.Close
            render={<Button variant="ghost" size="sm" Icon={XIcon} aria-label={t`Close`} style={styles.close} />}
          />
        )}
      </Dialog.Popup>
    </Dialog.Portal>
  )
}

export function ChatDrawerHeader({ style, ...others }: Styled<ComponentPropsWithRef<'div'>>) {
  return <div {...others} {...stylex.props(styles.header, style)} />
}

/**
 * As the dialog's title it also names the drawer for screen readers, so a drawer without it needs
 * an aria-label.
 */
export function ChatDrawerTitle({ style, ...others }: Styled<Dialog.Title.Props>) {
  return <Dialog.Title {...others} {...stylex.props(typographyStyles.heading3, styles.title, style)} />
}

/**
 * Takes the height the header leaves and may shrink, so long content scrolls here while the header
 * stays in view. `style` goes to the scroll area, not to the padded column inside it.
 */
export function ChatDrawerBody({ style, children, ...others }: ScrollAreaProps) {
  return (
    <ScrollArea {...others} fillViewport style={[styles.body, style]}>
      <div {...stylex.props(typographyStyles.body2, styles.content)}>{children}</div>
    </ScrollArea>
  )
}

/**
 * Base UI sets these attributes as the dialog begins to open and while it closes. The values given
 * under this selector are therefore the hidden state, and the transition runs between them and the
 * default.
 */
const moving = ':is([data-starting-style], [data-ending-style])'

const styles = stylex.create({
  layer: {
    position: 'fixed',
    WebkitAppRegion: 'no-drag',
    transitionTimingFunction: motion.easingOut,
  },
  contained: { position: 'absolute', zIndex: 1 },
  // The rest of the window stays as bright as it is, and so the page below doesn't turn black.
  lightBackdrop: { backgroundColor: `color-mix(in srgb, ${colors.bgOverlay} 35%, transparent)` },
  backdrop: {
    inset: 0,
    zIndex: layers.zIndexBackdrop,
    backgroundColor: colors.bgOverlay,
    opacity: { default: 1, [moving]: 0 },
    transitionProperty: 'opacity',
  },
  popup: {
    zIndex: layers.zIndexModal,
    display: 'flex',
    flexDirection: 'column',
    boxSizing: 'border-box',
    overflow: 'hidden',
    outline: 'none',
    borderWidth: 0,
    borderStyle: 'solid',
    borderColor: colors.border,
    backgroundColor: colors.bgElevated,
    color: colors.textPrimary,
    boxShadow: shadows.shadowLg,
    transitionProperty: 'transform',
  },
  floating: { borderWidth: 1, borderRadius: radii.xl2 },
  header: {
    flexShrink: 0,
    paddingBlock: spacing.xl,
    paddingInlineStart: spacing.xl,
    // A long title ends before the close button.
    paddingInlineEnd: spacing.xl6,
  },
  title: { color: colors.textPrimary },
  body: { flexGrow: 1, flexShrink: 1 },
  content: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    paddingInline: spacing.md,
    paddingBlockEnd: spacing.xl,
  },
  close: { position: 'absolute', top: spacing.lg, insetInlineEnd: spacing.lg },
})

/**
 * Each side pins the panel to its edge, draws a border only on the inner one, and hides it by
 * moving it its own size outwards. Left and right are 440px wide at most: a 1000px container gives
 * 440px, a 300px one 300px. Top and bottom set no height, so their content decides it.
 */
const sideStyles = stylex.create({
  left: {
    insetBlock: 0,
    left: 0,
    width: 'min(100%, 440px)',
    borderRightWidth: 1,
    transform: { default: 'none', [moving]: 'translateX(-100%)' },
  },
  right: {
    insetBlock: 0,
    right: 0,
    width: 'min(100%, 440px)',
    borderLeftWidth: 1,
    transform: { default: 'none', [moving]: 'translateX(100%)' },
  },
  top: { insetInline: 0, top: 0, borderBottomWidth: 1, transform: { default: 'none', [moving]: 'translateY(-100%)' } },
  bottom: {
    insetInline: 0,
    bottom: 0,
    borderTopWidth: 1,
    transform: { default: 'none', [moving]: 'translateY(100%)' },
  },
})

/**
 * The width left between the two gaps. With 100% instead, a floating drawer in a narrow container
 * would reach past the far edge.
 */
const FREE = `calc(100% - 2 * ${spacing.lg})`

/**
 * Applied after sideStyles, whose insets and widths these replace while the sliding transform
 * stays. Top and bottom need no width, being held at both ends.
 */
const floatingSides = stylex.create({
  left: { insetBlock: spacing.lg, left: spacing.lg, width: `min(${FREE}, 440px)` },
  right: { insetBlock: spacing.lg, right: spacing.lg, width: `min(${FREE}, 440px)` },
  top: { insetInline: spacing.lg, top: spacing.lg },
  bottom: { insetInline: spacing.lg, bottom: spacing.lg },
})
