import { use, useSyncExternalStore } from 'react'
import * as stylex from '@stylexjs/stylex'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { WholePageContext } from '~/ui/state/StateParts.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { UserMemoryContext } from '../core/auth/userMemory.ts'
import { LeftTexts } from '../core/drafts/LeftTexts.tsx'
import { useDrafts } from '../core/drafts/useDrafts.ts'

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
  const drafts = useDrafts()
  const memory = use(UserMemoryContext)
  // Composers and fields hand their texts over as they go, which is after this was first drawn.
  const left = useSyncExternalStore(memory?.unsavedTexts.subscribeAll ?? never, () => {
    const page = window.location.pathname
    return JSON.stringify([...(memory?.unsavedTexts.get(page) ?? []), ...drafts.leftOn(page).map(({ text }) => text)])
  })
  return (
    <>
      {/* Without the record its page has no title. */}
      <WholePageContext value>
        <PageErrorState title={title} error={error} />
      </WholePageContext>
      <LeftTexts texts={[...texts, ...(JSON.parse(left) as string[])]} style={styles.texts} />
    </>
  )
}

const styles = stylex.create({ texts: { padding: spacing.xl3 } })
