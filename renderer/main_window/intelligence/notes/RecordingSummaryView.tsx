import { ASSISTANT_MARKDOWN } from '../../core/assistantMarkdown.tsx'
import { EntitySummaryView } from './EntitySummaryView.tsx'
import { TimestampLink } from './TimestampLink.tsx'
import { timestampLinksPlugin } from './timestampLinks.ts'

const markdownComponents = { ...ASSISTANT_MARKDOWN, a: TimestampLink }
const markdownPlugins = [timestampLinksPlugin]

/** The summary on a recording's page, whose times move the player. */
export const RecordingSummaryView = () => <EntitySummaryView {...{ markdownComponents, markdownPlugins }} />
