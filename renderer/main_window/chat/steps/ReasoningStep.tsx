/*
 * Renders a thought as small, muted markdown with the chat's links. Where no `ChatMarkdownRun`
 * surrounds it, the list of sources is empty and citation links stay ordinary links.
 */
import * as stylex from '@stylexjs/stylex'
import { MarkdownView } from '~/ui/markdown/MarkdownView.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import { CHAT_MARKDOWN } from '../sources/ChatMarkdownRun.tsx'

/** What the assistant thought on its way to the answer. */
export function ReasoningStep({ children }: { children: string }) {
  return (
    <MarkdownView variant="transparent" size="sm" components={CHAT_MARKDOWN} style={styles.text}>
      {children}
    </MarkdownView>
  )
}

const styles = stylex.create({ text: { marginBlock: spacing.xs, color: colors.textTertiary } })
