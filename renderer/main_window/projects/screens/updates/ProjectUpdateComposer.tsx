/*
 * Adds a choice of health to the comment composer, and joins it to the text and attachments on
 * submit. The health is state kept under the same draft key as the text.
 */
import { useLingui } from '@lingui/react/macro'
import type { ProjectHealth } from '~/api/index.ts'
import { useKeptState } from '../../../core/useKeptState.ts'
import {
  CommentComposer,
  type CommentComposerProps,
  type CommentSubmission,
} from '../../../tasks/comments/CommentComposer.tsx'
import { ProjectHealthSelect } from '../../ProjectHealthSelect.tsx'

export interface ProjectUpdateInput extends CommentSubmission {
  health: ProjectHealth
}

export interface ProjectUpdateComposerProps extends Omit<CommentComposerProps, 'onSubmit' | 'onClose'> {
  onSubmit: (input: ProjectUpdateInput) => Promise<unknown>
  onClose: () => void
  initialHealth?: ProjectHealth
}

/** Writes a status report, or a change of one. */
export function ProjectUpdateComposer(props: ProjectUpdateComposerProps) {
  const { onSubmit, onClose, initialHealth = 'on_track', ...composer } = props
  const { t } = useLingui()
  const { state: health, change, forget } = useKeptState('project-health', composer.draftKey, initialHealth, true)
  // Order matters around the spread: a caller may replace the submit label and sentByKey, as the
  // editor does with "Save", but not what comes after it.
  return (
    <CommentComposer
      submitLabel={t`Post update`}
      sentByKey={false}
      {...composer}
      header={
        <div>
          <ProjectHealthSelect value={health} onValueChange={(next) => change(() => next)} />
        </div>
      }
      placeholder={t`Write an update…`}
      failureTitle={t`Couldn't save project update`}
      onSubmit={(submission) => onSubmit({ ...submission, health })}
      onClose={() => {
        // The kept health is dropped before the owner hears of the close, so the next opening
        // starts from initialHealth.
        forget()
        onClose()
      }}
    />
  )
}
