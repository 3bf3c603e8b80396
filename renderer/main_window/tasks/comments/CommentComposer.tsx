import {
  useEffect,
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
import { Row } from '~/ui/layout/Row.tsx'
import { MarkdownEditor } from '~/ui/markdown/MarkdownEditor.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { useAttachmentEntries } from '../../attachments/attachmentEntries.ts'
import { AttachmentsInput } from '../../attachments/AttachmentsInput.tsx'
import { useAttachmentFileUploads } from '../../attachments/useAttachmentFileUploads.ts'
import { EMPTY_DRAFT, withoutText } from '../../core/drafts/Drafts.ts'
import { useDrafts } from '../../core/drafts/useDrafts.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'

export interface CommentSubmission {
  /** Markdown. */
  body: string
  addedAttachments: AttachmentInput[]
  removedAttachmentIds: Id[]
}

/** Called once the service has answered, with its error if it refused. */
export type SubmissionDone = (error?: unknown) => void

export interface CommentComposerProps {
  workspaceId: Id
  onSubmit: (submission: CommentSubmission, done: SubmissionDone) => void
  isPending: boolean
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
  onCancel?: () => void
}

const NO_ATTACHMENTS: Attachment[] = []
const MAX_LENGTH = FIELD_LIMITS.commentBody.field.maxLength!

/**
 * Writes a comment, a reply or a change of one. What was sent stays in it until the service has accepted it, and meanwhile
 * the next one can be typed behind it.
 */
export function CommentComposer(props: CommentComposerProps) {
  const { workspaceId, onSubmit, isPending, draftKey, onCancel } = props
  const { initialBody = '', initialAttachments = NO_ATTACHMENTS } = props
  const { t, i18n } = useLingui()
  const { placeholder = t`Leave a comment…`, submitLabel = t`Comment`, autoFocus = false } = props
  const { header, sentByKey = true, failureTitle = t`Couldn't save comment` } = props
  const showFailure = useFailureToast()
  const box = useRef<HTMLDivElement>(null)
  const editor = useRef<HTMLDivElement>(null)
  const drafts = useDrafts()
  const [opened] = useState(() => ({ text: drafts.get(draftKey).text || initialBody, page: window.location.pathname }))
  const text = useMarkdownText(opened.text)
  const { handle } = text
  const [length, setLength] = useState(opened.text.trim().length)
  const [entries, setEntries, changes, endAttachments] = useAttachmentEntries(initialAttachments, draftKey)
  const { addedAttachments, removedIds, blocked } = changes
  const hasFailedFile = entries.some(({ status }) => status === 'failed')
  const upload = useAttachmentFileUploads(workspaceId, setEntries)
  /** Also by an earlier composer. */
  const isSending = useSyncExternalStore(drafts.subscribeAll, () => drafts.isSending(draftKey))
  /** What was sent while files were on their way. It goes with them. */
  const [waiting, setWaiting] = useState<string>()
  const isBusy = isPending || isSending || waiting !== undefined

  /** The editor tells of a change after a pause, and when it goes. */
  function keep(markdown = text.read()) {
    const written = markdown.trim()
    const isChanged = written !== initialBody.trim()
    drafts.set(draftKey, { ...drafts.get(draftKey), text: isChanged ? written : '', page: opened.page })
    setLength(written.length)
  }
  useSaveBeforeLeaving(() => keep())

  const takeOut = useEffectEvent(async (sent: string) => {
    // It closes.
    if (onCancel) return
    // An earlier page has sent it, with its files.
    if (!isBusy) endAttachments()
    await handle.current?.settled()
    if (!handle.current) return
    const rest = withoutText(text.read(), sent)
    handle.current.showMarkdown(rest)
    keep(rest)
  })
  useLayoutEffect(() => drafts.open(draftKey, (sent) => void takeOut(sent)), [drafts, draftKey])

  function submit() {
    const body = text.read().trim()
    if (isBusy || hasFailedFile || body.length < 1 || body.length > MAX_LENGTH) return
    if (blocked) setWaiting(body)
    else send(body)
  }

  if (waiting !== undefined && hasFailedFile) setWaiting(undefined)
  const sendWaiting = useEffectEvent(() => void (waiting !== undefined && send(waiting)))
  useEffect(() => {
    if (!blocked) sendWaiting()
  }, [blocked])

  function send(body: string) {
    keep()
    setWaiting(undefined)
    const endSending = drafts.keepSent(draftKey, { text: body, attachments: [] })
    const hadFocus = box.current!.contains(document.activeElement)
    onSubmit({ body, addedAttachments, removedAttachmentIds: removedIds }, (error) => {
      if (error === undefined) {
        drafts.takeOut(draftKey, { text: body, attachments: [] })
        if (onCancel) endAttachments()
        // Others may have come for the next one.
        else setEntries((latest) => latest.filter((entry) => !entries.includes(entry)))
        if (hadFocus) returnFocus()
      } else showFailure(failureTitle, error)
      endSending()
    })
  }

  function returnFocus() {
    const { activeElement } = document
    if (box.current?.contains(activeElement) || activeElement?.matches('body, main')) handle.current?.focus()
  }

  function cancel() {
    endAttachments()
    drafts.set(draftKey, EMPTY_DRAFT)
    onCancel?.()
  }

  function submitByKey(event: KeyboardEvent) {
    const { key, ctrlKey, metaKey, nativeEvent } = event
    if (key !== 'Enter' || !(ctrlKey || metaKey) || nativeEvent.isComposing) return
    // A dialog of the editor stands elsewhere in the page.
    if (!editor.current!.contains(event.target as Node)) return
    event.preventDefault()
    event.stopPropagation()
    submit()
  }

  function attachPasted(event: ClipboardEvent) {
    const files = filesOf(event.clipboardData)
    if (files.length === 0) return
    event.preventDefault()
    event.stopPropagation()
    files.forEach(upload)
  }

  return (
    <div ref={box} {...stylex.props(styles.box)}>
      {header}
      <div
        ref={editor}
        // One that can be cancelled is closed once its text is stored, and with it whatever is typed meanwhile.
        inert={isBusy && onCancel !== undefined}
        onKeyDownCapture={sentByKey ? submitByKey : undefined}
        onPasteCapture={attachPasted}
      >
        <MarkdownEditor
          {...text.editorProps}
          onChange={keep}
          placeholder={placeholder}
          inputProps={{ 'aria-label': placeholder }}
          minHeight={48}
          toolbar
          imagesAsLinks={props.imagesAsLinks}
          // oxlint-disable-next-line jsx-a11y/no-autofocus -- asked for by whoever opens it to write
          autoFocus={autoFocus}
        />
      </div>
      <Row align="end" justify="between" gap="md">
        <AttachmentsInput {...{ workspaceId }} value={entries} onValueChange={setEntries} disabled={isBusy} />
        <Row gap="sm" align="center" style={styles.buttons}>
          {length > MAX_LENGTH && (
            <Text variant="caption" color="danger" role="status">
              {length.toLocaleString(i18n.locale)} / {MAX_LENGTH.toLocaleString(i18n.locale)}
            </Text>
          )}
          {onCancel && <Button variant="ghost" size="sm" onClick={cancel}>{t`Cancel`}</Button>}
          <Button
            size="sm"
            loading={isBusy}
            disabled={hasFailedFile || length < 1 || length > MAX_LENGTH}
            // A press leaves the keyboard in the text, where the next comment is written.
            onMouseDown={(event) => event.preventDefault()}
            onClick={submit}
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
  },
  buttons: { flexShrink: 0 },
})
