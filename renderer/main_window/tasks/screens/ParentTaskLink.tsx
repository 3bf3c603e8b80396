/*
 * Shows which task a subtask belongs to: a caption, a link to the parent with its status, key and
 * title, and the progress of the parent's subtasks next to it. All of it comes from the given
 * parent, and nothing is loaded here.
 */
import { Trans } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { ParentTask } from '~/api/index.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { typographyStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { taskPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { StatusCategoryIcon } from '../fields/StatusCategoryIcon.tsx'
import { SubtaskProgress } from '../SubtaskProgress.tsx'

export const ParentTaskLink = ({ parent }: { parent: ParentTask }) => (
  <Row align="center" gap="md">
    <Text variant="body3" color="textSecondary" style={styles.label}>
      <Trans>Subtask of</Trans>
    </Text>
    <AppLink href={taskPath(parent)} {...stylex.props(typographyStyles.body3, styles.link)}>
      <StatusCategoryIcon category={parent.status.category} />
      <Text color="textSecondary">{parent.key}</Text>
      <Text color="textPrimary" truncate>
        {parent.title}
      </Text>
    </AppLink>
    <SubtaskProgress task={parent} />
  </Row>
)

/**
 * In a narrow row the title gives way: the caption keeps its width, while a minWidth of 0 lets the
 * link become narrower than its content, without which the title would not be truncated.
 */
const styles = stylex.create({
  label: { flexShrink: 0 },
  link: {
    display: 'inline-flex',
    alignItems: 'center',
    gap: spacing.sm,
    minWidth: 0,
    paddingBlock: spacing.half,
    paddingInline: spacing.md,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.full,
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover },
    whiteSpace: 'nowrap',
    textDecorationLine: 'none',
  },
})
