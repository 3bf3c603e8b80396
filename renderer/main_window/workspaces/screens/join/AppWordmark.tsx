/**
 * Draws the name as stroked SVG paths in the color of the surrounding text, apart from one letter
 * with a fixed color. Height alone sets the size, and the width follows from the 320 to 90
 * drawing: a height of 22 gives a width of about 78.
 */
interface AppWordmarkProps {
  height?: number
  title?: string
}

/** The product's name, drawn in 320 by 90 units. */
export function AppWordmark({ height = 24, title = 'Tavrin' }: AppWordmarkProps) {
  return (
    <svg
      role="img"
      aria-label={title}
      viewBox="0 0 320 90"
      height={height}
      width={(height * 320) / 90}
      fill="none"
      stroke="currentColor"
      strokeWidth={11}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      <path d="M8 16h52M34 16v60" />
      <path d="M112 38v38M112 57a19 19 0 1 0-38 0 19 19 0 0 0 38 0Z" />
      <path d="m130 38 18 38 18-38" stroke="#11a595" />
      <path d="M188 76V38M188 56c0-12 8-18 20-18" />
      <path d="M230 38v38M230 17v1" />
      <path d="M254 76V38M254 55c0-11 7-17 18-17s18 6 18 17v21" />
    </svg>
  )
}
