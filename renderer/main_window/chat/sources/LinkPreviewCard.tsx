/*
 * Provides the popup and the content for previews of web links, which citation markers and the
 * pages of a search share. The two are separate, so a caller places `WebPageSummary` inside
 * `LinkPreviewCard` itself.
 */
import * as stylex from '@stylexjs/stylex'
import { PreviewCardPopup, type PreviewCardPopupProps } from '~/ui/preview-card/PreviewCard.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { sourceHostname } from '../citations.ts'

export type LinkPreviewCardProps = PreviewCardPopupProps

/** What is known of a web page, over the link to it. */
export function LinkPreviewCard({ side = 'top', style, ...others }: LinkPreviewCardProps) {
  // The caller's style comes last and wins over the card's own where both set the same property.
  return <PreviewCardPopup side={side} {...others} style={[styles.card, style]} />
}

interface WebPageSummaryProps {
  address: string
  title: string | null | undefined
  /** Something more about it, such as its age or the text that is cited. */
  detail?: string | null
}

export function WebPageSummary({ address, title, detail }: WebPageSummaryProps) {
  // Also serves as the heading when the title is null, undefined or empty.
  const host = sourceHostname(address)
  return (
    <>
      <Text variant="label2" numberOfLines={3}>
        {title || host}
      </Text>
      <Text variant="body3" color="textTertiary" truncate>
        {host}
      </Text>
      {detail && (
        <Text variant="body3" color="textSecondary" numberOfLines={3}>
          {detail}
        </Text>
      )}
    </>
  )
}

/**
 * The minimum gives way in a narrow space: with 150px available it is 150px, with 500px it is
 * 200px.
 */
const styles = stylex.create({
  card: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.xs,
    boxSizing: 'border-box',
    width: 'max-content',
    minWidth: 'min(200px, var(--available-width))',
  },
})
