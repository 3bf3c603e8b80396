import { useEffect, useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Desktop } from '~/bridge/index.ts'
import { spacing } from '~/ui/tokens.stylex'
import { useMirroredState } from '../../core/desktop/mirroredState.ts'
import { MeetingPromptCard } from './MeetingPromptCard.tsx'
import { promptActions } from './promptActions.ts'

/** What the host asks and tells around meetings, over all other windows. */
export function OverlayPromptList({ bridge }: { bridge: Desktop['meetingPrompts'] }) {
  const prompts = useMirroredState(bridge) ?? []
  const [entered, setEntered] = useState<string | null>(null)
  const hovered = prompts.some(({ id }) => id === entered) ? entered : null
  // Presses go through the window wherever there is no card, also where one has just gone from under the pointer.
  useEffect(() => {
    bridge.setHoveredPrompt(hovered)
  }, [bridge, hovered])
  return (
    <div {...stylex.props(styles.list)}>
      {prompts.map((prompt) => (
        <MeetingPromptCard
          key={prompt.id}
          prompt={prompt}
          paused={prompt.id === hovered || prompt.focused === true}
          {...promptActions(bridge, prompt)}
          onPointerEnter={() => setEntered(prompt.id)}
          onPointerLeave={() => setEntered(null)}
        />
      ))}
    </div>
  )
}

const styles = stylex.create({
  list: { colorScheme: 'light dark', display: 'flex', flexDirection: 'column', gap: spacing.md, padding: spacing.lg },
})
