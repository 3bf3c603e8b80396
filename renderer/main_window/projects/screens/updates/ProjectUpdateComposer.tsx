import { useLingui } from '@lingui/react/macro'
import type { ProjectHealth, Timestamp } from '~/api/index.ts'
import { useKeptState } from '../../../core/useKeptState.ts'
import {
  CommentComposer,
  type CommentComposerProps,
  type CommentSubmission,
  type SubmissionDone,
} from '../../../tasks/comments/CommentComposer.tsx'
import { ProjectHealthSelect } from '../../ProjectHealthSelect.tsx'

export interface ProjectUpdateInput extends CommentSubmission {
  health: ProjectHealth
}

export interface ProjectUpdateComposerProps extends Omit<
  CommentComposerProps,
  'onSubmit' | 'onCancel' | 'isStored' | 'placeholder' | 'failureTitle' | 'header'
> {
  onSubmit: (input: ProjectUpdateInput, done: SubmissionDone) => void
  onCancel: () => void
  isStored?: (update: Pick<ProjectUpdateInput, 'body' | 'health'>, sentAt: Timestamp) => Promise<boolean>
  initialHealth?: ProjectHealth
}

/** Writes a status report, or a change of one. */
export function ProjectUpdateComposer(props: ProjectUpdateComposerProps) {
  const { onSubmit, onCancel, isStored, initialHealth = 'on_track', ...composer } = props
  const { t } = useLingui()
  const { state: health, change, forget } = useKeptState('project-health', composer.draftKey, initialHealth, true)
  return (
    <CommentComposer
      submitLabel={t`Post update`}
      sentByKey={false}
      {...composer}
      header={
        <div>
          <ProjectHealthSelect
            value={health}
            onValueChange={(next) => change(() => next)}
            disabled={composer.isPending}
          />
        </div>
      }
      placeholder={t`Write an update…`}
      failureTitle={t`Couldn't save project update`}
      isStored={isStored && ((body, sentAt) => isStored({ body, health }, sentAt))}
      onSubmit={(submission, done) =>
        onSubmit({ ...submission, health }, (error) => {
          if (error === undefined) forget()
          done(error)
        })
      }
      onCancel={() => {
        forget()
        onCancel()
      }}
    />
  )
}
