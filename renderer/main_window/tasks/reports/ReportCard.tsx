/*
 * Frames a report as a titled section with an optional tooltip and actions, and a body that keeps
 * its size while new data loads. The body remembers its last loaded height in a ref and sets it
 * straight on the element, so neither measuring nor holding it causes another render.
 */
import { useLayoutEffect, useRef, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { InfoTooltip } from '~/ui/tooltip/InfoTooltip.tsx'

export interface ReportCardProps {
  title: string
  tooltip?: { label: string; content: string }
  /** The card's selects. */
  actions?: ReactNode
  children: ReactNode
}

export const ReportCard = ({ title, tooltip, actions, children }: ReportCardProps) => (
  <section aria-label={title} {...stylex.props(styles.card)}>
    <Row gap="md" align="center" justify="between" wrap>
      <Row gap="sm" align="center">
        <Text as="h2" variant="label1">
          {title}
        </Text>
        {tooltip && <InfoTooltip label={tooltip.label} content={tooltip.content} />}
      </Row>
      {actions && (
        <Row gap="lg" align="center" wrap>
          {actions}
        </Row>
      )}
    </Row>
    {children}
  </section>
)

export interface ReportCardBodyProps {
  children: ReactNode
  /** Stays as high as it was, so that the cards below it don't jump. */
  loading?: boolean
}

/** Holds the report, or the state that stands in its place. */
export function ReportCardBody({ children, loading = false }: ReportCardBodyProps) {
  const body = useRef<HTMLDivElement>(null)
  const height = useRef(0)
  // Without a dependency list this runs after each render, before the browser paints. The held
  // height has to be cleared before measuring, or a report that became shorter would be measured
  // at its old height. A body of 520 pixels holds 520px while it reloads; on the first load the
  // ref is still 0, so the 360 of the styles applies.
  useLayoutEffect(() => {
    const { style } = body.current!
    style.minHeight = loading && height.current > 0 ? `${height.current}px` : ''
    if (!loading) height.current = body.current!.offsetHeight
  })
  return (
    <Column ref={body} justify="center" style={styles.body}>
      {children}
    </Column>
  )
}

const styles = stylex.create({
  card: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.xl,
    minWidth: 0,
    padding: spacing.xl,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.xl2,
    backgroundColor: colors.bgBase,
  },
  body: { position: 'relative', minHeight: 360, minWidth: 0 },
})
