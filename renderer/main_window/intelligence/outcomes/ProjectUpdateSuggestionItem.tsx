/*
 * Shows a proposed project update as a card under the name of its project, with a dialog for
 * publishing it. The item joins the two: useAcceptance gives it the buttons, which it hands to the
 * row, and the props, which it spreads on the dialog. The row itself only draws, and the state of
 * the suggestion picks its style.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { ProjectUpdateSuggestion } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import * as stylex from '@stylexjs/stylex'
import { spacing } from '~/ui/tokens.stylex'
import { projectPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { ProjectUpdateCard } from '../../projects/ProjectUpdateCard.tsx'
import { PublishProjectUpdateForm } from './PublishProjectUpdateForm.tsx'
import { rowStateStyles } from './rowState.ts'
import { useAcceptance } from './useAcceptance.tsx'

/** A published one stays as it was proposed, and nothing more can be done with it. */
export function ProjectUpdateSuggestionItem({ suggestion }: { suggestion: ProjectUpdateSuggestion }) {
  const { t } = useLingui()
  // Unlike the other suggestions, this has no create or update variant, so a single title and form
  // will do.
  const { actions, dialog } = useAcceptance(suggestion, t`Publish update`)
  return (
    <>
      <ProjectUpdateSuggestionRow suggestion={suggestion} actions={actions} />
      <RequestDialog {...dialog}>
        <PublishProjectUpdateForm suggestion={suggestion} />
      </RequestDialog>
    </>
  )
}

interface ProjectUpdateSuggestionRowProps {
  suggestion: ProjectUpdateSuggestion
  actions?: ReactNode
}

const ProjectUpdateSuggestionRow = ({ suggestion, actions }: ProjectUpdateSuggestionRowProps) => {
  // Without a health the card shows 'on_track', and without content an empty body. The project can
  // be missing too, in which case the name above the card is left out.
  const { project, health, content, state } = suggestion
  return (
    <Column gap="xs" style={[styles.row, rowStateStyles[state]]}>
      {project && (
        <Text
          as={AppLink}
          href={projectPath(project)}
          variant="label2"
          color="textPrimary"
          truncate
          interactive
          style={styles.project}
        >
          {project.name}
        </Text>
      )}
      <ProjectUpdateCard
        compact
        health={health ?? 'on_track'}
        body={content ?? ''}
        actions={actions && <Row gap="xs">{actions}</Row>}
      />
    </Column>
  )
}

/**
 * Aligning the name to the start stops the column from stretching it, so only the text itself is a
 * link. The maximum width lets a long name be cut off inside the row.
 */
const styles = stylex.create({
  row: { paddingBlock: spacing.xs, paddingInline: spacing.md },
  project: { alignSelf: 'start', maxWidth: '100%', textDecorationLine: 'none' },
})
