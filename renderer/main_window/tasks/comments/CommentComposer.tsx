import {
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
  type ClipboardEvent,
  type KeyboardEvent,
  type ReactNode,
} from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Attachment, AttachmentInput, Id } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { filesOf } from '~/ui/clipboard/filesOf.ts'
import { useSaveBeforeLeaving } from '~/ui/field/unsavedText.ts'
import { useMarkdownText } from '~/ui/field/useMarkdownText.ts'
import { WritingGround } from '~/ui/floating/WritingGround.tsx'
import { goOnFromBox } from '~/ui/focus/goOnIn.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { MarkdownEditor } from '~/ui/markdown/MarkdownEditor.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { useAttachmentEntries } from '../../attachments/attachmentEntries.ts'
import { AttachmentsInput } from '../../attachments/AttachmentsInput.tsx'
import { useAttachmentFileUploads } from '../../attachments/useAttachmentFileUploads.ts'
import { EMPTY_DRAFT, withoutText } from '../../core/drafts/Drafts.ts'
import { useDrafts } from '../../core/drafts/useDrafts.ts'
import { useSendWithFiles } from '../../core/drafts/useSendWithFiles.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'

export interface CommentSubmission {
  /** Markdown. */
  body: string
  addedAttachments: AttachmentInput[]
  removedAttachmentIds: Id[]
}

export interface CommentComposerProps {
  workspaceId: Id
  /** Done once it is stored. */
  onSubmit: (submission: CommentSubmission) => Promise<unknown>
  initialBody?: string
  /** Keeps an unsent text and its files for when the user comes back, until it is sent or "Cancel" is pressed. */
  draftKey: string
  initialAttachments?: readonly Attachment[]
  placeholder?: string
  submitLabel?: string
  /** "Couldn't …" */
  failureTitle?: string
  /** Stands above the text. */
  header?: ReactNode
  autoFocus?: boolean
  /** For a text that the assistant has written. */
  imagesAsLinks?: boolean
  /** Ctrl+Enter sends it too. */
  sentByKey?: boolean
  /** Closes it, by "Cancel" and once its text is stored. Without it one goes on with the next text. */
  onClose?: () => void
}

const NO_ATTACHMENTS: Attachment[] = []
const MAX_LENGTH = FIELD_LIMITS.commentBody.field.maxLength!

/**
 * Writes a comment, a reply or a change of one. What was sent stays in it until the service has accepted it, and meanwhile
 * the next one can be typed behind it.
 */
export function CommentComposer(props: CommentComposerProps) {
  const { workspaceId, onSubmit, draftKey, onClose } = props
  const { initialBody = '', initialAttachments = NO_ATTACHMENTS } = props
  const { t, i18n } = useLingui()
  const { placeholder = t`Leave a comment…`, submitLabel = t`Comment`, autoFocus = false } = props
  const { header, sentByKey = true, failureTitle = t`Couldn't save comment` } = props
  const showFailure = useFailureToast()
  const box = useRef<HTMLDivElement>(null)
  const drafts = useDrafts()
  const [opened] = useState(() => ({ text: drafts.get(draftKey).text || initialBody, page: window.location.pathname }))
  const { read, handle, editorProps } = useMarkdownText(opened.text)
  const [length, setLength] = useState(opened.text.trim().length)
  const [entries, setEntries, changes, endAttachments] = useAttachmentEntries(initialAttachments, draftKey)
  const { addedAttachments, removedIds, blocked } = changes
  const hasFailedFile = entries.some(({ status }) => status === 'failed')
  const upload = useAttachmentFileUploads(workspaceId, setEntries)
  const { isWaiting, send } = useSendWithFiles(blocked && !hasFailedFile, (body) => void submit(body))
  /** Also by an earlier composer. */
  const isSending = useSyncExternalStore(drafts.subscribeAll, () => drafts.isSending(draftKey))
  const isBusy = isSending || isWaiting
  const canSend = (body: number) => !hasFailedFile && body > 0 && body <= MAX_LENGTH

  /** Is stored, and stands in the editor until no letters are being composed there. */
  const stored = useRef('')
  const readNext = (markdown = read()) => withoutText(markdown.trim(), stored.current)

  /** The editor tells of a change after a pause, and when it goes. */
  function keep(markdown?: string) {
    const written = readNext(markdown)
    const isChanged = written !== initialBody.trim()
    drafts.set(draftKey, { ...drafts.get(draftKey), text: isChanged ? written : '', page: opened.page })
    setLength(written.length)
  }
  useSaveBeforeLeaving(() => keep())

  const takeOut = useEffectEvent(async (sent: string) => {
    stored.current = sent
    await handle.current?.settled()
    if (!handle.current) return
    handle.current.showMarkdown(withoutText(read().trim(), sent))
    stored.current = ''
    keep()
  })
  useLayoutEffect(() => drafts.open(draftKey, (sent) => void takeOut(sent)), [drafts, draftKey])

  async function submit(body: string) {
    if (hasFailedFile) return
    keep()
    const endSending = drafts.keepSent(draftKey)
    try {
      await onSubmit({ body, addedAttachments, removedAttachmentIds: removedIds })
      // "Cancel" has closed it meanwhile, and another one may be open.
      if (!drafts.isSending(draftKey)) return
      if (onClose) close()
      else {
        drafts.takeOut(draftKey, body)
        // Others may have come for the next one.
        setEntries((latest) => latest.filter((entry) => !entries.includes(entry)))
      }
    } catch (error) {
      showFailure(failureTitle, error)
    }
    endSending()
  }

  function press() {
    const body = readNext()
    if (!isBusy && canSend(body.length)) send(body)
  }

  function close() {
    endAttachments()
    drafts.set(draftKey, EMPTY_DRAFT)
    onClose?.()
  }

  function pressByKey(event: KeyboardEvent) {
    const { key, ctrlKey, metaKey, nativeEvent } = event
    if (key !== 'Enter' || !(ctrlKey || metaKey) || nativeEvent.isComposing) return
    // A dialog of the editor stands elsewhere in the page.
    if (!event.currentTarget.contains(event.target as Node)) return
    event.preventDefault()
    event.stopPropagation()
    press()
  }

  function attachPasted(event: ClipboardEvent) {
    const files = filesOf(event.clipboardData)
    if (files.length === 0) return
    event.preventDefault()
    event.stopPropagation()
    files.forEach(upload)
  }

  return (
    <div role="presentation" ref={box} onMouseDown={goOnFromBox} {...stylex.props(styles.box)}>
      <Column
        gap="md"
        // What closes once its text is stored would take with it whatever is typed meanwhile.
        inert={isBusy && onClose !== undefined}
        onKeyDownCapture={sentByKey ? pressByKey : undefined}
        onPasteCapture={attachPasted}
      >
        {header}
        <MarkdownEditor
          {...editorProps}
          onChange={keep}
          placeholder={placeholder}
          inputProps={{ 'aria-label': placeholder }}
          minHeight={48}
          toolbar
          imagesAsLinks={props.imagesAsLinks}
          // oxlint-disable-next-line jsx-a11y/no-autofocus -- asked for by whoever opens it to write
          autoFocus={autoFocus}
        />
      </Column>
      <Row align="end" justify="between" gap="md">
        <AttachmentsInput
          {...{ workspaceId }}
          value={entries}
          onValueChange={setEntries}
          disabled={isBusy}
          editor={handle}
        />
        <Row gap="sm" align="center" style={styles.buttons}>
          {length > MAX_LENGTH && (
            <Text variant="caption" color="danger" role="status">
              {length.toLocaleString(i18n.locale)} / {MAX_LENGTH.toLocaleString(i18n.locale)}
            </Text>
          )}
          {onClose && <Button variant="ghost" size="sm" onClick={close}>{t`Cancel`}</Button>}
          <Button
            size="sm"
            loading={isBusy}
            disabled={!canSend(length)}
            // A press leaves the keyboard in the text, where the next comment is written.
            onMouseDown={(event) => event.preventDefault()}
            onClick={press}
          >
            {submitLabel}
          </Button>
        </Row>
      </Row>
      <WritingGround of={box} />
    </div>
  )
}

const styles = stylex.create({
  box: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.md,
    minWidth: 0,
    padding: spacing.md,
    borderWidth: 1,
    borderStyle: 'solid',
    borderRadius: radii.lg,
    backgroundColor: colors.bgBase,
    borderColor: { default: colors.border, ':focus-within': colors.brand },
    boxShadow: { default: 'none', ':focus-within': shadows.shadowFocus },
    cursor: 'text',
  },
  buttons: { flexShrink: 0 },
})
