/*
 * Edits a document's title in a textarea whose saving, rereading and key handling come from
 * useSavedText. The component supplies the two requests, renaming and reading the stored title,
 * and shows a toast when they fail. Enter is passed on to the parent through onEnter after the
 * field has handled it.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { FileRecord } from '~/api/index.ts'
import { useCaretAtEnd } from '~/ui/field/useCaretAtEnd.ts'
import { useSavedText } from '~/ui/field/useSavedText.ts'
import { typographyStyles } from '~/ui/scales.ts'
import { colors } from '~/ui/tokens.stylex'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { useReadNow } from '../../core/query/useReadNow.ts'
import { UNTITLED_LABEL } from '../../core/vocabulary/labels.ts'
import { useDocRename } from '../useDocRename.ts'

export interface DocTitleInputProps {
  file: FileRecord
  onEnter: () => void
}

/** The title, which may be empty and is renamed when it is left. Long ones take several lines. */
export function DocTitleInput({ file, onEnter }: DocTitleInputProps) {
  const { t } = useLingui()
  const rename = useDocRename(file)
  const readNow = useReadNow()
  const showFailure = useFailureToast()
  // Throws the error again after the toast, so that the caller still sees the failure and doesn't
  // take it for success.
  const reportFailure = (error: unknown) => {
    showFailure(t`Couldn't rename doc`, error)
    throw error
  }
  const canEdit = file.capabilities.can_update
  // Two handlers are taken out of the field's props to be wrapped below. The change handler turns
  // each line break, with the spaces around it, into one space: a pasted "a \n b" becomes "a b".
  const { onValueChange, onKeyDown, ...field } = useSavedText({
    value: file.title,
    // The new title shows by itself until the service has answered.
    dropOnLeave: true,
    onSave: (title) => rename(title).catch(reportFailure),
    async readStored(quietly) {
      const reading = readNow('fetchEntity', { path: { workspace_id: file.workspace_id, entity_id: file.id } })
      // A quiet read shows no toast, but it rejects all the same.
      return (await (quietly ? reading : reading.catch(reportFailure))).title
    },
  }).fieldProps
  const area = useCaretAtEnd()
  return (
    <textarea
      ref={area}
      rows={1}
      autoComplete="off"
      aria-label={t`Title`}
      placeholder={t(UNTITLED_LABEL)}
      maxLength={FIELD_LIMITS.fileTitle.field.maxLength}
      readOnly={!canEdit}
      // eslint-disable-next-line jsx-a11y/no-autofocus
      autoFocus={canEdit && file.title === ''}
      {...field}
      onChange={(event) => onValueChange(event.currentTarget.value.replaceAll(/\s*\n\s*/g, ' '))}
      onKeyDown={(event) => {
        onKeyDown(event)
        // Enter that confirms a composed word, as with Vietnamese or Japanese input, must not
        // leave the title.
        if (event.key === 'Enter' && !event.nativeEvent.isComposing) onEnter()
      }}
      {...stylex.props(typographyStyles.heading1, styles.input)}
    />
  )
}

const styles = stylex.create({
  input: {
    flexGrow: 1,
    minWidth: 0,
    padding: 0,
    borderWidth: 0,
    backgroundColor: 'transparent',
    color: colors.textPrimary,
    outline: 'none',
    resize: 'none',
    fieldSizing: 'content',
    '::placeholder': { color: colors.textPlaceholder },
  },
})
