import { Suspense, useLayoutEffect, type FocusEvent, type RefObject } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Panel, Separator, type PanelImperativeHandle } from 'react-resizable-panels'
import { region } from '~/ui/app-layout/regions.ts'
import { colors, layers, radii, shadows, sizes, spacing } from '~/ui/tokens.stylex'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { useWideWindow } from '~/ui/useMediaQuery.ts'
import { useChatSession } from '../../chat/session/ChatSession.ts'
import { lazySoon } from '../../core/page/lazySoon.ts'
import { CHAT_PANEL_MAX_WIDTH, CHAT_PANEL_MIN_WIDTH, readChatPanelWidth } from './chatPanelWidth.ts'

const NAME = 'Tavrin AI'

/** The whole chat, which no window needs to open, and which must be there before one types into it. */
const ChatPanelBody = lazySoon(() => import('./ChatPanelBody.tsx').then((module) => module.ChatPanelBody))

const Content = () => (
  <Suspense fallback={<PageLoadingState />}>
    <ChatPanelBody />
  </Suspense>
)

/** The chat beside the page, or in a narrow window floating over it. Stands in the group of resizable panels. */
export function ChatSidePanel({ panelRef }: { panelRef: RefObject<PanelImperativeHandle | null> }) {
  const { surface, panelOpen } = useChatSession()
  const docked = useWideWindow()
  if (surface === 'page' || !panelOpen) return null
  if (docked) return <DockedPanel panelRef={panelRef} />
  return (
    <section id="chat" role="dialog" aria-label={NAME} {...stylex.props(styles.floating)}>
      <Content />
    </section>
  )
}

/** A drag takes the focus from who writes, and in the end leaves it to nobody. */
function leaveToWriter({ currentTarget, relatedTarget }: FocusEvent<HTMLElement>) {
  const isByKeyboard = currentTarget.matches(':focus-visible')
  if (!isByKeyboard && relatedTarget instanceof HTMLElement) relatedTarget.focus({ preventScroll: true })
}

function DockedPanel({ panelRef }: { panelRef: RefObject<PanelImperativeHandle | null> }) {
  const { t } = useLingui()
  useLayoutEffect(() => {
    // To a panel that comes back the group gives its old share of the window, which may have another size by now.
    queueMicrotask(() => panelRef.current?.resize(readChatPanelWidth()))
  }, [panelRef])
  return (
    <>
      <Separator aria-label={t`Resize chat panel`} onFocusCapture={leaveToWriter} {...stylex.props(styles.separator)} />
      <Panel
        id="chat"
        panelRef={panelRef}
        minSize={CHAT_PANEL_MIN_WIDTH}
        maxSize={CHAT_PANEL_MAX_WIDTH}
        defaultSize={readChatPanelWidth()}
        groupResizeBehavior="preserve-pixel-size"
        {...stylex.props(styles.docked)}
      >
        <aside {...region} aria-label={NAME} {...stylex.props(styles.content)}>
          <Content />
        </aside>
      </Panel>
    </>
  )
}

const styles = stylex.create({
  // Lies over the gap between page and panel, and takes no width of its own.
  separator: {
    position: 'relative',
    zIndex: 1,
    width: spacing.sm,
    marginInlineStart: `calc(-1 * ${spacing.sm})`,
    outline: 'none',
    '::after': {
      content: '""',
      position: 'absolute',
      insetBlock: spacing.xl,
      insetInline: spacing.half,
      borderRadius: radii.full,
      backgroundColor: {
        default: 'transparent',
        ':hover': colors.borderStrong,
        ':focus-visible': colors.focusRing,
        ':active': colors.focusRing,
      },
    },
  },
  docked: {
    display: 'flex',
    flexDirection: 'column',
    height: `calc(100% - 2 * ${spacing.sm})`,
    marginBlock: spacing.sm,
    marginInlineEnd: spacing.sm,
    overflow: 'hidden',
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.xl,
    backgroundColor: colors.bgBase,
    boxShadow: shadows.shadowSm,
  },
  content: {
    display: 'flex',
    flexDirection: 'column',
    height: '100%',
    outline: { default: 'none', ':focus-visible': `2px solid ${colors.focusRing}` },
    outlineOffset: -2,
  },
  floating: {
    position: 'fixed',
    insetInlineEnd: spacing.xl,
    bottom: `calc(${sizes.footerHeight} + ${spacing.sm})`,
    zIndex: layers.zIndexPanel,
    display: 'flex',
    flexDirection: 'column',
    width: `min(400px, 100vw - ${spacing.xl4})`,
    // Ends below the title bar, where it couldn't be clicked.
    height: `min(600px, 100dvh - ${sizes.headerHeight} - ${sizes.footerHeight} - 2 * ${spacing.sm})`,
    overflow: 'hidden',
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.xl,
    backgroundColor: colors.bgElevated,
    boxShadow: shadows.shadowXl,
  },
})
