/*
 * Shows an answer of the assistant through its whole life: queued or thinking, growing, completed
 * or failed. The content is grouped once per content array, and the groups and citation refs from
 * that one pass go to the view of the parts, while the footer gets the same refs for its sources
 * button. A single retry object serves both the alert of a failed answer and the footer of a
 * finished one. An effect compares the previous state with the present one to announce an answer
 * when it completes.
 */
import { useEffect, useMemo, useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import * as stylex from '@stylexjs/stylex'
import type { MessagePart } from '~/api/index.ts'
import { announce } from '~/ui/announcer/announce.ts'
import { Alert, AlertActions, AlertTitle } from '~/ui/alert/Alert.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { copyMarkdown } from '~/ui/clipboard/clipboard.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { AiFeedbackButtons } from '../../intelligence/AiFeedbackButtons.tsx'
import { FileListItem, type FileListItemProps } from '../../library/FileListItem.tsx'
import type { CitationRef } from '../citations.ts'
import type { ChatThreadValue } from '../thread/ChatThreadContext.ts'
import { groupMessageParts } from '../groupMessageParts.ts'
import { isAssistantGenerating, type ShownMessage } from '../session/liveExchange.ts'
import { messagePlainText } from '../messageParts.ts'
import { ChatSourcesButton } from '../sources/ChatSourcesButton.tsx'
import { ChatMessageFooter, ChatMessageFrame } from './ChatMessageLayout.tsx'
import { ChatThinkingIndicator } from './ChatThinkingIndicator.tsx'
import { MessageActionButton } from './MessageActionButton.tsx'
import { MessagePartGroupsView } from './MessagePartGroupsView.tsx'

/**
 * The empty refs array goes into the grouping and is handed back beside its result, so what the
 * grouping adds to it belongs to exactly these groups. Each pass begins with a fresh array and
 * map, and nothing is carried over from an earlier content.
 */
function groupContent(content: MessagePart[]) {
  const refs: CitationRef[] = []
  return { groups: groupMessageParts(content, refs, new Map()), refs }
}

export interface AssistantMessageProps {
  message: ShownMessage
  /** The question that it answers, if it is on the shown branch. */
  question: ShownMessage | undefined
  threadState: ChatThreadValue
  /** Gives the link to a page. */
  renderFileLink: FileListItemProps['renderLink']
}

export function AssistantMessage({ message, question, threadState, renderFileLink }: AssistantMessageProps) {
  const { t } = useLingui()
  const { thread, pending, retryMessage } = threadState
  const isGenerating = isAssistantGenerating(message)
  // Depends on the identity of the content array: new parts must come in a new array, as a change
  // in place would leave the old groups on screen.
  const { groups, refs } = useMemo(() => groupContent(message.content), [message.content])
  // Retrying sends the question, not the answer, through retryMessage. Without a question on the
  // shown branch, or without the right to create messages in the thread, it is null and no button
  // appears. While something is pending the button stays but is disabled.
  const retry =
    question && thread.capabilities.can_create_message
      ? { disabled: pending, onClick: () => void retryMessage(question) }
      : null
  const answer = useRef<HTMLDivElement>(null)
  // Starts with the state at mounting, so an answer that is already complete when the thread opens
  // isn't read out.
  const wasGenerating = useRef(isGenerating)
  // The ref still holds the state of the previous run when it is tested, and is overwritten only
  // afterwards. Running after the commit, the effect finds the finished text in the element. An
  // answer that fails isn't announced here.
  useEffect(() => {
    // As a whole: an answer that is read out while it grows can't be followed.
    if (wasGenerating.current && message.status === 'completed') announce(answer.current!.innerText)
    wasGenerating.current = isGenerating
  }, [isGenerating, message.status])
  // The parts are drawn in every state, so an answer that fails halfway keeps what had arrived
  // above the alert. The indicator gives way as soon as there is a first group.
  return (
    <ChatMessageFrame ref={answer}>
      <MessagePartGroupsView groups={groups} refs={refs} isGenerating={isGenerating} />
      {message.files.map((file) => (
        <FileListItem key={file.id} role={undefined} file={file} renderLink={renderFileLink} style={styles.file} />
      ))}
      {isGenerating && groups.length === 0 && (
        <ChatThinkingIndicator>{message.status === 'pending' ? t`Queued` : t`Thinking`}</ChatThinkingIndicator>
      )}
      {message.status === 'failed' && (
        <Alert variant="danger" Icon={WarningCircleIcon}>
          <AlertTitle>{t`Something went wrong. Try again later.`}</AlertTitle>
          {retry && (
            <AlertActions>
              <Button variant="outline" size="sm" {...retry}>
                {t`Retry`}
              </Button>
            </AlertActions>
          )}
        </Alert>
      )}
      {!isGenerating && message.status !== 'failed' && <AnswerFooter message={message} refs={refs} retry={retry} />}
    </ChatMessageFrame>
  )
}

interface AnswerFooterProps {
  message: ShownMessage
  refs: readonly CitationRef[]
  retry: { disabled: boolean; onClick: () => void } | null
}

function AnswerFooter({ message: { id, content, generation_id, feedback }, refs, retry }: AnswerFooterProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const text = messagePlainText(content)
  // An answer without plain text, such as one of pictures alone, gets no footer at all, and so no
  // retry or sources button either.
  if (text === '') return null
  return (
    <ChatMessageFooter>
      <MessageActionButton label={t`Copy`} Icon={CopyIcon} onClick={() => void copyMarkdown(text, t, toasts)} />
      {generation_id && <AiFeedbackButtons feedback={feedback} target={{ type: 'chat_response', message_id: id }} />}
      {retry && <MessageActionButton label={t`Retry`} Icon={ArrowClockwiseIcon} {...retry} />}
      {refs.length > 0 && <ChatSourcesButton refs={refs} />}
    </ChatMessageFooter>
  )
}

const styles = stylex.create({ file: { maxWidth: 400 } })
