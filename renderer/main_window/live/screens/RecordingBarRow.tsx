/*
 * Draws the strip of controls for a running capture: a live view button with dot, timer and sound
 * level, then the panel toggles, then the source picker and capture controls. It holds no state of
 * its own. What is open comes in through props, and a press goes out through callbacks, so the
 * strip changes once the parent passes new props. Sound levels take another way: the waveform is
 * handed the recorder's subscription, and they don't pass through this component's props.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Desktop } from '~/bridge/index.ts'
import { Separator } from '~/ui/layout/Separator.tsx'
import { Toggle } from '~/ui/toggle/Toggle.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { LevelWaveform } from '../../recordings/LevelWaveform.tsx'
import { LiveDot } from '../../recordings/LiveDot.tsx'
import { CaptureControls } from '../capture/CaptureControls.tsx'
import { CaptureSourcePicker, type RunningCapture } from '../capture/CaptureSourcePicker.tsx'
import { RecordingTimer } from '../capture/RecordingTimer.tsx'
import { LIVE_PANELS } from '../panels/livePanels.ts'

/**
 * The order here is the order of the toggles on the bar. Each entry has to be a key of
 * LIVE_PANELS, which gives the toggle its icon and label; `as const` keeps the literal names, so
 * that BarPanel follows the list when an entry is added or removed.
 */
export const BAR_PANELS = ['insights', 'summary', 'ask'] as const
export type BarPanel = (typeof BAR_PANELS)[number]

interface RecordingBarRowProps {
  recorder: Desktop['recorder']
  capture: RunningCapture
  /**
   * Null when no panel is open. As this is a single value, at most one toggle is pressed at a
   * time.
   */
  openPanel: BarPanel | null
  /**
   * Gets the panel when its toggle is pressed and null when it is released. With "summary" open,
   * pressing "ask" calls this with "ask" alone; the summary toggle is released by the new
   * `openPanel`, without a null in between.
   */
  onOpenPanel: (panel: BarPanel | null) => void
  onOpenLiveView: () => void
  onSourceMenuChange: (open: boolean) => void
}

/** It moves the window, wherever nothing on it can be pressed. */
export function RecordingBarRow(props: RecordingBarRowProps) {
  const { recorder, capture, openPanel, onOpenPanel, onOpenLiveView, onSourceMenuChange } = props
  // Fixed texts use `t` as a template tag, while the panel labels are messages kept in LIVE_PANELS
  // and are translated by calling `t` during render.
  const { t } = useLingui()
  // Derived from the clock on each render and not stored, so the dot and the waveform can't
  // disagree about whether the capture is paused.
  const paused = capture.clock.type === 'paused'
  return (
    <div {...stylex.props(styles.row)}>
      <TooltipRoot>
        <TooltipTrigger
          render={
            <button type="button" onClick={onOpenLiveView} {...stylex.props(styles.liveView, styles.control)}>
              <UnseenText>{t`Open live view`}</UnseenText>
              {/* A name that changes each second would be read out each second. */}
              <span aria-hidden {...stylex.props(styles.state)}>
                <LiveDot paused={paused} />
                <RecordingTimer capture={capture} />
                <span {...stylex.props(styles.level)}>
                  <LevelWaveform subscribeLevel={recorder.onLevel} paused={paused} />
                </span>
              </span>
            </button>
          }
        />
        <TooltipPopup>{t`Open live view`}</TooltipPopup>
      </TooltipRoot>
      <Separator orientation="vertical" style={styles.separator} />
      <div {...stylex.props(styles.group, styles.control)}>
        {BAR_PANELS.map((panel) => (
          <Toggle
            key={panel}
            size="sm"
            rounded
            Icon={LIVE_PANELS[panel].Icon}
            pressed={openPanel === panel}
            onPressedChange={(pressed) => onOpenPanel(pressed ? panel : null)}
          >
            {t(LIVE_PANELS[panel].label)}
          </Toggle>
        ))}
      </div>
      <Separator orientation="vertical" style={styles.separator} />
      <div {...stylex.props(styles.group, styles.control)}>
        <CaptureSourcePicker
          recorder={recorder}
          capture={capture}
          compact
          side="bottom"
          onOpenChange={onSourceMenuChange}
        />
        <CaptureControls recorder={recorder} capture={capture} />
      </div>
    </div>
  )
}

/**
 * The row is a drag region, and a drag region swallows presses. Whatever can be pressed therefore
 * needs `control`, which takes it out of the region again; a new button without it would move the
 * window and not react. The separators and the gaps stay draggable.
 */
const styles = stylex.create({
  row: {
    WebkitAppRegion: 'drag',
    display: 'flex',
    alignItems: 'center',
    gap: spacing.md,
    paddingBlock: spacing.sm,
    paddingInline: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.full,
    backgroundColor: colors.bgElevated,
    color: colors.textPrimary,
    boxShadow: shadows.shadowMd,
  },
  control: { WebkitAppRegion: 'no-drag' },
  liveView: {
    borderRadius: radii.full,
    cursor: 'pointer',
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
  },
  state: { display: 'flex', alignItems: 'center', gap: spacing.md },
  level: { display: 'block', width: 96, height: 24 },
  group: { display: 'flex', alignItems: 'center', gap: spacing.xs },
  separator: { alignSelf: 'center', height: 20 },
})
