/*
 * Draws small SVG scenes out of a handful of primitive shapes and shows one of them by name. A
 * scene is a fragment of boxes, dots, lines and cards placed in absolute units; the shapes take
 * their colour from a tone, which is a key of the `fills` styles. The scenes are elements built
 * once when the module loads, without props or state, so showing one is a plain lookup. The
 * wrapper supplies the coordinate system and the background that the fragments rely on, so they
 * mean nothing outside it.
 */
import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { colors } from '~/ui/tokens.stylex'

/** Sketches of the screens that the tours speak of, in the window's own colours. 320 by 180 units. */

const fills = stylex.create({
  ground: { fill: colors.bgMuted },
  soft: { fill: colors.bgActive },
  line: { fill: colors.borderStrong },
  strong: { fill: colors.textTertiary },
  brand: { fill: colors.brand },
  brandSoft: { fill: colors.brandBorder },
  warning: { fill: colors.warning },
  danger: { fill: colors.danger },
})

/**
 * Kept apart from `fills`, because the keys of `fills` make up the tones: an outline style put
 * there would become a tone that any box could take. The stroke of the tick is fixed white, as it
 * is drawn on a box filled with the brand colour, while the other strokes follow the theme tokens.
 */
const styles = stylex.create({
  picture: { display: 'block', width: '100%', aspectRatio: '16 / 9' },
  card: { fill: colors.bgElevated, stroke: colors.border },
  tick: { fill: 'none', stroke: '#fff', strokeWidth: 1.6, strokeLinecap: 'round', strokeLinejoin: 'round' },
  curve: { fill: 'none', stroke: colors.brand, strokeWidth: 3, strokeLinecap: 'round' },
  plan: { fill: 'none', stroke: colors.borderStrong, strokeWidth: 2, strokeDasharray: '5 5' },
})

/**
 * Follows from the style object, so a new entry in `fills` is a valid tone at once, and removing
 * one makes its uses fail to compile.
 */
type Tone = keyof typeof fills

/**
 * Shared by three shapes that do not all heed each field: `Card` reads only the position and size,
 * and `Bubble` passes on the tone but sets its own radius.
 */
interface BoxProps {
  x: number
  y: number
  width: number
  height: number
  radius?: number
  tone?: Tone
}

/**
 * `x` and `y` are the top left corner. The radius goes to `rx` alone; SVG then uses the same value
 * for `ry`, and cuts both down to half the side where they are larger.
 */
const Box = ({ x, y, width, height, radius = 3, tone = 'line' }: BoxProps) => (
  <rect x={x} y={y} width={width} height={height} rx={radius} {...stylex.props(fills[tone])} />
)

/**
 * Here `x` and `y` are the centre, not a corner as in `Box`: a dot at 60, 56 with `r` 9 covers 51
 * to 69 across and 47 to 65 down.
 */
const Dot = ({ x, y, r = 6, tone = 'brand' }: { x: number; y: number; r?: number; tone?: Tone }) => (
  <circle cx={x} cy={y} r={r} {...stylex.props(fills[tone])} />
)

/** Text, of which only the length shows. */
const Lines = ({ x, y, widths, tone }: { x: number; y: number; widths: number[]; tone?: Tone }) =>
  widths.map((width, index) => <Box key={index} x={x} y={y + index * 12} width={width} height={5} tone={tone} />)

/**
 * Has a border as well as a fill, so it needs its own style in place of a tone. The stroke is
 * centred on the edge and reaches slightly beyond the given size.
 */
const Card = ({ x, y, width, height }: BoxProps) => (
  <rect x={x} y={y} width={width} height={height} rx={6} {...stylex.props(styles.card)} />
)

/**
 * `y` is the middle line that the bars are centred on: at 56, the bar of height 38 runs from 37 to
 * 75. Bars start 9 units apart and are 4 wide, so the 14 of them take up 13 × 9 + 4 = 121 units to
 * the right of `x`.
 */
const Sound = ({ x, y, tone }: { x: number; y: number; tone?: Tone }) =>
  [8, 18, 30, 14, 24, 38, 20, 10, 28, 16, 34, 12, 22, 8].map((height, index) => (
    <Box key={index} x={x + index * 9} y={y - height / 2} width={4} height={height} radius={2} tone={tone} />
  ))

/** Somebody's lines, as in a transcript or a thread. */
const Speech = ({ x, y, widths, tone = 'soft' }: { x: number; y: number; widths: number[]; tone?: Tone }) => (
  <>
    <Dot x={x + 7} y={y + 6} r={7} tone={tone} />
    <Lines x={x + 22} y={y} widths={widths} />
  </>
)

/**
 * A radius of 9 makes full round ends up to a height of 18; taller bubbles keep a straight part at
 * the sides.
 */
const Bubble = ({ x, y, width, height, tone = 'soft' }: BoxProps) => (
  <Box x={x} y={y} width={width} height={height} radius={9} tone={tone} />
)

/**
 * The mark starts from an absolute point inside the box and goes on in relative steps, so it moves
 * along with `x` and `y`. For a box at 62, 39 it runs from 65, 44.5 through 67, 46.7 to 70.4,
 * 42.7, within the 11 units of the box. It comes after the box because later SVG elements paint
 * over earlier ones.
 */
const Tick = ({ x, y, done = false }: { x: number; y: number; done?: boolean }) => (
  <>
    <Box x={x} y={y} width={11} height={11} tone={done ? 'brand' : 'soft'} />
    {done && <path d={`m${x + 3} ${y + 5.5} 2 2.2 3.4-4`} {...stylex.props(styles.tick)} />}
  </>
)

/**
 * Order within a scene matters: cards come before what lies on them, or they would cover it. Some
 * numbers hang together. `Lines` puts its rows 12 units apart, so four widths from `y` 60 end at
 * 101. In `tasks-board`, `3 - (column % 2)` gives 3, 2 and 3 cards. In `reporting-analytics`, bars
 * stand on 146: a height of 96 starts at 50, and its brand half at 98. In `projects-reports`, the
 * dots repeat the corners of the curve, whose relative steps lead from 100, 62 to 156, 82 and on
 * to 268, 140; change both together.
 */
const PICTURES = {
  'notes-capture': (
    <>
      <Card x={36} y={28} width={248} height={56} />
      <Dot x={60} y={56} r={9} tone="danger" />
      <Sound x={84} y={56} tone="brand" />
      <Box x={226} y={50} width={40} height={12} radius={6} tone="soft" />
      <Speech x={44} y={104} widths={[150, 110]} />
      <Speech x={44} y={138} widths={[190]} tone="brandSoft" />
    </>
  ),
  'notes-and-insights': (
    <>
      <Card x={28} y={24} width={126} height={132} />
      <Lines x={42} y={42} widths={[70]} tone="strong" />
      <Lines x={42} y={60} widths={[96, 84, 92, 40]} />
      <Lines x={42} y={118} widths={[88, 60]} tone="brandSoft" />
      <Card x={166} y={24} width={126} height={132} />
      <Speech x={178} y={42} widths={[76, 58]} />
      <Speech x={178} y={78} widths={[82]} tone="brandSoft" />
      <Speech x={178} y={108} widths={[70, 44]} />
    </>
  ),
  'notes-summary': (
    <>
      <Card x={70} y={20} width={180} height={140} />
      {[36, 78, 120].map((y) => (
        <g key={y}>
          <Lines x={88} y={y} widths={[62]} tone="strong" />
          <Lines x={88} y={y + 13} widths={[142, 108]} />
        </g>
      ))}
      <Dot x={232} y={38} r={7} />
    </>
  ),
  'notes-suggestions': (
    <>
      {[26, 70, 114].map((y, index) => (
        <g key={y}>
          <Card x={48} y={y} width={224} height={38} />
          <Tick x={62} y={y + 13} done={index === 0} />
          <Lines x={84} y={y + 10} widths={[104 - index * 14, 60]} />
          <Box x={222} y={y + 11} width={38} height={16} radius={8} tone={index === 0 ? 'soft' : 'brand'} />
        </g>
      ))}
    </>
  ),
  'real-time-transcript-and-insights': (
    <>
      <Speech x={30} y={34} widths={[130, 96]} />
      <Speech x={30} y={74} widths={[116]} tone="brandSoft" />
      <Speech x={30} y={106} widths={[140, 70]} />
      <Box x={121} y={118} width={3} height={10} radius={1} tone="brand" />
      <Card x={204} y={30} width={90} height={52} />
      <Dot x={218} y={46} r={5} />
      <Lines x={230} y={43} widths={[52, 36]} />
      <Card x={204} y={92} width={90} height={52} />
      <Dot x={218} y={108} r={5} tone="warning" />
      <Lines x={230} y={105} widths={[48, 52]} />
    </>
  ),
  'tailored-live-assistance': (
    <>
      <Card x={60} y={26} width={200} height={74} />
      <Lines x={76} y={42} widths={[60]} tone="strong" />
      <Lines x={76} y={60} widths={[164, 120]} />
      {[60, 130, 200].map((x, index) => (
        <g key={x}>
          <Card x={x} y={112} width={60} height={36} />
          <Tick x={x + 8} y={124} done={index < 2} />
          <Lines x={x + 26} y={127} widths={[24]} />
        </g>
      ))}
    </>
  ),
  'tasks-board': (
    <>
      {[28, 118, 208].map((x, column) => (
        <g key={x}>
          <Dot x={x + 6} y={32} r={5} tone={(['soft', 'warning', 'brand'] as const)[column]} />
          <Lines x={x + 18} y={29} widths={[44]} tone="strong" />
          {[46, 88, 130].slice(0, 3 - (column % 2)).map((y) => (
            <g key={y}>
              <Card x={x} y={y} width={84} height={34} />
              <Lines x={x + 10} y={y + 10} widths={[56, 34]} />
            </g>
          ))}
        </g>
      ))}
    </>
  ),
  'tasks-comments': (
    <>
      <Speech x={44} y={32} widths={[170, 120]} />
      <Speech x={68} y={74} widths={[140]} tone="brandSoft" />
      <Bubble x={90} y={92} width={34} height={16} />
      <Card x={44} y={122} width={232} height={34} />
      <Lines x={58} y={136} widths={[90]} tone="soft" />
      <Box x={234} y={130} width={30} height={18} radius={9} tone="brand" />
    </>
  ),
  'tasks-activity': (
    <>
      <Box x={59} y={34} width={2} height={114} radius={1} tone="soft" />
      {[34, 64, 94, 124].map((y, index) => (
        <g key={y}>
          <Dot x={60} y={y + 8} r={7} tone={(['brand', 'warning', 'brandSoft', 'line'] as const)[index]} />
          <Lines x={80} y={y + 5} widths={[[150, 118, 166, 96][index] ?? 0]} />
          <Lines x={250} y={y + 5} widths={[24]} tone="soft" />
        </g>
      ))}
    </>
  ),
  'projects-roadmap': (
    <>
      {[80, 140, 200, 260].map((x) => (
        <Box key={x} x={x} y={24} width={1} height={132} tone="soft" />
      ))}
      <Box x={44} y={42} width={110} height={16} radius={8} tone="brand" />
      <Box x={96} y={70} width={130} height={16} radius={8} tone="brandSoft" />
      <Box x={150} y={98} width={76} height={16} radius={8} tone="warning" />
      <Box x={186} y={126} width={100} height={16} radius={8} tone="line" />
    </>
  ),
  'projects-updates': (
    <>
      {(['brand', 'warning', 'danger'] as const).map((tone, index) => (
        <g key={tone}>
          <Card x={50} y={24 + index * 46} width={220} height={38} />
          <Dot x={70} y={43 + index * 46} r={7} tone={tone} />
          <Lines x={88} y={35 + index * 46} widths={[60]} tone="strong" />
          <Lines x={88} y={47 + index * 46} widths={[150 - index * 26]} />
        </g>
      ))}
    </>
  ),
  'projects-reports': (
    <>
      <Lines x={40} y={148} widths={[240]} tone="soft" />
      <path d="M44 44 100 62l56 20 56 34 56 24" {...stylex.props(styles.curve)} />
      <path d="M44 44 268 142" {...stylex.props(styles.plan)} />
      {[44, 100, 156, 212, 268].map((x, index) => (
        <Dot key={x} x={x} y={[44, 62, 82, 116, 140][index] ?? 0} r={4} />
      ))}
    </>
  ),
  'chat-ask': (
    <>
      <Bubble x={150} y={28} width={128} height={28} tone="brandSoft" />
      <Lines x={164} y={40} widths={[98]} tone="brand" />
      <Dot x={52} y={80} r={8} />
      <Lines x={70} y={74} widths={[176, 150, 164, 90]} />
      <Card x={44} y={130} width={232} height={28} />
      <Dot x={262} y={144} r={8} />
    </>
  ),
  'chat-sources': (
    <>
      <Dot x={48} y={44} r={8} />
      <Lines x={66} y={38} widths={[190, 160, 60]} />
      <Box x={130} y={60} width={14} height={9} radius={4} tone="brand" />
      <Card x={66} y={86} width={200} height={62} />
      <path d="m84 104 16 10-16 10Z" {...stylex.props(fills.brand)} />
      <Lines x={116} y={102} widths={[86]} tone="strong" />
      <Lines x={116} y={116} widths={[130]} />
    </>
  ),
  'chat-anywhere': (
    <>
      <Card x={28} y={24} width={168} height={132} />
      <Lines x={44} y={42} widths={[80]} tone="strong" />
      <Lines x={44} y={62} widths={[134, 120, 128, 70]} />
      <Card x={206} y={24} width={86} height={132} />
      <Bubble x={226} y={38} width={54} height={18} tone="brandSoft" />
      <Dot x={222} y={76} r={6} />
      <Lines x={234} y={72} widths={[46, 38, 44]} />
      <Box x={216} y={132} width={66} height={14} radius={7} tone="soft" />
    </>
  ),
  'booking-page': (
    <>
      <Card x={40} y={24} width={240} height={132} />
      <Lines x={56} y={42} widths={[54, 40]} tone="strong" />
      {[0, 1, 2, 3, 4].flatMap((column) =>
        [0, 1, 2, 3].map((row) => (
          <Box
            key={`${column}-${row}`}
            x={128 + column * 17}
            y={42 + row * 17}
            width={12}
            height={12}
            tone={column === 2 && row === 1 ? 'brand' : 'soft'}
          />
        )),
      )}
      {[42, 64, 86].map((y) => (
        <Box key={y} x={224} y={y} width={42} height={15} radius={7} tone={y === 64 ? 'brand' : 'soft'} />
      ))}
    </>
  ),
  'reporting-analytics': (
    <>
      {[60, 96, 42, 78, 104, 66].map((height, index) => (
        <g key={index}>
          <Box x={50 + index * 38} y={146 - height} width={22} height={height} tone="brandSoft" />
          <Box x={50 + index * 38} y={146 - height / 2} width={22} height={height / 2} tone="brand" />
        </g>
      ))}
      <Lines x={40} y={150} widths={[240]} tone="soft" />
    </>
  ),
} satisfies Record<string, ReactNode>

/**
 * The exact keys survive because `PICTURES` is checked with `satisfies`; annotated as a
 * `Record<string, ReactNode>` it would widen this to `string`, and a misspelt picture in a tour
 * would no longer fail to compile.
 */
export type TourPictureName = keyof typeof PICTURES

/**
 * The view box has the same 16 to 9 ratio as the picture's style, so `slice` cuts nothing off at
 * that ratio; in a box of another shape it fills the space and trims the edges. Hidden from
 * assistive technology, so whatever a picture conveys has to be said in text next to it.
 */
export const TourPicture = ({ name }: { name: TourPictureName }) => (
  <svg viewBox="0 0 320 180" aria-hidden preserveAspectRatio="xMidYMid slice" {...stylex.props(styles.picture)}>
    <rect width="320" height="180" {...stylex.props(fills.ground)} />
    {PICTURES[name]}
  </svg>
)
