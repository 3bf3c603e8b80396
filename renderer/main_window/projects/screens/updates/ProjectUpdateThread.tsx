/*
 * Draws one report with its text, a button for its replies and, once opened, the replies and a
 * composer for another. Editing swaps the view for a composer in the same place. Both states live
 * in the thread, which tells its owner when either is on, so that the owner can keep it mounted.
 * Saving an edit sends only what differs from the report as it was when editing began.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { plural } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import { ChatCircleIcon } from '@phosphor-icons/react/ChatCircle'
import * as stylex from '@stylexjs/stylex'
import type { Comment, Project, ProjectUpdate } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { CommentComposer } from '../../../tasks/comments/CommentComposer.tsx'
import { commentChanges } from '../../../tasks/comments/CommentItem.tsx'
import { CommentReplies } from '../../../tasks/comments/CommentReplies.tsx'
import { useReplyCount } from '../../../tasks/comments/useCommentRepliesQuery.ts'
import { useCreateProjectUpdateCommentMutation, useUpdateProjectUpdateMutation } from '../../projectUpdateMutations.ts'
import { ProjectUpdateComposer, type ProjectUpdateInput } from './ProjectUpdateComposer.tsx'
import { ProjectUpdateView } from './ProjectUpdateView.tsx'

/**
 * The count and the list both take this, so they ask for pages of the same size.
 */
const REPLIES_PER_PAGE = 20

interface ProjectUpdateEntryProps {
  project: Project
  update: ProjectUpdate
  /** Told whether it is being changed or answered. */
  onUseChange?: (isInUse: boolean) => void
}

/** One report, also in the history. Its text is a comment; without one there is nothing to show. */
export const ProjectUpdateEntry = (props: ProjectUpdateEntryProps) =>
  props.update.comment && <ProjectUpdateThread {...props} comment={props.update.comment} />

/**
 * The entry has already checked the comment, so everything below can rely on there being one.
 */
type ThreadProps = ProjectUpdateEntryProps & { comment: Comment }

function ProjectUpdateThread({ project, update, comment, onUseChange }: ThreadProps) {
  const { t } = useLingui()
  // Independent of each other: a report can be edited while its replies are open. Both are lost
  // when the thread unmounts.
  const [editing, setEditing] = useState(false)
  const [repliesOpen, setRepliesOpen] = useState(false)
  const isInUse = editing || repliesOpen
  // Reads the newest callback without making it a dependency. The owner passes a new function on
  // each render and sets state when called, so an effect that depended on it would run and render
  // without end.
  const reportUse = useEffectEvent(() => onUseChange?.(isInUse))
  // Also runs on mount, where it reports false; for an owner that keeps a list of ids, that merely
  // takes out one that isn't in use.
  useEffect(() => reportUse(), [isInUse])
  const { ref, replyCount: total } = useReplyCount(comment, { page_size: REPLIES_PER_PAGE }, repliesOpen)
  // With replies the button shows just their number, so the label spells it out for screen
  // readers. At 0 the label is undefined and the visible word names the button.
  return (
    <Column ref={ref} gap="md">
      {editing ? (
        <ProjectUpdateEditor {...{ project, update, comment }} onDone={() => setEditing(false)} />
      ) : (
        <ProjectUpdateView update={update} comment={comment} onEdit={() => setEditing(true)} />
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

function ProjectUpdateEditor({ project, update, comment, onDone }: ProjectUpdateEditorProps) {
  const { t } = useLingui()
  // The cached ones show a change before it is accepted, and what a colleague has changed since isn't to be put back.
  const [before] = useState({ update, comment })
  const { mutateAsync } = useUpdateProjectUpdateMutation(project, update)

  // Builds a partial change. If only the health was switched, commentChanges should come back
  // without keys, and the body is { health } alone. Spreading false adds nothing, so an unchanged
  // part is absent rather than sent with its old value.
  async function save({ health, ...submission }: ProjectUpdateInput) {
    const content = commentChanges(before.comment, submission)
    const body = {
      ...(Object.keys(content).length > 0 && { content }),
      ...(health !== before.update.health && { health }),
    }
    const path = { workspace_id: project.workspace_id, project_update_id: update.id }
    // When nothing has changed no request is made, and the promise resolves just as after a
    // successful save. A failed request rejects it, which reaches the composer.
    if (Object.keys(body).length > 0) await mutateAsync({ path, body })
  }

  // The draft key starts with "edit:" and the one for replies with "comment:", so the two drafts
  // stay apart when both composers are open. The health being chosen is kept under this key too.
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
      onSubmit={save}
      onClose={onDone}
    />
  )
}

/**
 * Replies go to the report's own path by the id of the update, while the mutation is set up with
 * the id of the comment that they answer. No onClose is given: this composer goes away when the
 * replies are folded.
 */
function ProjectUpdateReplyComposer({ project, update, comment }: ThreadProps) {
  const { workspace_id } = project
  const { mutateAsync } = useCreateProjectUpdateCommentMutation(project, comment.id)
  return (
    <CommentComposer
      workspaceId={workspace_id}
      // oxlint-disable-next-line jsx-a11y/no-autofocus -- who opens the replies comes to write one
      autoFocus
      draftKey={`comment:${update.id}`}
      onSubmit={({ body, addedAttachments: attachments }) =>
        mutateAsync({ path: { workspace_id, project_update_id: update.id }, body: { body, attachments } })
      }
    />
  )
}

// Its icon stands in line with the text above.
const styles = stylex.create({ replies: { marginInlineStart: `calc(-1 * ${spacing.md})` } })
