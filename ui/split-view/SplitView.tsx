import type { ComponentPropsWithRef, ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { region } from '../app-layout/regions.ts'
import { Tabs, TabsList, type TabsProps } from '../tabs/Tabs.tsx'
import { colors, contentWidths, shadows, spacing } from '../tokens.stylex'

/** Panes side by side where the content region is wide; in a narrow one a toggle picks the pane that shows. */
export function SplitView({ style, ...others }: Styled<ComponentPropsWithRef<'div'>>) {
  return <div {...others} {...stylex.props(styles.view, style)} />
}

export type SplitViewPaneProps = Styled<ComponentPropsWithRef<'div'>> & {
  /** Only counts while there is room for one pane. An inactive pane is hidden but keeps its state. */
  active?: boolean
  /** Of what stands beside the page itself: F6 then leads there. */
  label?: string
}

export function SplitViewPane({ active = true, label, style, ...others }: SplitViewPaneProps) {
  const look = stylex.props(styles.pane, !active && styles.inactive, style)
  return label ? <aside {...region} aria-label={label} {...others} {...look} /> : <div {...others} {...look} />
}

export type SplitViewToggleProps = Pick<TabsProps, 'value' | 'onValueChange'> & {
  /** One `Tab` for each pane. */
  children: ReactNode
}

export function SplitViewToggle({ value, onValueChange, children }: SplitViewToggleProps) {
  return (
    <div {...stylex.props(styles.toggle)}>
      <Tabs value={value} onValueChange={onValueChange}>
        <TabsList appearance="pill" style={styles.list}>
          {children}
        </TabsList>
      </Tabs>
    </div>
  )
}

const styles = stylex.create({
  view: {
    position: 'relative',
    display: 'flex',
    flexDirection: { default: 'column', [contentWidths.from900]: 'row' },
    alignItems: 'stretch',
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    minWidth: 0,
    minHeight: 0,
    overflow: 'hidden',
  },
  pane: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    minWidth: 0,
    minHeight: 0,
    borderInlineStartStyle: 'solid',
    borderInlineStartColor: colors.borderSubtle,
    borderInlineStartWidth: { default: 0, [contentWidths.from900]: { default: 1, ':first-child': 0 } },
    outline: { default: 'none', ':focus-visible': `2px solid ${colors.focusRing}` },
    outlineOffset: -2,
  },
  inactive: { display: { default: 'none', [contentWidths.from900]: 'flex' } },
  // The panes end above it: nobody writes under it, or presses it instead of a word.
  toggle: {
    display: { default: 'block', [contentWidths.from900]: 'none' },
    alignSelf: 'center',
    flexShrink: 0,
    marginTop: spacing.sm,
    marginBottom: spacing.lg,
  },
  list: { borderWidth: 1, borderStyle: 'solid', borderColor: colors.borderSubtle, boxShadow: shadows.shadowLg },
})
