export const LEVEL_SAMPLE_INTERVAL_MS = 55
export const LEVEL_SAMPLE_COUNT = 128
export const LEVEL_BAR_WIDTH = 3
export const LEVEL_BAR_GAP = 2

const BAR_PITCH = LEVEL_BAR_WIDTH + LEVEL_BAR_GAP
const MIN_BAR_HEIGHT = 2
/** Speech is seldom loud: lifted, it still moves the bars. */
const GAIN = 1.6

/** Draws the newest levels that fit, the oldest on the left. Levels go from 0 to 1, full scale. */
export function drawLevelBars(canvas: HTMLCanvasElement, levels: readonly number[], color: string): void {
  const { clientWidth: width, clientHeight: height } = canvas
  const context = canvas.getContext('2d')
  if (!context || width === 0 || height === 0) return

  const ratio = window.devicePixelRatio || 1
  const [pixelWidth, pixelHeight] = [Math.round(width * ratio), Math.round(height * ratio)]
  if (canvas.width !== pixelWidth) canvas.width = pixelWidth
  if (canvas.height !== pixelHeight) canvas.height = pixelHeight
  context.setTransform(ratio, 0, 0, ratio, 0, 0)
  context.clearRect(0, 0, width, height)

  const count = Math.min(levels.length, Math.floor((width + LEVEL_BAR_GAP) / BAR_PITCH))
  context.fillStyle = color
  context.beginPath()
  levels.slice(levels.length - count).forEach((level, index) => {
    const bar = Math.max(MIN_BAR_HEIGHT, Math.min(1, Math.sqrt(Math.max(0, level)) * GAIN) * height)
    context.roundRect(index * BAR_PITCH, (height - bar) / 2, LEVEL_BAR_WIDTH, bar, LEVEL_BAR_WIDTH / 2)
  })
  context.fill()
}
