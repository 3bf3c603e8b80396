/*
 * Lays out the two bars at the top of a page: a header that keeps to one row, and a toolbar whose
 * groups may wrap. Both are plain flex boxes without state, and the groups inside them share one
 * base style. Neither bar shrinks when the page is short, so the content below has to give way.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { colors, sizes, spacing } from '../tokens.stylex'

type BoxProps = Styled<ComponentPropsWithRef<'div'>>

export function AppLayoutHeader({ style, ...others }: Styled<ComponentPropsWithRef<'header'>>) {
  return <header {...others} {...stylex.props(styles.header, style)} />
}

/**
 * Does not shrink, so when room is short the title beside it has to.
 */
export function AppLayoutHeaderActions({ style, ...others }: BoxProps) {
  return <div {...others} {...stylex.props(styles.group, styles.actions, style)} />
}

/** Stands under the header; its groups wrap onto further lines when the page is narrow. */
export function AppLayoutToolbar({ style, ...others }: BoxProps) {
  return <div {...others} {...stylex.props(styles.toolbar, style)} />
}

export function AppLayoutToolbarLeading({ style, ...others }: BoxProps) {
  return <div {...others} {...stylex.props(styles.group, styles.wrapping, style)} />
}

/**
 * The automatic margin keeps it at the end when it stands alone or has wrapped onto its own line,
 * where `space-between` would put a single group at the start.
 */
export function AppLayoutToolbarTrailing({ style, ...others }: BoxProps) {
  return <div {...others} {...stylex.props(styles.group, styles.wrapping, styles.end, style)} />
}

/**
 * The header is `sticky` with a `zIndex` and a background, so content that scrolls beneath it is
 * covered. That matters only where it shares a scroller with the content. It has a `minHeight`
 * instead of a fixed height, so taller content can stretch it.
 */
const styles = stylex.create({
  header: {
    position: 'sticky',
    top: 0,
    zIndex: 1,
    display: 'flex',
    alignItems: 'center',
    flexShrink: 0,
    gap: spacing.lg,
    minHeight: sizes.headerHeight,
    paddingInline: spacing.md,
    borderBottomWidth: 1,
    borderBottomStyle: 'solid',
    borderBottomColor: colors.borderSubtle,
    backgroundColor: colors.bgBase,
  },
  toolbar: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'space-between',
    flexWrap: 'wrap',
    flexShrink: 0,
    gap: spacing.md,
    paddingBlock: spacing.sm,
    paddingInline: spacing.lg,
    borderBottomWidth: 1,
    borderBottomStyle: 'solid',
    borderBottomColor: colors.borderSubtle,
  },
  group: { display: 'flex', alignItems: 'center', gap: spacing.xs },
  wrapping: { flexWrap: 'wrap' },
  actions: { flexShrink: 0, marginInlineStart: 'auto' },
  end: { marginInlineStart: 'auto' },
})
