/*
 * Shows texts that were written on the current page but not sent, each with a button to copy it
 * and, where the caller allows it, one to discard it. The connected component reads the leftover
 * texts from the draft store of the kept chat and renders again when that store reports a change;
 * the other one draws whatever list it is given. Discarding goes back to the store under the same
 * path that the texts were read from.
 */
import { useEffect, useEffectEvent, useSyncExternalStore } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import { announce } from '~/ui/announcer/announce.ts'
import { Button } from '~/ui/button/Button.tsx'
import { useCopy } from '~/ui/clipboard/useCopy.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import type { Styled } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { useKeptChat } from '../chat/session/KeptChat.tsx'

/**
 * Offers what was written on this page and not sent, as long as no editor shows it: a colleague may have deleted the
 * comment that was being changed, or answered.
 */
export function TextsLeftHere({ style }: Styled<object>) {
  const { drafts } = useKeptChat()
  const page = window.location.pathname
  // React compares snapshots with `Object.is` and would render without end if each read gave a new
  // array. As JSON strings, equal lists are equal snapshots.
  const left = useSyncExternalStore(drafts.subscribeAll, () => JSON.stringify(drafts.textsLeftOn(page)))
  const texts = JSON.parse(left) as string[]
  return <UnsentTexts texts={texts} onDiscard={(text) => drafts.discardLeft(page, text)} style={style} />
}

type UnsentTextsProps = Styled<{
  texts: readonly string[]
  onDiscard?: (text: string) => void
}>

/** Texts whose editor has gone can still be copied. */
export function UnsentTexts({ texts, onDiscard, style }: UnsentTextsProps) {
  const { t } = useLingui()
  const { copy } = useCopy()
  const title = t`You wrote this here and haven't sent it`
  const hasTexts = texts.length > 0
  // Reads the current title without making it a dependency, so a change of language doesn't
  // announce it again.
  const tell = useEffectEvent(() => announce(title))
  // Announces when the list goes from empty to filled, also on mount, but not when a second text
  // joins the first.
  useEffect(() => {
    if (hasTexts) tell()
  }, [hasTexts])
  if (!hasTexts) return null
  // The text is its own key, so repeats are merged first: `a`, `a`, `b` gives two cards.
  return (
    <Column gap="md" style={[styles.texts, style]}>
      <Text variant="label3" color="textTertiary">
        {title}
      </Text>
      {[...new Set(texts)].map((text) => (
        <div key={text} {...stylex.props(styles.text)}>
          <Text as="div" style={styles.words}>
            {text}
          </Text>
          <Row justify="end" gap="sm">
            {onDiscard && (
              <Button variant="ghost" size="sm" onClick={() => onDiscard(text)}>
                <Trans>Discard draft</Trans>
              </Button>
            )}
            <Button
              variant="outline"
              size="sm"
              Icon={CopyIcon}
              onClick={() => void copy(text, { successTitle: t`Text copied` })}
            >
              {t`Copy text`}
            </Button>
          </Row>
        </div>
      ))}
    </Column>
  )
}

const styles = stylex.create({
  texts: { boxSizing: 'border-box', width: '100%', maxWidth: 720, marginInline: 'auto' },
  text: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.md,
    padding: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.lg,
  },
  words: { whiteSpace: 'pre-wrap', overflowWrap: 'anywhere', userSelect: 'text' },
})
