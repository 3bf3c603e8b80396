/*
 * Puts a project's latest report under a caption, with a button that opens a composer for the next
 * one. The project carries only a summary of that report here, so its id goes to a child that
 * queries the whole of it. Entries tell the section when they are being edited or answered, and it
 * keeps a list of those ids beside the latest one. The composer opens and closes by a single state
 * value, which also says which button was pressed.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import * as stylex from '@stylexjs/stylex'
import type { Id, Project } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useCaptureOnRender } from '../../../core/analytics/useAnalytics.ts'
import { TextsLeftHere } from '../../../core/drafts/LeftTexts.tsx'
import { useProjectUpdateQuery } from '../../projectQueries.ts'
import { useCreateProjectUpdateMutation } from '../../projectUpdateMutations.ts'
import { SectionCaption } from '../SectionCaption.tsx'
import { ProjectUpdateComposer } from './ProjectUpdateComposer.tsx'
import { ProjectUpdateEntry } from './ProjectUpdateThread.tsx'

/** What opened the composer, for analytics. */
type ComposeSource = 'default' | 'empty_state'

/** How the project is doing, and where its next report is written. */
export function LatestUpdateSection({ project }: { project: Project }) {
  const { t } = useLingui()
  // Null means that the composer is closed. Both buttons ask for null, so neither shows while a
  // report is being written.
  const [source, setSource] = useState<ComposeSource | null>(null)
  // One that is being changed or answered stays when a colleague posts a newer one or deletes it.
  const [used, setUsed] = useState<Id[]>([])
  const { latest_update } = project
  // The latest comes first, and the Set drops its second mention when it is also in use. With 7 as
  // the latest and in use, this is [7]; when 9 is posted it becomes [9, 7]. The entry of 7 keeps
  // its key and so its open editor, until it reports that it is no longer used.
  const shown = [...new Set([...(latest_update ? [latest_update.id] : []), ...used])]
  const openButton = (label: string, from: ComposeSource) => (
    <Button variant="ghost" size="sm" Icon={PencilSimpleIcon} onClick={() => setSource(from)}>
      {label}
    </Button>
  )
  return (
    <Column gap="md">
      <SectionCaption title={t`Latest update`}>
        {latest_update && !source && openButton(t`New update`, 'default')}
      </SectionCaption>
      {source && <NewProjectUpdateComposer project={project} source={source} onDone={() => setSource(null)} />}
      <TextsLeftHere />
      {shown.map((id) => (
        <LatestUpdate
          key={id}
          project={project}
          updateId={id}
          onUseChange={(isInUse) =>
            setUsed((ids) => [...(isInUse ? [id] : []), ...ids.filter((other) => other !== id)])
          }
        />
      ))}
      {!latest_update && !source && <Row style={styles.first}>{openButton(t`Write first update`, 'empty_state')}</Row>}
    </Column>
  )
}

interface LatestUpdateProps {
  project: Project
  updateId: Id
  onUseChange: (isInUse: boolean) => void
}

/**
 * Data is looked at before the error, so a report that is there stays on screen whatever the error
 * says. The error state is left for a query that has ended without data.
 */
function LatestUpdate({ project, updateId, onUseChange }: LatestUpdateProps) {
  const { t } = useLingui()
  const { data: update, error, isPending } = useProjectUpdateQuery(project.workspace_id, updateId)
  if (update) return <ProjectUpdateEntry {...{ project, update, onUseChange }} />
  if (isPending) return null
  return <LoadErrorState title={t`Couldn't load project update`} error={error} />
}

interface NewProjectUpdateComposerProps {
  project: Project
  source: ComposeSource
  onDone: () => void
}

export function NewProjectUpdateComposer({ project, source, onDone }: NewProjectUpdateComposerProps) {
  const { workspace_id, id: project_id, latest_update } = project
  // An ordinary opening is captured without properties; only the one from the empty state names
  // its source.
  useCaptureOnRender('project_update:compose_open', () => (source === 'default' ? {} : { source }), [source])
  const { mutateAsync } = useCreateProjectUpdateMutation(project)
  // The draft key holds the project's id, so text begun for one project doesn't turn up in
  // another. Health starts from the latest report; without one it is undefined, and the composer
  // falls back to its own default.
  return (
    <ProjectUpdateComposer
      workspaceId={workspace_id}
      draftKey={`project-update:${project_id}`}
      initialHealth={latest_update?.health}
      // oxlint-disable-next-line jsx-a11y/no-autofocus -- who opens it comes to write
      autoFocus
      onSubmit={({ health, body, addedAttachments: attachments }) =>
        mutateAsync({ path: { workspace_id, project_id }, body: { content: { body, attachments }, health } })
      }
      onClose={onDone}
    />
  )
}

// Its icon stands in line with the caption.
const styles = stylex.create({ first: { marginInlineStart: `calc(-1 * ${spacing.md})` } })
