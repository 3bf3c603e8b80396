/*
 * Styles a link inside a sentence, while the caller decides which element it is.
 */
import type { ReactElement, ReactNode } from 'react'
import { useRender } from '@base-ui/react/use-render'
import * as stylex from '@stylexjs/stylex'
import { colors, radii, shadows } from '~/ui/tokens.stylex'

/** Makes the link to an app path; the feeds know nothing of navigation. */
export type RenderLink = (path: string) => ReactElement

/**
 * `useRender` merges the children and styles into the given element, so an anchor passed in keeps
 * its `href` and gets its words here.
 */
export const ActivityInlineLink = ({ render, children }: { render: ReactElement; children: ReactNode }) =>
  useRender({ render, props: { children, ...stylex.props(styles.link) } })

const styles = stylex.create({
  link: {
    color: colors.textPrimary,
    fontWeight: 500,
    textDecorationLine: { default: 'none', ':hover': 'underline' },
    borderRadius: radii.xs,
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
})
