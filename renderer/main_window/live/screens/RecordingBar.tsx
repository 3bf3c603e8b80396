import { useEffect, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowsOutSimpleIcon } from '@phosphor-icons/react/ArrowsOutSimple'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import type { Id, LiveInsight, Recording } from '~/api/index.ts'
import type { Desktop, LiveViewPanel } from '~/bridge/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { useHasToasts } from '~/ui/toast/ToastProvider.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { motion, spacing } from '~/ui/tokens.stylex'
import { useChatSession } from '../../chat/session/ChatSession.ts'
import { useDesktopApp } from '../../core/desktop/contexts.ts'
import { useMirroredState } from '../../core/desktop/mirroredState.ts'
import { useRecordingLiveAssist } from '../liveHooks.ts'
import { LivePanelCard } from '../panels/LivePanelCard.tsx'
import { VolumeNotice } from '../panels/VolumeNotice.tsx'
import { InsightPeek } from './InsightPeek.tsx'
import { RecordingBarRow, type BarPanel } from './RecordingBarRow.tsx'

/** The menu of audio sources opens below the bar, and a window shows nothing outside itself. */
const SOURCE_MENU_EXTRA_HEIGHT = 360
/** Over the bar itself a toast would hide its buttons. An open panel has room for it. */
const TOAST_EXTRA_HEIGHT = 96

interface RecordingBarProps {
  recorder: Desktop['recorder']
  recording: Recording
}

/** Says that the meeting is being recorded, over all other windows. */
export function RecordingBar({ recorder, recording }: RecordingBarProps) {
  const { t } = useLingui()
  const app = useDesktopApp()
  const { threadId } = useChatSession()
  const capture = useMirroredState(recorder)?.capture
  const live = useRecordingLiveAssist(recording)
  const { openPanel, setOpenPanel, peek, dismissPeek } = useBarPanel(live.data?.insights)
  const [menuOpen, setMenuOpen] = useState(false)
  const toastHeight = useHasToasts() && !openPanel ? TOAST_EXTRA_HEIGHT : 0
  const root = useReportedSize(recorder, menuOpen ? SOURCE_MENU_EXTRA_HEIGHT : toastHeight)
  const isCovered = useLiveViewFocus(recorder)
  if (capture?.status !== 'recording') return null

  const openLiveView = (panel?: LiveViewPanel) => void app.openLiveView(recording, panel)
  return (
    <main ref={root} {...stylex.props(styles.bar, isCovered && styles.covered)}>
      <UnseenText role="heading" aria-level={1}>
        {recording.title}
      </UnseenText>
      <RecordingBarRow
        {...{ recorder, capture, openPanel }}
        onOpenPanel={setOpenPanel}
        onOpenLiveView={() => openLiveView()}
        onSourceMenuChange={setMenuOpen}
      />
      {capture.captureInfo.volumeDependent && <VolumeNotice />}
      {openPanel && (
        <LivePanelCard
          type={openPanel}
          recording={recording}
          live={live}
          style={styles.panel}
          actions={
            <>
              <IconButton
                label={t`Open live view`}
                Icon={ArrowsOutSimpleIcon}
                onClick={() => openLiveView(liveViewTargetFor(openPanel, threadId))}
              />
              <IconButton
                label={t`Hide`}
                Icon={XIcon}
                onClick={({ currentTarget }) => {
                  // The next press isn't to end the recording, whose button comes right before the panel.
                  currentTarget.closest('main')?.querySelector<HTMLElement>('[aria-pressed=true]')?.focus()
                  setOpenPanel(null)
                }}
              />
            </>
          }
        />
      )}
      {!openPanel && peek && (
        <InsightPeek insight={peek} onOpen={() => setOpenPanel('insights')} onDismiss={dismissPeek} />
      )}
    </main>
  )
}

/** The live view goes on with the same conversation. */
const liveViewTargetFor = (panel: BarPanel, threadId: Id | null): LiveViewPanel =>
  panel === 'ask' ? { type: 'ask', threadId: threadId ?? undefined } : { type: panel }

/** Which panel is open, and the insight that came while none was. */
function useBarPanel(insights: LiveInsight[] | undefined) {
  const [openPanel, setOpenPanel] = useState<BarPanel | null>(null)
  const [seen, setSeen] = useState(insights)
  // What was there when the bar came is old.
  if (insights && !seen) setSeen(insights)
  const newest = insights?.at(-1)
  const isNew = newest && seen && !seen.some(({ id }) => id === newest.id)
  const dismissPeek = () => setSeen(insights)
  return {
    openPanel,
    setOpenPanel(panel: BarPanel | null) {
      setOpenPanel(panel)
      if (panel === 'insights') dismissPeek()
    },
    peek: isNew ? newest : undefined,
    dismissPeek,
  }
}

/** The host makes the window as large as what is in it. */
function useReportedSize(recorder: Desktop['recorder'], extraHeight: number) {
  const [root, setRoot] = useState<HTMLElement | null>(null)
  useEffect(() => {
    if (!root) return undefined
    const report = () => {
      const { width, height } = root.getBoundingClientRect()
      recorder.setBarSize({ width, height: height + extraHeight })
    }
    const observer = new ResizeObserver(report)
    observer.observe(root, { box: 'border-box' })
    return () => observer.disconnect()
  }, [recorder, root, extraHeight])
  return setRoot
}

function useLiveViewFocus(recorder: Desktop['recorder']): boolean {
  const [focused, setFocused] = useState(false)
  useEffect(() => recorder.onLiveViewFocusChange(setFocused), [recorder])
  return focused
}

const TOOLTIP_ROOM = 36

const styles = stylex.create({
  bar: {
    // Out of the page's flow, which would show scroll bars until the window has followed. The host keeps its centre.
    position: 'fixed',
    insetInline: 0,
    marginInline: 'auto',
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.sm,
    // As wide as its content, or the window would never get narrower.
    width: 'max-content',
    padding: spacing.sm,
    // Room for the tooltips, which would otherwise cover the buttons beside theirs.
    paddingBottom: { default: spacing.sm, ':hover': TOOLTIP_ROOM, ':has(:focus-visible)': TOOLTIP_ROOM },
    transitionProperty: { default: 'opacity, transform', '@media (prefers-reduced-motion: reduce)': 'none' },
    transitionDuration: motion.durationNormal,
    transitionTimingFunction: motion.easingOut,
  },
  covered: { opacity: 0, transform: 'translateY(-12px)', pointerEvents: 'none' },
  panel: { height: 400, width: 0, minWidth: '100%' },
})
