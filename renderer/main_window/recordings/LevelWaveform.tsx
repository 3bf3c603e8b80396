import { useEffect, useRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import { colors } from '~/ui/tokens.stylex'
import { drawLevelBars, LEVEL_SAMPLE_COUNT, LEVEL_SAMPLE_INTERVAL_MS } from './levelBars.ts'

/** In frames; the theme may change while the meter runs. */
const LEVEL_COLOR_REFRESH_FRAMES = 20

export interface LevelWaveformProps {
  /** Hears the levels of a capture, and gives what ends that. */
  subscribeLevel: (onLevel: (level: number) => void) => () => void
  paused: boolean
}

/** The sound of the last seconds. It draws by itself: React hears of no level. */
export function LevelWaveform({ subscribeLevel, paused }: LevelWaveformProps) {
  const canvas = useRef<HTMLCanvasElement>(null)
  const latest = useRef(0)
  const samples = useRef<number[]>(Array(LEVEL_SAMPLE_COUNT).fill(0))

  useEffect(
    () =>
      subscribeLevel((level) => {
        latest.current = level
      }),
    [subscribeLevel],
  )

  useEffect(() => {
    const element = canvas.current!
    const getColor = () => getComputedStyle(element).color
    if (paused) samples.current.fill(0)
    let color = ''
    let frames = 0
    let sampledAt = 0

    function draw(time: number): void {
      if (frames++ % LEVEL_COLOR_REFRESH_FRAMES === 0) color = getColor()
      if (!paused && time - sampledAt >= LEVEL_SAMPLE_INTERVAL_MS) {
        sampledAt = time
        samples.current.push(latest.current)
        samples.current.shift()
      }
      drawLevelBars(element, samples.current, color)
      if (!paused) frame = requestAnimationFrame(draw)
    }

    let frame = requestAnimationFrame(draw)
    return () => cancelAnimationFrame(frame)
  }, [paused])

  return <canvas ref={canvas} aria-hidden {...stylex.props(styles.canvas)} />
}

const styles = stylex.create({
  canvas: { display: 'block', width: '100%', height: 24, color: colors.textSecondary },
})
