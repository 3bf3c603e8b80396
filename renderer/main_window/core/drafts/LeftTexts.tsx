import { useSyncExternalStore } from 'react'
import { Trans } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Column } from '~/ui/layout/Column.tsx'
import type { Styled } from '~/ui/scales.ts'
import { EMPTY_DRAFT } from './Drafts.ts'
import { RecoveryNotice } from './RecoveryNotice.tsx'
import { useDrafts } from './useDrafts.ts'

/**
 * Offers what was written on this page and not sent, as long as no editor shows it: a colleague may have deleted the
 * comment that was being changed, or answered.
 */
export function TextsLeftHere({ style }: Styled<object>) {
  const drafts = useDrafts()
  const page = window.location.pathname
  const json = useSyncExternalStore(drafts.subscribeAll, () => JSON.stringify(drafts.leftOn(page)))
  const left = JSON.parse(json) as ReturnType<typeof drafts.leftOn>
  const discard = (text: string) => {
    for (const draft of left) if (draft.text === text) drafts.set(draft.key, EMPTY_DRAFT)
  }
  return <LeftTexts texts={left.map(({ text }) => text)} onDiscard={discard} style={style} />
}

type LeftTextsProps = Styled<{
  texts: readonly string[]
  onDiscard?: (text: string) => void
}>

/** Texts whose editor has gone can still be copied. */
export const LeftTexts = ({ texts, onDiscard, style }: LeftTextsProps) =>
  texts.length > 0 && (
    <Column gap="md" style={[styles.texts, style]}>
      {[...new Set(texts)].map((text) => (
        <RecoveryNotice key={text} showsText markdown={text} onDiscard={onDiscard && (() => onDiscard(text))}>
          <Trans>You wrote this here and haven't sent it</Trans>
        </RecoveryNotice>
      ))}
    </Column>
  )

const styles = stylex.create({
  texts: { boxSizing: 'border-box', width: '100%', maxWidth: 720, marginInline: 'auto' },
})
