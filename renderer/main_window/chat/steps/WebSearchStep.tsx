/*
 * Shows a web search as a step row, followed by a chip for each distinct page once the result
 * brings sources. A chip names the page's host and, if the address can be a link, opens the page
 * and previews its title and age.
 */
import * as stylex from '@stylexjs/stylex'
import type { ToolPart, WebSource } from '~/api/index.ts'
import { PreviewCard, PreviewCardTrigger } from '~/ui/preview-card/PreviewCard.tsx'
import { typographyStyles } from '~/ui/scales.ts'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { isWebAddress } from '../../core/webAddress.ts'
import { sourceHostname } from '../citations.ts'
import { LinkPreviewCard, WebPageSummary } from '../sources/LinkPreviewCard.tsx'
import { ChatStepRow } from './ChatStepRow.tsx'
import { toolStepStatus } from './toolStepStatus.ts'

export type WebSearchStepProps = Pick<ToolPart, 'call' | 'result' | 'label'>

/** A web search with the pages that it found. */
export function WebSearchStep({ call, result, label }: WebSearchStepProps) {
  // Without a result, or with one of another type, the list is empty and the row stands alone.
  const found = result?.result?.type === 'web_search' ? (result.result.sources as WebSource[]) : []
  // Keeps the first source for each URL, in the order found: a, b, a gives a and b, with the title
  // of the first a. The URLs serve as React keys below, so they must be unique.
  const pages = new Map<string, WebSource>()
  for (const source of found) if (!pages.has(source.url)) pages.set(source.url, source)
  // A call can fail without leaving a result. `toolStepStatus` would take that for a running step
  // and the spinner would stay. Once there is a result, its own status decides.
  const status = !result && call.status === 'failed' ? 'error' : toolStepStatus(result)
  return (
    <div {...stylex.props(styles.step)}>
      <ChatStepRow status={status}>{label}</ChatStepRow>
      {pages.size > 0 && (
        <div {...stylex.props(styles.pages)}>
          {[...pages.values()].map((source) => (
            <WebSourceChip key={source.url} source={source} />
          ))}
        </div>
      )}
    </div>
  )
}

export function WebSourceChip({ source: { url, title, page_age } }: { source: WebSource }) {
  const host = sourceHostname(url)
  const look = stylex.props(typographyStyles.caption, styles.chip)
  // An address that can't be a link still shows where the source is from, but without a card.
  if (!isWebAddress(url)) return <span {...look}>{host}</span>
  return (
    <PreviewCard>
      <PreviewCardTrigger
        href={url}
        target="_blank"
        rel="noreferrer"
        {...stylex.props(typographyStyles.caption, styles.chip, styles.link)}
      >
        {host}
      </PreviewCardTrigger>
      <LinkPreviewCard>
        <WebPageSummary address={url} title={title} detail={page_age} />
      </LinkPreviewCard>
    </PreviewCard>
  )
}

const styles = stylex.create({
  step: { display: 'flex', flexDirection: 'column', gap: spacing.sm },
  pages: { display: 'flex', flexWrap: 'wrap', gap: spacing.xs, paddingInlineStart: 22 },
  chip: {
    maxWidth: 200,
    paddingBlock: spacing.half,
    paddingInline: spacing.md,
    overflow: 'hidden',
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
    borderRadius: radii.full,
    backgroundColor: colors.bgMuted,
    color: colors.textSecondary,
  },
  link: {
    textDecorationLine: 'none',
    backgroundColor: { default: colors.bgMuted, ':hover': colors.bgActive },
    outline: 'none',
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
})
