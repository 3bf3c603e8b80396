/*
 * Draws a citation's number as a small link to its source, with a preview card that shows the
 * page's title, its host and the cited text. `ChatMarkdownLink` puts it in place of a markdown
 * link whose number has a matching source.
 */
import * as stylex from '@stylexjs/stylex'
import { PreviewCard, PreviewCardTrigger } from '~/ui/preview-card/PreviewCard.tsx'
import { colors, fonts, radii, shadows, spacing } from '~/ui/tokens.stylex'
import type { CitationRef } from '../citations.ts'
import { LinkPreviewCard, WebPageSummary } from './LinkPreviewCard.tsx'

/** The number of a source inside the text that rests on it. */
export function CitationMarker({ citationRef: { number, source, title, citedText } }: { citationRef: CitationRef }) {
  return (
    <PreviewCard>
      <PreviewCardTrigger
        href={source}
        target="_blank"
        rel="noreferrer"
        // Not drawn as a link of the text.
        data-md-plain=""
        {...stylex.props(styles.marker)}
      >
        {number}
      </PreviewCardTrigger>
      <LinkPreviewCard>
        <WebPageSummary address={source} title={title} detail={citedText} />
      </LinkPreviewCard>
    </PreviewCard>
  )
}

/**
 * The minimum width equals the height, so a short number doesn't become narrower than it is high,
 * while a longer one widens the pill. Font, size and line height are set here because the marker
 * would otherwise take them from the surrounding text.
 */
const styles = stylex.create({
  marker: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    boxSizing: 'border-box',
    minWidth: 18,
    height: 18,
    marginInlineStart: spacing.half,
    paddingInline: spacing.xs,
    verticalAlign: 'text-top',
    fontFamily: fonts.fontSans,
    fontSize: 11,
    fontWeight: 500,
    lineHeight: 1,
    fontVariantNumeric: 'tabular-nums',
    textDecorationLine: 'none',
    borderRadius: radii.full,
    color: { default: colors.textSecondary, ':hover': colors.textPrimary },
    backgroundColor: { default: colors.bgMuted, ':hover': colors.bgActive },
    outline: 'none',
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
})
