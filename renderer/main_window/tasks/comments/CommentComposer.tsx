import {
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type ClipboardEvent,
  type KeyboardEvent,
  type ReactNode,
} from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Attachment, AttachmentInput, Id, Timestamp } from '~/api/index.ts'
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
import { EMPTY_DRAFT } from '../../chat/session/drafts.ts'
import { useKeptChat } from '../../chat/session/KeptChat.tsx'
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
  /** Whether what the page before this one has sent is stored. Otherwise it comes back. */
  isStored?: (body: string, sentAt: Timestamp) => Promise<boolean>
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

/** What has been typed behind a text since it was sent. A text that is another one by now stays whole. */
function withoutSent(text: string, sent: string): string {
  const whole = text.trim()
  return whole.startsWith(sent) ? whole.slice(sent.length).trim() : whole
}

/**
 * Writes a comment, a reply or a change of one. What was sent stays in it until the service has accepted it, and meanwhile
 * the next one can be typed behind it.
 */
export function CommentComposer(props: CommentComposerProps) {
  const { workspaceId, onSubmit, isPending, draftKey, initialAttachments = NO_ATTACHMENTS, onCancel } = props
  const { drafts } = useKeptChat()
  const [storedBody] = useState(props.initialBody ?? '')
  const [initialBody] = useState(() => drafts.get(draftKey).text || storedBody)
  const [page] = useState(() => window.location.pathname)
  const { t, i18n } = useLingui()
  const { placeholder = t`Leave a comment…`, submitLabel = t`Comment`, autoFocus = false } = props
  const { isStored = async () => false, header, sentByKey = true, failureTitle = t`Couldn't save comment` } = props
  const showFailure = useFailureToast()
  const box = useRef<HTMLDivElement>(null)
  const editor = useRef<HTMLDivElement>(null)
  const text = useMarkdownText(initialBody)
  const [length, setLength] = useState(initialBody.trim().length)
  const [entries, setEntries, changes, endAttachments] = useAttachmentEntries(initialAttachments, draftKey)
  const { addedAttachments, removedIds, blocked } = changes
  const hasFailedFile = entries.some(({ status }) => status === 'failed')
  const upload = useAttachmentFileUploads(workspaceId, setEntries)
  /** What was sent while files were on their way. It goes with them. */
  const [waiting, setWaiting] = useState<string>()
  const isBusy = isPending || waiting !== undefined
  /** The text on its way. `isPending` is a render late for a second press. */
  const sending = useRef<string>(undefined)
  const isDone = useRef(false)
  const { handle } = text
  /** One that can be cancelled is closed once its text is stored, and with it whatever is typed meanwhile. */
  const isLocked = isBusy && onCancel !== undefined
  const draftOf = (body: string) => (body === storedBody ? EMPTY_DRAFT : { ...EMPTY_DRAFT, text: body, page })
  const readDraft = () =>
    draftOf(sending.current === undefined ? text.read() : withoutSent(text.read(), sending.current))
  const keepDraft = useEffectEvent(() => drafts.set(draftKey, isDone.current ? EMPTY_DRAFT : readDraft()))
  const storeDraft = () => drafts.store(draftKey, readDraft())
  useSaveBeforeLeaving(storeDraft)
  const takeDraft = useEffectEvent(() => {
    drafts.set(draftKey, EMPTY_DRAFT)
    storeDraft()
  })
  // Another composer may have them by now, with others.
  const endSentAttachments = () =>
    onCancel ? endAttachments() : setEntries((latest) => latest.filter((entry) => !entries.includes(entry)))
  const isReady = useRef(false)
  /** What an earlier composer couldn't send once it had gone. */
  function takeBack() {
    const left = drafts.get(draftKey).text
    if (left === '' || !isReady.current) return
    drafts.set(draftKey, EMPTY_DRAFT)
    const written = text.read()
    show([left, written === storedBody ? '' : written.trim()].filter(Boolean).join('\n\n'))
  }
  const onGivenBack = useEffectEvent(takeBack)
  function takeAllBack() {
    isReady.current = true
    takeBack()
    void drafts.giveBackSent(draftKey, async ({ text: sent, sentAt }) => {
      const hasArrived = sent === storedBody.trim() || (await isStored(sent, sentAt!).catch(() => false))
      if (hasArrived) endSentAttachments()
      return hasArrived
    })
  }
  // Once the editor has gone there is nothing to read.
  useLayoutEffect(() => {
    takeDraft()
    const stop = drafts.subscribe(draftKey, () => onGivenBack())
    return () => {
      stop()
      keepDraft()
    }
  }, [drafts, draftKey])

  function show(markdown: string) {
    handle.current?.showMarkdown(markdown)
    onChange(markdown)
  }

  function onChange(markdown: string) {
    setLength(markdown.trim().length)
    storeDraft()
  }

  function submit() {
    const body = text.read().trim()
    if (sending.current !== undefined || isBusy || hasFailedFile || body.length < 1 || body.length > MAX_LENGTH) return
    if (blocked) setWaiting(body)
    else send(body)
  }

  if (waiting !== undefined && hasFailedFile) setWaiting(undefined)
  const sendWaiting = useEffectEvent(() => void (waiting !== undefined && send(waiting)))
  useEffect(() => {
    if (!blocked) sendWaiting()
  }, [blocked])

  function send(body: string) {
    sending.current = body
    const hadFocus = box.current!.contains(document.activeElement)
    const endSent = drafts.keepSent(draftKey, { ...EMPTY_DRAFT, text: body })
    storeDraft()
    onSubmit({ body, addedAttachments, removedAttachmentIds: removedIds }, (error) => {
      setWaiting(undefined)
      endSent()
      if (error === undefined) return void takeOut(body, hadFocus)
      sending.current = undefined
      if (box.current) storeDraft()
      else drafts.set(draftKey, draftOf([body, drafts.get(draftKey).text].filter(Boolean).join('\n\n')))
      showFailure(failureTitle, error)
    })
  }

  async function takeOut(sent: string, hadFocus: boolean) {
    isDone.current = onCancel !== undefined
    await handle.current?.settled()
    const rest = withoutSent(text.read(), sent)
    sending.current = undefined
    show(rest)
    endSentAttachments()
    const { activeElement } = document
    if (hadFocus && (box.current?.contains(activeElement) || activeElement?.matches('body, main'))) {
      handle.current?.focus()
    }
  }

  function cancel() {
    isDone.current = true
    endAttachments()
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
        inert={isLocked}
        onKeyDownCapture={sentByKey ? submitByKey : undefined}
        onPasteCapture={attachPasted}
      >
        <MarkdownEditor
          {...text.editorProps}
          onReady={() => {
            text.editorProps.onReady()
            takeAllBack()
          }}
          onChange={onChange}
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
