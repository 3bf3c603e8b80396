/*
 * Lays out an item's title link and its small editors as two siblings in a fragment, so whatever
 * flex row holds the card arranges them directly. The caller's element decides where the link
 * leads, while the title and the look are put on it here. The footer button spreads its styles
 * after the caller's props, which keeps its look fixed.
 */
import type { ComponentPropsWithRef, ReactElement } from 'react'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles } from '~/ui/scales.ts'
import { CutText } from '~/ui/text/CutText.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'

export interface TimelineItemCardProps {
  /** The link to the item. */
  render: ReactElement
  title: string
  /** Small editors, each with its key. */
  controls: ReactElement[]
}

/** What stands beside an item's bar. */
export function TimelineItemCard({ render, title, controls }: TimelineItemCardProps) {
  // Takes the caller's element as the link itself instead of wrapping it, so a router link or a
  // plain anchor both serve.
  const link = useRender({
    render,
    props: { children: <CutText>{title}</CutText>, ...stylex.props(typographyStyles.body2, styles.link) },
  })
  return (
    <>
      {link}
      <div {...stylex.props(styles.controls)}>
        {controls.map((control) => (
          <div key={control.key} {...stylex.props(styles.control)}>
            {control}
          </div>
        ))}
      </div>
    </>
  )
}

/** Opens the dialog that adds an item, in the last row. */
export const TimelineFooterButton = (props: Omit<ComponentPropsWithRef<'button'>, 'style' | 'className'>) => (
  <button type="button" {...props} {...stylex.props(typographyStyles.body3, styles.footer)} />
)

/**
 * The link grows from a basis of 0 and may shrink below its text, so a long title gives way first.
 * The controls don't shrink: each keeps 32px, which lines them up from row to row when the rows
 * have equally many.
 */
const styles = stylex.create({
  link: {
    display: 'block',
    flexGrow: 1,
    flexBasis: 0,
    minWidth: 0,
    color: colors.textPrimary,
    textDecorationLine: 'none',
    borderRadius: radii.sm,
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: 2,
  },
  controls: { display: 'flex', alignItems: 'center', flexShrink: 0, gap: spacing.xs },
  control: { display: 'flex', justifyContent: 'center', width: 32 },
  footer: {
    width: '100%',
    padding: 0,
    textAlign: 'start',
    color: { default: colors.textTertiary, ':hover': colors.textSecondary },
    backgroundColor: 'transparent',
    borderWidth: 0,
    borderRadius: radii.sm,
    cursor: 'pointer',
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: 2,
  },
})
