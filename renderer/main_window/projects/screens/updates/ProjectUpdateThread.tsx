import { useState } from 'react'
import { plural } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import { ChatCircleIcon } from '@phosphor-icons/react/ChatCircle'
import * as stylex from '@stylexjs/stylex'
import type { Comment, Project, ProjectUpdate, ProjectUpdateChange } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { spacing } from '~/ui/tokens.stylex'
import {
  CommentComposer,
  type CommentSubmission,
  type SubmissionDone,
} from '../../../tasks/comments/CommentComposer.tsx'
import { CommentReplies } from '../../../tasks/comments/CommentReplies.tsx'
import { useReplyCount } from '../../../tasks/comments/useCommentRepliesQuery.ts'
import { useCreateProjectUpdateCommentMutation, useUpdateProjectUpdateMutation } from '../../projectUpdateMutations.ts'
import { ProjectUpdateComposer, type ProjectUpdateInput } from './ProjectUpdateComposer.tsx'
import { ProjectUpdateView } from './ProjectUpdateView.tsx'

const REPLIES_PER_PAGE = 20

interface ProjectUpdateEntryProps {
  project: Project
  update: ProjectUpdate
  onEditingChange?: (isEditing: boolean) => void
}

/** One report, also in the history. Its text is a comment; without one there is nothing to show. */
export const ProjectUpdateEntry = (props: ProjectUpdateEntryProps) =>
  props.update.comment && <ProjectUpdateThread {...props} comment={props.update.comment} />

type ThreadProps = ProjectUpdateEntryProps & { comment: Comment }

function ProjectUpdateThread({ project, update, comment, onEditingChange }: ThreadProps) {
  const { t } = useLingui()
  const [editing, setEditing] = useState(false)
  const changeEditing = (next: boolean) => {
    setEditing(next)
    onEditingChange?.(next)
  }
  const [repliesOpen, setRepliesOpen] = useState(false)
  const { ref, replyCount: total } = useReplyCount(comment, { page_size: REPLIES_PER_PAGE }, repliesOpen)
  return (
    <Column ref={ref} gap="md">
      {editing ? (
        <ProjectUpdateEditor {...{ project, update, comment }} onDone={() => changeEditing(false)} />
      ) : (
        <ProjectUpdateView update={update} comment={comment} onEdit={() => changeEditing(true)} />
      )}
      <Row>
        <Button
          variant="ghost"
          size="sm"
          Icon={ChatCircleIcon}
          aria-expanded={repliesOpen}
          aria-label={total > 0 ? t`${plural(total, { one: '# reply', other: '# replies' })}` : undefined}
          style={styles.replies}
          onClick={() => setRepliesOpen(!repliesOpen)}
        >
          {total > 0 ? total : t`Comment`}
        </Button>
      </Row>
      {repliesOpen && (
        <Column gap="xl">
          <CommentReplies parentComment={comment} pageSize={REPLIES_PER_PAGE} />
          <ProjectUpdateReplyComposer {...{ project, update, comment }} />
        </Column>
      )}
    </Column>
  )
}

interface ProjectUpdateEditorProps extends ThreadProps {
  onDone: () => void
}

function changesOf(update: ProjectUpdate, comment: Comment, input: ProjectUpdateInput): ProjectUpdateChange {
  const content = {
    ...(input.body !== comment.body.trim() && { body: input.body }),
    ...(input.addedAttachments.length > 0 && { linking_attachments: input.addedAttachments }),
    ...(input.removedAttachmentIds.length > 0 && { unlinking_attachment_ids: input.removedAttachmentIds }),
  }
  return {
    ...(Object.keys(content).length > 0 && { content }),
    ...(input.health !== update.health && { health: input.health }),
  }
}

function ProjectUpdateEditor({ project, update, comment, onDone }: ProjectUpdateEditorProps) {
  const { t } = useLingui()
  // The cached ones show a change before it is accepted, and what a colleague has changed since isn't to be put back.
  const [before] = useState({ update, comment })
  const { mutateAsync, isPending } = useUpdateProjectUpdateMutation(project, update)

  async function save(input: ProjectUpdateInput, done: SubmissionDone) {
    const body = changesOf(before.update, before.comment, input)
    const path = { workspace_id: project.workspace_id, project_update_id: update.id }
    try {
      if (Object.keys(body).length > 0) await mutateAsync({ path, body })
    } catch (error) {
      done(error)
      return
    }
    done()
    onDone()
  }

  return (
    <ProjectUpdateComposer
      workspaceId={project.workspace_id}
      initialBody={before.comment.body}
      initialHealth={before.update.health}
      initialAttachments={comment.attachments}
      draftKey={`edit:${comment.id}`}
      imagesAsLinks={update.is_ai}
      submitLabel={t`Save`}
      // oxlint-disable-next-line jsx-a11y/no-autofocus -- who presses "Edit" comes to write
      autoFocus
      isPending={isPending}
      onSubmit={(input, done) => void save(input, done)}
      onCancel={onDone}
    />
  )
}

function ProjectUpdateReplyComposer({ project, update, comment }: ThreadProps) {
  const { workspace_id } = project
  const { mutateAsync, isPending } = useCreateProjectUpdateCommentMutation(project, comment.id)
  const send = ({ body, addedAttachments: attachments }: CommentSubmission, done: SubmissionDone) =>
    mutateAsync({ path: { workspace_id, project_update_id: update.id }, body: { body, attachments } }).then(
      () => done(),
      done,
    )
  return (
    <CommentComposer
      workspaceId={workspace_id}
      // oxlint-disable-next-line jsx-a11y/no-autofocus -- who opens the replies comes to write one
      autoFocus
      isPending={isPending}
      draftKey={`comment:${update.id}`}
      onSubmit={(submission, done) => void send(submission, done)}
    />
  )
}

// Its icon stands in line with the text above.
const styles = stylex.create({ replies: { marginInlineStart: `calc(-1 * ${spacing.md})` } })
