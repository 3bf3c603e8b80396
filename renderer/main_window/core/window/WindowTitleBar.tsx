/*
 * Draws the bar at the top of a window: an app menu button except on macOS, back and forward, and
 * whatever the caller adds at either end. The buttons don't navigate by themselves but ask the
 * desktop app to, and `useHistoryEnds` disables them once the history has changed. On macOS the
 * bar leaves room for the system's window buttons; elsewhere `useTitleBarOverlay` measures the bar
 * through its ref and passes its colours and height on.
 */
import { useRef, type ReactNode } from 'react'
import { ArrowLeftIcon } from '@phosphor-icons/react/ArrowLeft'
import { ArrowRightIcon } from '@phosphor-icons/react/ArrowRight'
import { ListIcon } from '@phosphor-icons/react/List'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import type { IconGlyph } from '~/ui/icon.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { colors, sizes, spacing } from '~/ui/tokens.stylex'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { useDesktopApp } from '../desktop/contexts.ts'
import { useMirroredState } from '../desktop/mirroredState.ts'
import { useHistoryEnds } from './historyEnds.ts'
import { useTitleBarOverlay } from './titleBarOverlay.ts'

interface WindowTitleBarProps {
  /** Right after the navigation buttons. */
  leading?: ReactNode
  /** At the far end. */
  children?: ReactNode
}

/** The windows have no frame of their own: this bar names what they show and is where they are dragged. */
export function WindowTitleBar({ leading, children }: WindowTitleBarProps) {
  const { t } = useLingui()
  const app = useDesktopApp()
  const fullScreen = useMirroredState(app)
  const { canGoBack, canGoForward } = useHistoryEnds()
  const bar = useRef<HTMLDivElement>(null)
  const mac = app.platform === 'darwin'
  // The hook has to run on each draw, so macOS is left out by passing null, on which its effect
  // does nothing.
  useTitleBarOverlay(bar, mac ? null : app)

  // The bar as a whole drags the window, so both groups of controls opt out through
  // `styles.controls`; a button left inside the drag region would get no clicks. The room for
  // window buttons is given up in full screen on macOS.
  return (
    <Row
      ref={bar}
      role="banner"
      align="center"
      gap="lg"
      paddingInline="sm"
      style={[styles.bar, mac && !fullScreen && styles.besideWindowButtons]}
    >
      <Row align="center" gap="xs" style={styles.controls}>
        {!mac && <TitleBarButton label={t`App menu`} Icon={ListIcon} onClick={() => void app.openMenu()} />}
        <TitleBarButton
          label={t`Go back`}
          Icon={ArrowLeftIcon}
          disabled={!canGoBack}
          onClick={() => void app.goBack()}
        />
        <TitleBarButton
          label={t`Go forward`}
          Icon={ArrowRightIcon}
          disabled={!canGoForward}
          onClick={() => void app.goForward()}
        />
        {leading}
      </Row>
      {children && (
        <Row align="center" gap="sm" style={[styles.controls, styles.actions]}>
          {children}
        </Row>
      )}
    </Row>
  )
}

interface TitleBarButtonProps {
  label: string
  Icon: IconGlyph
  disabled?: boolean
  onClick(): void
}

/**
 * The label serves twice, as the accessible name of a button that shows just an icon and as its
 * tooltip. The other props go to `Button` unchanged.
 */
function TitleBarButton({ label, ...button }: TitleBarButtonProps) {
  return (
    <TooltipRoot>
      <TooltipTrigger render={<Button variant="ghost" size="sm" aria-label={label} {...button} />} />
      <TooltipPopup side="bottom">{label}</TooltipPopup>
    </TooltipRoot>
  )
}

/**
 * The `titlebar-area` values keep the bar clear of window buttons drawn over the page; where they
 * aren't defined, the bar takes the full width from the start edge. The automatic margin of
 * `actions` pushes that group to the far end.
 */
const styles = stylex.create({
  bar: {
    flexShrink: 0,
    height: sizes.headerHeight,
    width: 'env(titlebar-area-width, 100%)',
    marginInlineStart: 'env(titlebar-area-x, 0px)',
    backgroundColor: colors.bgCanvas,
    color: colors.textPrimary,
    userSelect: 'none',
    WebkitAppRegion: 'drag',
  },
  besideWindowButtons: { paddingInlineStart: `calc(${spacing.xl7} + ${spacing.xl3})` },
  controls: { flexShrink: 0, WebkitAppRegion: 'no-drag' },
  actions: { marginInlineStart: 'auto' },
})
