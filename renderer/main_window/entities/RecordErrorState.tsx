import { use, useSyncExternalStore } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import { Button } from '~/ui/button/Button.tsx'
import { useCopy } from '~/ui/clipboard/useCopy.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { WholePageContext } from '~/ui/state/StateParts.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { useKeptChat } from '../chat/session/KeptChat.tsx'
import { UserMemoryContext } from '../core/auth/userMemory.ts'

const never = () => () => undefined

/**
 * In the place of a record that doesn't load. A colleague may have deleted it in the middle of a sentence: what was
 * written there can still be copied.
 */
export function RecordErrorState({ title, error }: { title: string; error: unknown }) {
  const { drafts } = useKeptChat()
  const memory = use(UserMemoryContext)
  // Composers and fields hand their texts over as they go, which is after this was first drawn.
  const left = useSyncExternalStore(memory?.subscribe ?? never, () => {
    const page = window.location.pathname
    return JSON.stringify([...(memory?.unsavedTextsOf(page) ?? []), ...drafts.textsLeftOn(page)])
  })
  const texts = JSON.parse(left) as string[]
  return (
    <>
      {/* Without the record its page has no title. */}
      <WholePageContext value>
        <PageErrorState title={title} error={error} />
      </WholePageContext>
      {texts.length > 0 && (
        <Column gap="md" style={styles.texts}>
          <Text variant="label3" color="textTertiary">
            <Trans>You wrote this here and haven't sent it</Trans>
          </Text>
          {texts.map((text) => (
            <UnsentText key={text} text={text} />
          ))}
        </Column>
      )}
    </>
  )
}

function UnsentText({ text }: { text: string }) {
  const { t } = useLingui()
  const { copy } = useCopy()
  return (
    <div {...stylex.props(styles.text)}>
      <Text as="div" style={styles.words}>
        {text}
      </Text>
      <Row justify="end">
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
  )
}

const styles = stylex.create({
  texts: {
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 720,
    marginInline: 'auto',
    padding: spacing.xl3,
  },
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
