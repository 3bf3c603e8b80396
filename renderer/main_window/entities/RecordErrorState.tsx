import { use, useSyncExternalStore } from 'react'
import * as stylex from '@stylexjs/stylex'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { WholePageContext } from '~/ui/state/StateParts.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { UserMemoryContext } from '../core/auth/userMemory.ts'
import { LeftTexts, TextsLeftHere } from '../core/drafts/LeftTexts.tsx'

const never = () => () => undefined
const NO_TEXTS: readonly string[] = []

interface RecordErrorStateProps {
  title: string
  error: unknown
  /** What else was written there. */
  texts?: readonly string[]
}

/**
 * In the place of a record that doesn't load. A colleague may have deleted it in the middle of a sentence: what was
 * written there can still be copied.
 */
export function RecordErrorState({ title, error, texts = NO_TEXTS }: RecordErrorStateProps) {
  const memory = use(UserMemoryContext)
  // Fields hand their texts over as they go, which is after this was first drawn.
  const unsaved = useSyncExternalStore(
    memory?.unsavedTexts.subscribeAll ?? never,
    () => memory?.unsavedTexts.get(window.location.pathname) ?? NO_TEXTS,
  )
  return (
    <>
      {/* Without the record its page has no title. */}
      <WholePageContext value>
        <PageErrorState title={title} error={error} />
      </WholePageContext>
      <LeftTexts texts={[...texts, ...unsaved]} style={styles.texts} />
      <TextsLeftHere style={styles.texts} />
    </>
  )
}

const styles = stylex.create({ texts: { padding: spacing.xl3 } })
