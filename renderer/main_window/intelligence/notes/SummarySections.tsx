/*
 * Renders the summary's sections one below the other, each with a heading and markdown text. The
 * element ids come from `sectionAnchorId`. While a summary is being written, its sections are
 * rendered again and again, so each block is memoized.
 */
import { memo } from 'react'
import type { SummarySection } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { MarkdownView, type MarkdownViewProps } from '~/ui/markdown/MarkdownView.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { ASSISTANT_MARKDOWN } from '../../core/assistantMarkdown.tsx'
import { sectionAnchorId } from './summarySections.ts'

/** Keep both the same between renders. */
export type SummaryMarkdownProps = {
  markdownComponents?: MarkdownViewProps['components']
  markdownPlugins?: MarkdownViewProps['markdownPlugins']
}

export type SummarySectionsProps = SummaryMarkdownProps & {
  sections: readonly SummarySection[]
  /** They are being written. */
  isAnimating: boolean
}

/**
 * The id is built from the title and may change while the title grows. The index key stays, so the
 * block is updated in place and not mounted anew.
 */
export const SummarySections = ({ sections, ...others }: SummarySectionsProps) => (
  <Column gap="xl3">
    {sections.map((section, index) => (
      // oxlint-disable-next-line react/no-array-index-key -- the title grows while it is being written
      <SectionBlock key={index} id={sectionAnchorId(section, index)} section={section} {...others} />
    ))}
  </Column>
)

type SectionBlockProps = Omit<SummarySectionsProps, 'sections'> & { id: string; section: SummarySection }

/**
 * `memo` compares props by identity. A new components object or plugin list at each render would
 * make every section render its markdown again. The default is a module constant and does no harm.
 */
const SectionBlock = memo(function SectionBlock({
  id,
  section: { title, content },
  isAnimating,
  markdownComponents = ASSISTANT_MARKDOWN,
  markdownPlugins,
}: SectionBlockProps) {
  return (
    <Column id={id} gap="md">
      <Text as="h2" variant="heading3" color="textPrimary">
        {title}
      </Text>
      <MarkdownView
        variant="prose"
        size="lg"
        streaming={isAnimating}
        isAnimating={isAnimating}
        components={markdownComponents}
        markdownPlugins={markdownPlugins}
      >
        {content}
      </MarkdownView>
    </Column>
  )
})
