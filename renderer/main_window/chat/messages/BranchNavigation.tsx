/*
 * Lets the reader step between sibling versions of one message. It keeps no state: the position is
 * worked out from getSiblings at each drawing, and a click hands the neighbour's id to
 * selectBranch.
 */
import { useLingui } from '@lingui/react/macro'
import { CaretLeftIcon } from '@phosphor-icons/react/CaretLeft'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import * as stylex from '@stylexjs/stylex'
import { Text } from '~/ui/text/Text.tsx'
import type { ChatThreadValue } from '../thread/ChatThreadContext.ts'
import type { ShownMessage } from '../session/liveExchange.ts'
import { MessageActionButton } from './MessageActionButton.tsx'

interface BranchNavigationProps {
  message: ShownMessage
  threadState: ChatThreadValue
}

/** Leads through the versions of a message, where there are several. */
export function BranchNavigation({ message, threadState }: BranchNavigationProps) {
  const { t } = useLingui()
  const { pending, getSiblings, selectBranch } = threadState
  const siblings = getSiblings(message)
  // Counts from zero, while the label counts from one: the second of three versions has index 1
  // and reads 2/3, with both buttons enabled unless the thread is pending.
  const index = siblings.findIndex(({ id }) => id === message.id)
  // A single version offers no choice, and a message that isn't among its siblings has no position
  // to show.
  if (siblings.length < 2 || index === -1) return null
  const select = (target: number) => {
    const sibling = siblings[target]
    // A target outside the list, such as -1, finds no sibling and does nothing.
    if (sibling) selectBranch(sibling.id)
  }
  return (
    <>
      <MessageActionButton
        label={t`Previous version`}
        Icon={CaretLeftIcon}
        disabled={pending || index === 0}
        onClick={() => select(index - 1)}
      />
      <Text variant="body3" color="textTertiary" style={styles.position}>
        {index + 1}/{siblings.length}
      </Text>
      <MessageActionButton
        label={t`Next version`}
        Icon={CaretRightIcon}
        disabled={pending || index === siblings.length - 1}
        onClick={() => select(index + 1)}
      />
    </>
  )
}

/**
 * Digits of equal width keep the buttons from shifting when 1/3 becomes 2/3.
 */
const styles = stylex.create({ position: { fontVariantNumeric: 'tabular-nums' } })
