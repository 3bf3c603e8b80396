/*
 * Reads, edits and saves the note of one entity. The exported component only sets a key, so
 * another workspace or entity mounts a new `Note` with fresh state. `Note` holds the editor back
 * until a read made since mounting has succeeded, then gives `KeptMarkdown` the stored text and
 * the two functions of `useStoredNote`, with which it reads the note again and saves it.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import type { SavedMarkdownProps } from '~/ui/field/SavedMarkdown.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { FOLLOWED } from '../core/query/lostAccess.ts'
import { useReadNow } from '../core/query/useReadNow.ts'
import { KeptMarkdown, type KeptMarkdownProps } from '../core/drafts/KeptMarkdown.tsx'
import { useUpsertEntityNoteMutation } from './entityMutations.ts'
import { useEntityNote } from './entityQueries.ts'

const NOTE_AUTOSAVE_DELAY_MS = 1000

export type NoteEditorVariant = 'page' | 'rail' | 'canvas'
/**
 * The loading panel takes its `minHeight` from here as well: a rail is at least 96 high both
 * before and after the note arrives.
 */
const NOTE_EDITOR_VARIANTS: Record<NoteEditorVariant, Pick<SavedMarkdownProps, 'size' | 'minHeight' | 'toolbar'>> = {
  page: { size: 'lg', minHeight: 280, toolbar: true },
  rail: { size: 'md', minHeight: 96, toolbar: false },
  canvas: { size: 'lg', minHeight: 280, toolbar: false },
}

export interface EntityNoteEditorProps {
  workspaceId: Id
  entityId: Id
  canUpdate: boolean
  variant?: NoteEditorVariant
}

/** The note that everyone who sees an entity shares. It saves by itself. */
export const EntityNoteEditor = (props: EntityNoteEditorProps) => (
  <Note key={`${props.workspaceId}/${props.entityId}`} {...props} />
)

function Note({ workspaceId, entityId, canUpdate, variant = 'page' }: EntityNoteEditorProps) {
  const { t } = useLingui()
  // `always` asks again at each mount, even if the cached copy still counts as fresh. Otherwise
  // `isFetchedAfterMount` could stay false and the loading state would not end.
  const query = useEntityNote(workspaceId, entityId, { ...FOLLOWED, refetchOnMount: 'always' })
  const stored = useStoredNote(workspaceId, entityId)
  // The copy from an earlier visit may lack what a colleague has written since.
  const [isRead, setRead] = useState(false)
  // Setting a component's own state while rendering makes React render it again at once. It goes
  // from false to true only, so a later read that fails doesn't take the editor away.
  if (!isRead && query.isSuccess && query.isFetchedAfterMount) setRead(true)

  if (isRead && query.data) {
    return (
      <KeptMarkdown
        workspaceId={workspaceId}
        textId={`note/${entityId}`}
        {...NOTE_EDITOR_VARIANTS[variant]}
        value={query.data.content}
        {...stored}
        autosaveDelay={NOTE_AUTOSAVE_DELAY_MS}
        readOnly={!canUpdate}
        placeholder={canUpdate ? t`Write notes…` : t`No notes`}
        inputProps={{ 'aria-label': t`Notes` }}
        style={styles.editor}
      />
    )
  }
  const minHeight = NOTE_EDITOR_VARIANTS[variant].minHeight ?? 0
  // The error shows only while no request is running, so a new attempt brings the loading state
  // back.
  return (
    <div {...stylex.props(styles.panel(minHeight))}>
      {query.error && !query.isFetching ? (
        <LoadErrorState fill title={t`Couldn't load notes`} error={query.error} />
      ) : (
        <LoadingState fill label={t`Loading notes`} />
      )}
    </div>
  )
}

const styles = stylex.create({
  // Where there is more room, all of it takes a press.
  editor: { flexGrow: 1 },
  // As high as the editor will be, so that nothing below it moves.
  panel: (minHeight: number) => ({ display: 'flex', flexDirection: 'column', flexGrow: 1, minHeight }),
})

/** Both tell the user when they fail. */
function useStoredNote(workspaceId: Id, entityId: Id): Pick<KeptMarkdownProps, 'onSave' | 'readStored'> {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const readNow = useReadNow()
  const { mutateAsync } = useUpsertEntityNoteMutation(workspaceId, entityId)
  const path = { workspace_id: workspaceId, entity_id: entityId }
  // Throws again after the toast: the caller's promise must still reject, or a failed save would
  // pass for a stored one.
  const reportFailure = (error: unknown) => {
    showFailure(t`Couldn't save notes`, error)
    throw error
  }
  return {
    // With `quietly` the toast is left out, but the rejection still reaches the caller.
    async readStored(quietly) {
      const reading = readNow('fetchEntityNote', { path })
      return (await (quietly ? reading : reading.catch(reportFailure))).content
    },
    onSave: (content) => mutateAsync({ path, body: { content } }).catch(reportFailure),
  }
}
